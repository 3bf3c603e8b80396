import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { stateStyles } from './look.ts'
import {
  StateContent,
  StateDescription,
  StateHeader,
  StateMedia,
  StateRoot,
  StateTitle,
  type StateMediaProps,
} from './StateParts.tsx'

export type EmptyStateProps = {
  title: ReactNode
  description?: ReactNode
  media?: StateMediaProps
  action?: ReactNode
  /** Stands in the middle of a popup or a pane instead of a page. */
  fill?: boolean
}

/** Nothing here yet, and what the user can do about it. */
export function EmptyState({ title, description, media, action, fill }: EmptyStateProps) {
  return (
    <div {...stylex.props(fill ? stateStyles.fill : stateStyles.page)}>
      <StateRoot fill={fill}>
        {media && <StateMedia {...media} />}
        <StateHeader>
          <StateTitle>{title}</StateTitle>
          {description && <StateDescription>{description}</StateDescription>}
        </StateHeader>
        {action && <StateContent>{action}</StateContent>}
      </StateRoot>
    </div>
  )
}
