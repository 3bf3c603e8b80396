/*
 * Lays out settings screens from nested pieces: a page with a centred column, sections under a
 * heading, cards, and rows with a text on one side and a control on the other. The pieces hold no
 * state and pass their children through, so values and changes stay with the screen that uses
 * them. Only the page reads the session, for the link back to the settings.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useWorkspace } from '../session/session.ts'
import { AppPage } from './AppPage.tsx'

/** The frame of every settings screen. Inside it stand `SettingsSection`s with `SettingsCard`s of `SettingsRow`s. */
export function SettingsPage({ title, children }: { title: string; children: ReactNode }) {
  const { t } = useLingui()
  // The key starts the parent's link: with `acme` it is `/acme/settings`.
  const { url_key } = useWorkspace()
  return (
    <AppPage title={title} parents={[{ label: t`Settings`, href: `/${url_key}/settings` }]}>
      <div {...stylex.props(styles.column)}>{children}</div>
    </AppPage>
  )
}

export interface SettingsSectionProps {
  title: ReactNode
  description?: ReactNode
  actions?: ReactNode
  children?: ReactNode
}

/**
 * The heading is an `h2`, a level below the page's title. Description and actions get no element
 * when they are missing, so no empty gap is left for them.
 */
export function SettingsSection({ title, description, actions, children }: SettingsSectionProps) {
  return (
    <section {...stylex.props(styles.section)}>
      <div {...stylex.props(styles.header)}>
        <div {...stylex.props(styles.heading)}>
          <Text as="h2" variant="heading3">
            {title}
          </Text>
          {description && (
            <Text variant="body3" color="textTertiary">
              {description}
            </Text>
          )}
        </div>
        {actions && <div {...stylex.props(styles.actions)}>{actions}</div>}
      </div>
      {children}
    </section>
  )
}

/**
 * Just a frame around its rows: the `presentation` role gives the card itself no meaning, while
 * the controls inside keep theirs.
 */
export function SettingsCard({ children }: { children: ReactNode }) {
  return (
    <Item role="presentation" variant="card" size="lg" orientation="vertical">
      {children}
    </Item>
  )
}

export interface SettingsRowProps {
  title: ReactNode
  description?: ReactNode
  /** The control. */
  children: ReactNode
}

/**
 * The description is held to two lines. A longer explanation fits better in the section's
 * description, which sets no such limit.
 */
export function SettingsRow({ title, description, children }: SettingsRowProps) {
  return (
    <div {...stylex.props(styles.row)}>
      <ItemContent>
        <ItemTitle>{title}</ItemTitle>
        {description && <ItemDescription numberOfLines={2}>{description}</ItemDescription>}
      </ItemContent>
      <ItemActions>{children}</ItemActions>
    </div>
  )
}

/** A heading line inside a list of settings. */
export function SettingsItemCategoryHeader({ title, trailing }: { title: ReactNode; trailing?: ReactNode }) {
  // `trailing` needs no wrapper: `space-between` puts it at the far end, and without it the title
  // stays at the start.
  return (
    <div {...stylex.props(styles.category)}>
      <Text variant="label2" color="textSecondary">
        {title}
      </Text>
      {trailing}
    </div>
  )
}

/**
 * The column's padding counts towards its width because of `border-box`, so `maxWidth` adds it on
 * both sides and leaves 720px for the content. In a section's header `minWidth: 0` lets long text
 * shrink and wrap, while `flexShrink: 0` keeps the actions at their full width.
 */
const styles = stylex.create({
  column: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.xl3,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: `calc(720px + 2 * ${spacing.xl})`,
    marginInline: 'auto',
    paddingBlock: spacing.xl3,
    paddingInline: spacing.xl,
  },
  section: { display: 'flex', flexDirection: 'column', gap: spacing.lg },
  header: { display: 'flex', alignItems: 'flex-start', justifyContent: 'space-between', gap: spacing.lg },
  heading: { display: 'flex', flexDirection: 'column', gap: spacing.half, minWidth: 0 },
  // As high as the title's line, in whose middle they stand: no title is lower for the button beside it.
  actions: {
    display: 'flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: spacing.md,
    height: 23,
    marginBottom: spacing.xs,
  },
  row: { display: 'flex', alignItems: 'center', gap: spacing.lg, width: '100%' },
  category: { display: 'flex', alignItems: 'center', justifyContent: 'space-between', gap: spacing.md },
})
