/*
 * Renders a priority or a status as its icon followed by its name. The icons get `besideName`, as
 * the text already says what they stand for.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Priority, Status } from '~/api/index.ts'
import { spacing } from '~/ui/tokens.stylex'
import { PriorityIcon } from './PriorityIcon.tsx'
import { StatusCategoryIcon } from './StatusCategoryIcon.tsx'
import { PRIORITY_LABELS } from '../taskLabels.ts'

export function PriorityLabel({ priority, size = 14 }: { priority: Priority; size?: number }) {
  const { t } = useLingui()
  return (
    <span {...stylex.props(styles.value)}>
      <PriorityIcon besideName priority={priority} size={size} />
      {t(PRIORITY_LABELS[priority])}
    </span>
  )
}

/**
 * A status brings its own name, which is shown as it is, whereas a priority's name is looked up
 * and translated.
 */
export const StatusLabel = ({ status: { name, category } }: { status: Pick<Status, 'name' | 'category'> }) => (
  <span {...stylex.props(styles.value)}>
    <StatusCategoryIcon besideName category={category} />
    {name}
  </span>
)

const styles = stylex.create({
  value: { display: 'inline-flex', alignItems: 'center', gap: spacing.xs, minWidth: 0 },
})
