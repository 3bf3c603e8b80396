/*
 * Renders the history of one entity as a list of sentences, with the control for further pages at
 * the end. Each activity passes through a switch on its type, which picks an indicator and a
 * sentence; creations, field changes and link targets have components of their own for the
 * wording. Paths are built here, but the caller supplies the link element and the loading of
 * pages, so the feed itself neither navigates nor fetches.
 */
import type { ReactNode } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { LockKeyIcon } from '@phosphor-icons/react/LockKey'
import { NotePencilIcon } from '@phosphor-icons/react/NotePencil'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import type { ActivityChange, ActivityTarget, EntityActivity, EntityKind } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { companyPath, contactPath, filePath, recordingPath } from '../../core/links.ts'
import { ACCESSORY_KIND_ICONS } from '../AccessoryGlyph.tsx'
import { EntityTitle } from '../EntityTitle.tsx'
import { ActivityActorName } from './ActivityActorName.tsx'
import { ActivityInlineLink, type RenderLink } from './ActivityInlineLink.tsx'
import { ActivityAvatar, ActivityIcon, ActivityLine } from './ActivityLine.tsx'
import { ACTIVITY_FIELD_LABELS, formatActivityChange, VALUELESS_ACTIVITY_FIELDS } from './activityValues.ts'
import { verbatim } from './verbatim.tsx'

export interface ActivityFeedPaging {
  hasNextPage: boolean
  isFetchingNextPage: boolean
  onLoadMore: () => void
}

/**
 * Handed down from the feed to each entry, and from there to the links.
 */
interface Surroundings {
  /** Whose feed it is. */
  entityType: EntityKind
  workspaceUrlKey: string
  renderLink: RenderLink
}

export interface EntityActivityFeedProps extends ActivityFeedPaging, Surroundings {
  activities: EntityActivity[]
}

/** The history of a contact, company, recording or doc. */
export const EntityActivityFeed = (props: EntityActivityFeedProps) => {
  // What remains after the list and the paging props is exactly `Surroundings`. A prop added to
  // the feed alone must be taken out here, or it is passed on to each entry.
  const { activities, hasNextPage, isFetchingNextPage, onLoadMore, ...surroundings } = props
  return (
    <Column gap="xs">
      {activities.map((activity) => (
        <EntityActivityEntry key={activity.id} activity={activity} {...surroundings} />
      ))}
      <LoadMore size="sm" hasMore={hasNextPage} loading={isFetchingNextPage} onLoadMore={onLoadMore} />
    </Column>
  )
}

function EntityActivityEntry({ activity, ...surroundings }: { activity: EntityActivity } & Surroundings) {
  const { user, created_at, is_ai } = activity
  const name = <ActivityActorName user={user} isAi={is_ai} />
  // Shares the time of this activity, so that each case below gives only its indicator and
  // sentence.
  const line = (indicator: ReactNode, sentence: ReactNode) => (
    <ActivityLine indicator={indicator} createdAt={created_at}>
      {sentence}
    </ActivityLine>
  )
  switch (activity.type) {
    case 'created':
      return line(
        <ActivityAvatar user={user} />,
        <EntityCreatedText name={name} entityType={surroundings.entityType} />,
      )
    case 'field_changed':
      return line(<ActivityIcon Icon={PencilSimpleIcon} />, <FieldChangedText name={name} change={activity.change} />)
    case 'note_changed':
      return line(<ActivityIcon Icon={NotePencilIcon} />, <Trans>{name} updated the notes</Trans>)
    case 'permissions_changed':
      return line(<ActivityIcon Icon={LockKeyIcon} />, <Trans>{name} changed who has access</Trans>)
    case 'link_added':
    case 'link_removed': {
      const { target } = activity
      // An inaccessible target doesn't tell its kind, so it gets the lock; the others take the
      // icon of their kind. Adding and removing differ only in the sentence.
      return line(
        <ActivityIcon Icon={target.type === 'inaccessible' ? LockKeyIcon : ACCESSORY_KIND_ICONS[target.type]} />,
        activity.type === 'link_added' ? (
          <Trans>
            {name} linked <ActivityTargetLink target={target} {...surroundings} />
          </Trans>
        ) : (
          <Trans>
            {name} unlinked <ActivityTargetLink target={target} {...surroundings} />
          </Trans>
        ),
      )
    }
    default:
      // Checked at compile time only: a new type in the API without a case here fails the type
      // check, while at runtime its entry is skipped.
      activity satisfies never
      // A newer service may tell of more.
      return null
  }
}

function EntityCreatedText({ name, entityType }: { name: ReactNode; entityType: EntityKind }) {
  switch (entityType) {
    case 'contact':
      return <Trans>{name} created the contact</Trans>
    case 'company':
      return <Trans>{name} created the company</Trans>
    case 'recording':
      return <Trans>{name} created the recording</Trans>
    case 'file':
      return <Trans>{name} created the doc</Trans>
    default:
      return entityType satisfies never
  }
}

function FieldChangedText({ name, change }: { name: ReactNode; change: ActivityChange }) {
  const { t } = useLingui()
  const label = ACTIVITY_FIELD_LABELS[change.field]
  // A newer service may tell of fields that this version has no word for.
  const field = label ? t(label) : change.field
  const values = formatActivityChange(change, t)
  // Decided before the values are put in a sentence, so that a long description never appears
  // there. Only the new value matters: `Secret` to an empty text reads as removed, and nothing to
  // `Secret` as updated.
  if (VALUELESS_ACTIVITY_FIELDS.has(change.field)) {
    return values.to === null ? (
      <Trans>
        {name} removed the {field}
      </Trans>
    ) : (
      <Trans>
        {name} updated the {field}
      </Trans>
    )
  }
  // `formatActivityChange` gives null for an empty value, so a title that goes from `Plan` to an
  // empty text reads as cleared. This comes before the check of `from`, since both ends may be
  // empty.
  if (values.to === null)
    return (
      <Trans>
        {name} cleared {field}
      </Trans>
    )
  const to = verbatim(values.to)
  // Without an old value there is no "from" to tell: an industry that goes from null to
  // `healthcare` reads as set to Healthcare.
  if (values.from === null)
    return (
      <Trans>
        {name} set {field} to {to}
      </Trans>
    )
  const from = verbatim(values.from)
  return (
    <Trans>
      {name} changed {field} from {from} to {to}
    </Trans>
  )
}

function ActivityTargetLink({ target, workspaceUrlKey, renderLink }: { target: ActivityTarget } & Surroundings) {
  const link = (path: string, title: ReactNode) => (
    <ActivityInlineLink render={renderLink(path)}>{title}</ActivityInlineLink>
  )
  switch (target.type) {
    case 'inaccessible':
      return <Trans>an unavailable item</Trans>
    case 'recording':
      return link(recordingPath(workspaceUrlKey, target.data.id), target.data.title)
    case 'contact':
      return link(contactPath(workspaceUrlKey, target.data.id), target.data.name)
    case 'company':
      return link(companyPath(workspaceUrlKey, target.data.id), target.data.name)
    case 'file':
      return link(filePath(workspaceUrlKey, target.data.id), <EntityTitle entity={target.data} />)
    default:
      target satisfies never
      return <Trans>an unavailable item</Trans>
  }
}
