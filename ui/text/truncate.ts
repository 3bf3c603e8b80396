import * as stylex from '@stylexjs/stylex'

/** Text cut with an ellipsis: on one line, or after a number of lines. */
export const truncateStyles = stylex.create({
  line: {
    display: 'block',
    minWidth: 0,
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  },
  lines: (count: number) => ({
    display: '-webkit-box',
    minWidth: 0,
    overflow: 'hidden',
    overflowWrap: 'anywhere',
    whiteSpace: 'normal',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: count,
  }),
})
