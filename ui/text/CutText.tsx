import { Children, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { truncateStyles } from './truncate.ts'

/** Text that stands directly in a row of parts has no element of its own to be cut with an ellipsis. */
export function CutText({ children }: { children: ReactNode }) {
  const parts: ReactNode[] = []
  for (const child of Children.toArray(children)) {
    const last = parts.at(-1)
    if (typeof child === 'object') parts.push(child)
    else if (typeof last === 'string') parts[parts.length - 1] = last + child
    else parts.push(String(child))
  }
  return parts.map((part, index) =>
    typeof part === 'string' ? (
      <span key={index} {...stylex.props(truncateStyles.line)}>
        {part}
      </span>
    ) : (
      part
    ),
  )
}
