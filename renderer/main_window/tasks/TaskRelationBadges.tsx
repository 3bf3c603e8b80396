/*
 * Shows a small badge for each kind of relation worth one, provided the task counts at least one
 * of that kind. The numbers come from the counts on the task; the popover behind a badge queries
 * the task's relations and keeps those of its own kind. Both can therefore disagree for a moment,
 * which the list has to cope with.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { CopySimpleIcon } from '@phosphor-icons/react/CopySimple'
import { HandPalmIcon } from '@phosphor-icons/react/HandPalm'
import { ProhibitIcon } from '@phosphor-icons/react/Prohibit'
import * as stylex from '@stylexjs/stylex'
import type { Task, TaskRelationType } from '~/api/index.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { LoadErrorLine } from '~/ui/state/ErrorState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { TASK_RELATION_LABELS } from './taskLabels.ts'
import { TaskLinkList } from './TaskLinkList.tsx'
import { TaskPopover } from './fields/TaskPopover.tsx'
import { useTaskRelationsQuery } from './taskQueries.ts'

/** Being related says too little for a badge. */
const RELATION_BADGE_KINDS = ['blocked_by', 'blocking', 'duplicate', 'duplicated_by'] as const
/**
 * Derived from the array, so a kind added there fails to compile until it has an icon below.
 */
type BadgeKind = (typeof RELATION_BADGE_KINDS)[number]

/**
 * Both directions of a duplicate share one icon; only the label tells them apart.
 */
const BADGE_ICONS: Record<BadgeKind, IconGlyph> = {
  blocked_by: ProhibitIcon,
  blocking: HandPalmIcon,
  duplicate: CopySimpleIcon,
  duplicated_by: CopySimpleIcon,
}

type RelatedTask = Pick<Task, 'id' | 'workspace_id' | 'relation_counts'>

/** How many tasks block this one, are blocked by it or are the same; each opens their list. */
export const TaskRelationBadges = ({ task }: { task: RelatedTask }) =>
  RELATION_BADGE_KINDS.filter((kind) => task.relation_counts[kind] > 0).map((kind) => (
    <TaskRelationBadge key={kind} task={task} kind={kind} />
  ))

/**
 * The visible content is just an icon and a number, so the `aria-label` carries the kind as well.
 * It uses the count already formatted for the locale.
 */
function TaskRelationBadge({ task, kind }: { task: RelatedTask; kind: BadgeKind }) {
  const { i18n } = useLingui()
  const label = i18n._(TASK_RELATION_LABELS[kind])
  const count = i18n.number(task.relation_counts[kind])
  const Icon = BADGE_ICONS[kind]
  // Both directions of blocking get the danger color; duplicates keep the neutral one.
  const blocks = kind === 'blocked_by' || kind === 'blocking'
  return (
    <TaskPopover
      label={label}
      trigger={
        <button
          type="button"
          aria-label={`${label}: ${count}`}
          {...stylex.props(typographyStyles.caption, styles.badge, blocks && styles.blocks)}
        >
          <Icon aria-hidden {...stylex.props(iconSizeStyles.xs)} />
          {count}
        </button>
      }
    >
      <RelatedTasksPopoverList task={task} kind={kind} />
    </TaskPopover>
  )
}

/**
 * The query takes no kind, only the task, so the selection by kind happens here.
 */
function RelatedTasksPopoverList({ task, kind }: { task: RelatedTask; kind: TaskRelationType }) {
  const { t } = useLingui()
  const { data, error, isPending } = useTaskRelationsQuery(task.workspace_id, task.id)
  if (isPending) return <LoadingState label={t`Loading relations`} />
  // Data that is there wins over an error, so the error line appears only when nothing can be
  // listed.
  if (!data) {
    return <LoadErrorLine error={error} />
  }
  // Relations without a linked task are dropped, as there is nothing to link to. Of three
  // relations, two of them `blocked_by` and one of those without its task, the `blocked_by` list
  // shows one, though the badge may say 2.
  const tasks = data.flatMap(({ relation_type, linked_task }) =>
    relation_type === kind && linked_task ? [linked_task] : [],
  )
  if (tasks.length > 0) return <TaskLinkList tasks={tasks} />
  return (
    <Text variant="body3" color="textTertiary">
      <Trans>No relations</Trans>
    </Text>
  )
}

const styles = stylex.create({
  badge: {
    display: 'inline-flex',
    alignItems: 'center',
    flexShrink: 0,
    gap: 3,
    boxSizing: 'border-box',
    height: 22,
    paddingInline: spacing.sm,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.md,
    backgroundColor: { default: 'transparent', ':is([data-popup-open])': colors.bgHover, ':hover': colors.bgHover },
    color: colors.textSecondary,
    fontVariantNumeric: 'tabular-nums',
    cursor: 'pointer',
    outline: { default: 'none', ':focus-visible': `1px solid ${colors.brand}` },
  },
  blocks: { color: colors.danger },
})
