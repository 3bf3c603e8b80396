/*
 * Names the item that a chat is about, in a chip that is a link as well. The caller supplies the
 * function that makes the link from a path, so the chip needn't know how its window opens pages.
 * There are two ways in: one takes an item that is at hand, the other takes a source, reads the
 * item of the current workspace through a query and then draws the first.
 */
import type { ReactElement } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import type { ThreadScopeItem } from '~/api/index.ts'
import { Chip } from '~/ui/field/Chip.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { Text } from '~/ui/text/Text.tsx'
import * as stylex from '@stylexjs/stylex'
import { searchResultPath } from '../core/links.ts'
import { useWorkspace } from '../core/session/session.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { entityItemAccessory } from '../entities/contextItems.ts'
import type { ChatContextSource } from './contextSource.ts'
import { scopeItemLabel } from './scopeItemLabel.ts'
import { useScopeItem } from './thread/threadQueries.ts'

type RenderLink = (path: string) => ReactElement

/** Says which item a chat is about, and leads to it. */
export function ChatScopeChip({ item, renderLink }: { item: ThreadScopeItem; renderLink: RenderLink }) {
  const { t } = useLingui()
  // The label is shown in the chip and repeated as its title, since the chip is at most 320 pixels
  // wide and a name may be longer.
  const label = scopeItemLabel(item, t)
  return (
    <Row align="center" gap="sm" paddingInline="lg">
      <Text variant="body3" color="textTertiary" style={styles.label}>
        <Trans>Using</Trans>
      </Text>
      <Chip
        value={label}
        title={label}
        {...(item.type === 'task' ? { Icon: CheckSquareIcon } : { leading: <ScopeGlyph item={item} /> })}
        render={renderLink(searchResultPath(item))}
        style={styles.chip}
      >
        {label}
      </Chip>
    </Row>
  )
}

/**
 * Tasks are excluded by the type because the chip gives them a plain icon instead. Once projects
 * are dealt with, what remains has its own kind in `data.type`.
 */
function ScopeGlyph({ item }: { item: Exclude<ThreadScopeItem, { type: 'task' }> }) {
  if (item.type === 'project') return <AccessoryGlyph accessory={null} variant="project" size="sm" />
  // The kind of an item is also the name of its glyph, except that a `file` is drawn as a `doc`.
  const variant = item.data.type === 'file' ? 'doc' : item.data.type
  return <AccessoryGlyph accessory={entityItemAccessory(item.data)} variant={variant} size="sm" />
}

export interface ChatContextSourceChipProps {
  source: ChatContextSource
  renderLink: RenderLink
}

/** The same for an item of which only the id is known; nothing until it has been read. */
export function ChatContextSourceChip({ source, renderLink }: ChatContextSourceChipProps) {
  // The hook runs on each render, whether or not the item is there; only the drawing depends on
  // its result.
  const item = useScopeItem(useWorkspace().id, source)
  return item && <ChatScopeChip item={item} renderLink={renderLink} />
}

const styles = stylex.create({
  label: { flexShrink: 0 },
  // The rest of the row is its own, however long the name.
  chip: { flexShrink: 1, minWidth: 0, maxWidth: 320 },
})
