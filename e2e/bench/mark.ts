/** Begins each line that `npm run bench` shows of all that is printed while it measures. */
export const FIGURE_MARK = '• '
