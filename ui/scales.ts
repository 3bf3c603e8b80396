/*
 * Turns the design tokens into named steps that components can take as props. Each map holds one
 * StyleX style per step; a component picks one by its key and passes it to `stylex.props`. The
 * types at the end are read from the keys of the maps, so props and styles can't drift apart.
 * StyleX evaluates `create` at build time, which is why the steps are written out and not made in
 * a loop.
 */
import * as stylex from '@stylexjs/stylex'
import { colors, fonts, iconSizes, radii, sizes, spacing } from './tokens.stylex'

/** What components take as `style`: applied after their own styles, so it wins for every property that it sets. */
export type Style = stylex.StyleXStyles

/** The properties of a headless part as the kit takes them: its `style` is the kit's. */
export type Styled<Props> = Omit<Props, 'style' | 'className'> & { style?: Style }

/**
 * `SpacingScale` is taken from these keys. The six padding maps below have the same 13 steps, and
 * a step added here belongs in them too, or it can't be used for padding. There is no step for
 * zero: who wants no gap applies none of them.
 */
export const gapStyles = stylex.create({
  px: { gap: spacing.px },
  half: { gap: spacing.half },
  xs: { gap: spacing.xs },
  sm: { gap: spacing.sm },
  md: { gap: spacing.md },
  lg: { gap: spacing.lg },
  xl: { gap: spacing.xl },
  xl2: { gap: spacing.xl2 },
  xl3: { gap: spacing.xl3 },
  xl4: { gap: spacing.xl4 },
  xl5: { gap: spacing.xl5 },
  xl6: { gap: spacing.xl6 },
  xl7: { gap: spacing.xl7 },
})

/**
 * Both sides along the line of text, left and right in horizontal writing.
 */
export const paddingInlineStyles = stylex.create({
  px: { paddingInline: spacing.px },
  half: { paddingInline: spacing.half },
  xs: { paddingInline: spacing.xs },
  sm: { paddingInline: spacing.sm },
  md: { paddingInline: spacing.md },
  lg: { paddingInline: spacing.lg },
  xl: { paddingInline: spacing.xl },
  xl2: { paddingInline: spacing.xl2 },
  xl3: { paddingInline: spacing.xl3 },
  xl4: { paddingInline: spacing.xl4 },
  xl5: { paddingInline: spacing.xl5 },
  xl6: { paddingInline: spacing.xl6 },
  xl7: { paddingInline: spacing.xl7 },
})

/**
 * Above and below in horizontal writing. Together with a step of `paddingInlineStyles` it covers
 * all four sides, as the two set different properties.
 */
export const paddingBlockStyles = stylex.create({
  px: { paddingBlock: spacing.px },
  half: { paddingBlock: spacing.half },
  xs: { paddingBlock: spacing.xs },
  sm: { paddingBlock: spacing.sm },
  md: { paddingBlock: spacing.md },
  lg: { paddingBlock: spacing.lg },
  xl: { paddingBlock: spacing.xl },
  xl2: { paddingBlock: spacing.xl2 },
  xl3: { paddingBlock: spacing.xl3 },
  xl4: { paddingBlock: spacing.xl4 },
  xl5: { paddingBlock: spacing.xl5 },
  xl6: { paddingBlock: spacing.xl6 },
  xl7: { paddingBlock: spacing.xl7 },
})

/**
 * The side where a line begins: left in English, right in Arabic. In StyleX's default resolution
 * the padding of a single side beats `paddingInline`, whatever their order, so `paddingInline` of
 * `md` with a start of `xl` gives `xl` at the start and `md` at the end.
 */
export const paddingInlineStartStyles = stylex.create({
  px: { paddingInlineStart: spacing.px },
  half: { paddingInlineStart: spacing.half },
  xs: { paddingInlineStart: spacing.xs },
  sm: { paddingInlineStart: spacing.sm },
  md: { paddingInlineStart: spacing.md },
  lg: { paddingInlineStart: spacing.lg },
  xl: { paddingInlineStart: spacing.xl },
  xl2: { paddingInlineStart: spacing.xl2 },
  xl3: { paddingInlineStart: spacing.xl3 },
  xl4: { paddingInlineStart: spacing.xl4 },
  xl5: { paddingInlineStart: spacing.xl5 },
  xl6: { paddingInlineStart: spacing.xl6 },
  xl7: { paddingInlineStart: spacing.xl7 },
})

/**
 * The side where a line ends, with the same precedence over `paddingInline` as the start.
 */
export const paddingInlineEndStyles = stylex.create({
  px: { paddingInlineEnd: spacing.px },
  half: { paddingInlineEnd: spacing.half },
  xs: { paddingInlineEnd: spacing.xs },
  sm: { paddingInlineEnd: spacing.sm },
  md: { paddingInlineEnd: spacing.md },
  lg: { paddingInlineEnd: spacing.lg },
  xl: { paddingInlineEnd: spacing.xl },
  xl2: { paddingInlineEnd: spacing.xl2 },
  xl3: { paddingInlineEnd: spacing.xl3 },
  xl4: { paddingInlineEnd: spacing.xl4 },
  xl5: { paddingInlineEnd: spacing.xl5 },
  xl6: { paddingInlineEnd: spacing.xl6 },
  xl7: { paddingInlineEnd: spacing.xl7 },
})

/**
 * This one is physical: it stays at the top in any writing mode. It beats `paddingBlock` in the
 * way the start beats `paddingInline`.
 */
export const paddingTopStyles = stylex.create({
  px: { paddingTop: spacing.px },
  half: { paddingTop: spacing.half },
  xs: { paddingTop: spacing.xs },
  sm: { paddingTop: spacing.sm },
  md: { paddingTop: spacing.md },
  lg: { paddingTop: spacing.lg },
  xl: { paddingTop: spacing.xl },
  xl2: { paddingTop: spacing.xl2 },
  xl3: { paddingTop: spacing.xl3 },
  xl4: { paddingTop: spacing.xl4 },
  xl5: { paddingTop: spacing.xl5 },
  xl6: { paddingTop: spacing.xl6 },
  xl7: { paddingTop: spacing.xl7 },
})

/**
 * Can be combined with a step for the top, since neither touches the other's property.
 */
export const paddingBottomStyles = stylex.create({
  px: { paddingBottom: spacing.px },
  half: { paddingBottom: spacing.half },
  xs: { paddingBottom: spacing.xs },
  sm: { paddingBottom: spacing.sm },
  md: { paddingBottom: spacing.md },
  lg: { paddingBottom: spacing.lg },
  xl: { paddingBottom: spacing.xl },
  xl2: { paddingBottom: spacing.xl2 },
  xl3: { paddingBottom: spacing.xl3 },
  xl4: { paddingBottom: spacing.xl4 },
  xl5: { paddingBottom: spacing.xl5 },
  xl6: { paddingBottom: spacing.xl6 },
  xl7: { paddingBottom: spacing.xl7 },
})

/**
 * Unlike spacing, this scale has a `none`, which can square off corners that an earlier style has
 * rounded.
 */
export const radiusStyles = stylex.create({
  none: { borderRadius: radii.none },
  xs: { borderRadius: radii.xs },
  sm: { borderRadius: radii.sm },
  md: { borderRadius: radii.md },
  lg: { borderRadius: radii.lg },
  xl: { borderRadius: radii.xl },
  xl2: { borderRadius: radii.xl2 },
  xl3: { borderRadius: radii.xl3 },
  full: { borderRadius: radii.full },
})

/**
 * `start` and `end` stand for the flex values, which follow the direction of the container: with
 * `wrap-reverse` they change places.
 */
export const alignItemsStyles = stylex.create({
  start: { alignItems: 'flex-start' },
  center: { alignItems: 'center' },
  end: { alignItems: 'flex-end' },
  stretch: { alignItems: 'stretch' },
  baseline: { alignItems: 'baseline' },
})

/**
 * The last three differ in what they leave at the ends. With three items and 60px to spare,
 * `between` leaves 0 at the ends and 30 in the gaps, `around` 10 and 20, `evenly` 15 everywhere.
 */
export const justifyContentStyles = stylex.create({
  start: { justifyContent: 'flex-start' },
  center: { justifyContent: 'center' },
  end: { justifyContent: 'flex-end' },
  between: { justifyContent: 'space-between' },
  around: { justifyContent: 'space-around' },
  evenly: { justifyContent: 'space-evenly' },
})

/**
 * Logical values, so text at the `start` moves to the right in a language that is written from
 * there.
 */
export const textAlignStyles = stylex.create({
  start: { textAlign: 'start' },
  center: { textAlign: 'center' },
  end: { textAlign: 'end' },
})

/**
 * Every key but `inherit` is the name of its token. `inherit` takes the colour of the parent, for
 * text inside something that has coloured itself already.
 */
export const textColorStyles = stylex.create({
  brand: { color: colors.brand },
  brandHover: { color: colors.brandHover },
  brandActive: { color: colors.brandActive },
  brandForeground: { color: colors.brandForeground },
  textPrimary: { color: colors.textPrimary },
  textSecondary: { color: colors.textSecondary },
  textTertiary: { color: colors.textTertiary },
  textQuaternary: { color: colors.textQuaternary },
  textOnInverse: { color: colors.textOnInverse },
  textPlaceholder: { color: colors.textPlaceholder },
  textDisabled: { color: colors.textDisabled },
  textLink: { color: colors.textLink },
  danger: { color: colors.danger },
  dangerHover: { color: colors.dangerHover },
  dangerForeground: { color: colors.dangerForeground },
  warning: { color: colors.warning },
  warningHover: { color: colors.warningHover },
  warningForeground: { color: colors.warningForeground },
  success: { color: colors.success },
  successHover: { color: colors.successHover },
  successForeground: { color: colors.successForeground },
  info: { color: colors.info },
  infoHover: { color: colors.infoHover },
  infoForeground: { color: colors.infoForeground },
  inherit: { color: 'inherit' },
})

/**
 * Shares keys such as `brand` and `danger` with the text colours, but not all: the `Subtle` ones
 * are only here, the `Foreground` ones only there. A value of one type therefore can't simply be
 * handed on as the other.
 */
export const backgroundColorStyles = stylex.create({
  brand: { backgroundColor: colors.brand },
  brandHover: { backgroundColor: colors.brandHover },
  brandActive: { backgroundColor: colors.brandActive },
  brandSubtle: { backgroundColor: colors.brandSubtle },
  brandSubtleHover: { backgroundColor: colors.brandSubtleHover },
  bgBase: { backgroundColor: colors.bgBase },
  bgCanvas: { backgroundColor: colors.bgCanvas },
  bgSubtle: { backgroundColor: colors.bgSubtle },
  bgMuted: { backgroundColor: colors.bgMuted },
  bgElevated: { backgroundColor: colors.bgElevated },
  bgHover: { backgroundColor: colors.bgHover },
  bgActive: { backgroundColor: colors.bgActive },
  bgInverse: { backgroundColor: colors.bgInverse },
  bgOverlay: { backgroundColor: colors.bgOverlay },
  danger: { backgroundColor: colors.danger },
  dangerSubtle: { backgroundColor: colors.dangerSubtle },
  warning: { backgroundColor: colors.warning },
  warningSubtle: { backgroundColor: colors.warningSubtle },
  success: { backgroundColor: colors.success },
  successSubtle: { backgroundColor: colors.successSubtle },
  info: { backgroundColor: colors.info },
  infoSubtle: { backgroundColor: colors.infoSubtle },
  transparent: { backgroundColor: 'transparent' },
})

/**
 * Line heights are plain factors of the font size: `body2` comes to 14 × 1.5 = 21px a line,
 * `label2` of the same size to 18.2px. Bodies and labels of one number share a size and differ in
 * weight and line height, so a label fits a single line better than a paragraph. Letter spacing is
 * in em and goes from tight to wide as the text gets smaller: -0.8px for `heading1`, none for
 * `body3`, a little more than none for `caption`. The `normal` there also undoes spacing inherited
 * from a parent.
 */
export const typographyStyles = stylex.create({
  heading1: {
    fontFamily: fonts.fontSans,
    fontSize: '32px',
    lineHeight: 1.2,
    letterSpacing: '-0.025em',
    fontWeight: 600,
  },
  heading2: {
    fontFamily: fonts.fontSans,
    fontSize: '24px',
    lineHeight: 1.3,
    letterSpacing: '-0.02em',
    fontWeight: 600,
  },
  heading3: {
    fontFamily: fonts.fontSans,
    fontSize: '18px',
    lineHeight: 1.3,
    letterSpacing: '-0.015em',
    fontWeight: 600,
  },
  body1: {
    fontFamily: fonts.fontSans,
    fontSize: '15px',
    lineHeight: 1.5,
    letterSpacing: '-0.005em',
    fontWeight: 400,
  },
  body2: {
    fontFamily: fonts.fontSans,
    fontSize: '14px',
    lineHeight: 1.5,
    letterSpacing: '-0.003em',
    fontWeight: 400,
  },
  body3: {
    fontFamily: fonts.fontSans,
    fontSize: '13px',
    lineHeight: 1.45,
    letterSpacing: 'normal',
    fontWeight: 400,
  },
  label1: {
    fontFamily: fonts.fontSans,
    fontSize: '15px',
    lineHeight: 1.3,
    letterSpacing: '-0.005em',
    fontWeight: 500,
  },
  label2: {
    fontFamily: fonts.fontSans,
    fontSize: '14px',
    lineHeight: 1.3,
    letterSpacing: '-0.003em',
    fontWeight: 500,
  },
  label3: {
    fontFamily: fonts.fontSans,
    fontSize: '13px',
    lineHeight: 1.3,
    letterSpacing: 'normal',
    fontWeight: 500,
  },
  caption: {
    fontFamily: fonts.fontSans,
    fontSize: '12px',
    lineHeight: 1.3,
    letterSpacing: '0.005em',
    fontWeight: 500,
  },
  overline: {
    fontFamily: fonts.fontSans,
    fontSize: '12px',
    lineHeight: 1.3,
    letterSpacing: '0.04em',
    fontWeight: 500,
    textTransform: 'uppercase',
  },
})

/**
 * Icons are flex items in many rows; without `flexShrink: 0` a long text beside one would squeeze
 * it out of its square.
 */
export const iconSizeStyles = stylex.create({
  xs: { width: iconSizes.xs, height: iconSizes.xs, flexShrink: 0 },
  sm: { width: iconSizes.sm, height: iconSizes.sm, flexShrink: 0 },
  md: { width: iconSizes.md, height: iconSizes.md, flexShrink: 0 },
  lg: { width: iconSizes.lg, height: iconSizes.lg, flexShrink: 0 },
  xl: { width: iconSizes.xl, height: iconSizes.xl, flexShrink: 0 },
})

/**
 * Read from the gaps alone, and used for padding as well.
 */
export type SpacingScale = keyof typeof gapStyles
export type RadiusScale = keyof typeof radiusStyles
export type TypographyVariant = keyof typeof typographyStyles
export type TextColor = keyof typeof textColorStyles
export type BackgroundColor = keyof typeof backgroundColorStyles
export type IconSize = keyof typeof iconSizeStyles
/**
 * Named by axis and not by direction: in a row the cross axis is vertical, in a column horizontal.
 */
export type CrossAxis = keyof typeof alignItemsStyles
export type MainAxis = keyof typeof justifyContentStyles
export type TextAlign = keyof typeof textAlignStyles

/** For a list of controls or menu items: icons and pictures of all sizes take the same room, and the texts line up. */
const slots = stylex.create({ list: { '--icon-slot': sizes.avatarSm, '--icon-gap': spacing.md } })
/**
 * Custom properties are inherited, so it is enough to put this on the list and not on each entry.
 * The cast gives it the type of any other style, so it can also go through a `style` prop.
 */
export const iconSlots = slots.list as unknown as Style
