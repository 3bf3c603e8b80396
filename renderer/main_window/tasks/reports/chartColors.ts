import { colors } from '~/ui/tokens.stylex'

const CHART_PALETTE = [
  colors.chart1,
  colors.chart2,
  colors.chart3,
  colors.chart4,
  colors.chart5,
  colors.chart6,
  colors.chart7,
  colors.chart8,
]

/** The colour of a category, by its place among them. */
export const chartColor = (index: number): string => CHART_PALETTE[index % CHART_PALETTE.length]!

/** What stands for the same thing has the same colour in every report. */
export const REPORT_COLORS = {
  onTime: colors.success,
  late: colors.warning,
  overdue: colors.danger,
  accent: colors.brand,
  neutral: colors.textQuaternary,
  grid: colors.borderSubtle,
  cursor: colors.bgHover,
  axisLabel: colors.textTertiary,
}
