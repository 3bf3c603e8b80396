/*
 * Lays out one company or contact as a list row with avatar, linked name, subtitle, details and
 * actions. Each row is wrapped in the record's context menu and also carries the actions button,
 * both fed from one object so that they offer the same things. The small helpers below keep the
 * text style of subtitles and details alike. Remaining layout props go through to EntityRowLayout.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Company, Contact } from '~/api/index.ts'
import { Text } from '~/ui/text/Text.tsx'
import { companyPathOf, contactPathOf } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { EntityRowLayout, type EntityRowLayoutProps } from '../entities/EntityRowLayout.tsx'
import { CompanyLink } from './CompanyLink.tsx'
import { CompanyAvatar, ContactAvatar } from './DirectoryAvatar.tsx'
import { EMPLOYEE_RANGE_LABELS, INDUSTRY_LABELS } from './directoryLabels.ts'
import type { DirectoryActionItem } from './recordActions.ts'
import { CompanyActionsMenu, CompanyContextMenu, ContactActionsMenu, ContactContextMenu } from './RecordMenus.tsx'
import { ShortDate } from './ShortDate.tsx'

/**
 * The slots left out here are filled by the rows themselves, so a caller can set things like role,
 * footer or compact but not the title or the actions.
 */
interface RowProps extends Omit<
  EntityRowLayoutProps,
  'media' | 'title' | 'titleRender' | 'subtitle' | 'meta' | 'actions'
> {
  /** Added to the row's menus. */
  menuExtraItems?: DirectoryActionItem[]
}

/** A company, wherever it stands in a list outside its own table. */
export function CompanyRow({ company, menuExtraItems, ...row }: RowProps & { company: Company }) {
  const { t } = useLingui()
  // Both may be unset, and then their detail is left out. Otherwise the value is the key under
  // which the label table holds the text to translate.
  const { industry, employee_range } = company
  // One object for both menus: an extra item or a changed record reaches the context menu and the
  // button together.
  const menu = { company, extraItems: menuExtraItems }
  return (
    <CompanyContextMenu {...menu}>
      <EntityRowLayout
        {...row}
        media={<CompanyAvatar company={company} size="md" />}
        title={company.name}
        titleRender={<AppLink href={companyPathOf(company)} />}
        subtitle={<Subtitle parts={[company.domain]} />}
        meta={
          <>
            {industry && <MetaText>{t(INDUSTRY_LABELS[industry])}</MetaText>}
            {employee_range && <MetaText>{t(EMPLOYEE_RANGE_LABELS[employee_range])}</MetaText>}
            {!row.compact && <UpdatedAt record={company} />}
          </>
        }
        actions={<CompanyActionsMenu {...menu} />}
      />
    </CompanyContextMenu>
  )
}

/** A contact, wherever it stands in a list outside its own table. */
export function ContactRow({ contact, menuExtraItems, ...row }: RowProps & { contact: Contact }) {
  // Shared by the context menu and the button, as in CompanyRow.
  const menu = { contact, extraItems: menuExtraItems }
  return (
    <ContactContextMenu {...menu}>
      <EntityRowLayout
        {...row}
        media={<ContactAvatar contact={contact} size="md" />}
        title={contact.name}
        titleRender={<AppLink href={contactPathOf(contact)} />}
        subtitle={<Subtitle parts={[contact.job_title, contact.email]} />}
        meta={
          <>
            {contact.company && <CompanyLink company={contact.company} />}
            {!row.compact && <UpdatedAt record={contact} />}
          </>
        }
        actions={<ContactActionsMenu {...menu} />}
      />
    </ContactContextMenu>
  )
}

/**
 * Joins the parts that are there with a dot. "CTO" and null give "CTO" with no stray separator,
 * and when all parts are null or empty nothing is rendered. The title attribute keeps the full
 * text within reach when the line is cut.
 */
function Subtitle({ parts }: { parts: (string | null)[] }) {
  const text = parts.filter(Boolean).join(' · ')
  if (!text) return null
  return (
    <Text variant="body3" color="textTertiary" truncate title={text}>
      {text}
    </Text>
  )
}

/**
 * Details don't wrap inside themselves, so a label of two words stays on one line.
 */
const MetaText = ({ children }: { children: ReactNode }) => (
  <Text variant="body3" color="textTertiary" style={styles.whole}>
    {children}
  </Text>
)

/**
 * The time comes from the record's entity, not from the record. Both rows leave this out when
 * compact.
 */
const UpdatedAt = ({ record }: { record: Contact | Company }) => (
  <MetaText>
    <ShortDate at={record.entity.updated_at} />
  </MetaText>
)

const styles = stylex.create({ whole: { whiteSpace: 'nowrap' } })
