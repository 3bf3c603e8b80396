/*
 * Holds the design values that the components build their styles from. Colours are made with
 * defineVars and become CSS custom properties, resolved in the browser, so they can change with
 * the colour scheme or a theme. The other groups use defineConsts, whose values StyleX writes into
 * the styles at build time, so they are fixed at runtime. StyleX has to evaluate all of them while
 * compiling, so they must remain static values in named exports.
 */
import * as stylex from '@stylexjs/stylex'

/** Each colour has its light and its dark value; the page's colour scheme picks one. */
export const colors = stylex.defineVars({
  brand: 'light-dark(#11a595, #1ac1af)',
  brandHover: 'light-dark(#0e9183, #2dd0bd)',
  brandActive: 'light-dark(#0c7e72, #3ddccb)',
  brandSubtle: 'light-dark(#e6f7f5, #0d2f2b)',
  brandSubtleHover: 'light-dark(#d2f0eb, #11423c)',
  brandBorder: 'light-dark(#a6e3da, #1a6359)',
  brandForeground: 'light-dark(#fff, #fff)',
  brandFocusRing: 'light-dark(#11a595, #1ac1af)',
  bgBase: 'light-dark(#fff, #0c0d0f)',
  bgCanvas: 'light-dark(#f5f6f8, #060709)',
  bgSubtle: 'light-dark(#fafbfc, #121316)',
  bgMuted: 'light-dark(#f3f4f6, #1a1c20)',
  bgElevated: 'light-dark(#fff, #17181c)',
  bgHover: 'light-dark(#efefef, #1f2126)',
  bgActive: 'light-dark(#e9ebee, #272a30)',
  bgSurfaceHover: 'light-dark(#f6f7f9, #15171a)',
  bgInverse: 'light-dark(#1a1c20, #fff)',
  bgOverlay: 'light-dark(#0c0e127a, #000000ad)',
  bgShimmer: 'light-dark(#ffffffb3, #ffffff0d)',
  borderSubtle: 'light-dark(#eceef1, #23262c)',
  border: 'light-dark(#e1e4e8, #2c3038)',
  borderStrong: 'light-dark(#cbd0d6, #3a3f48)',
  borderInverse: 'light-dark(#1a1c20, #fff)',
  divider: 'light-dark(#00000024, #ffffff2e)',
  textPrimary: 'light-dark(#0c0e12, #f5f6f7)',
  textSecondary: 'light-dark(#404550, #c1c5cc)',
  textTertiary: 'light-dark(#6b7280, #8a909a)',
  textQuaternary: 'light-dark(#9ca3af, #5b6068)',
  textOnInverse: 'light-dark(#fff, #0c0e12)',
  textPlaceholder: 'light-dark(#9ca3af, #5b6068)',
  textDisabled: 'light-dark(#b0b6bf, #4a4f57)',
  textLink: 'light-dark(#0e9183, #2dd0bd)',
  danger: 'light-dark(#dc2626, #f04d4d)',
  dangerHover: 'light-dark(#b91c1c, #f76b6b)',
  dangerSubtle: 'light-dark(#fef2f2, #3a1414)',
  dangerBorder: 'light-dark(#fecaca, #6b1f1f)',
  dangerForeground: 'light-dark(#fff, #fff)',
  warning: 'light-dark(#d97706, #f59e0b)',
  warningHover: 'light-dark(#b45309, #fbbf24)',
  warningSubtle: 'light-dark(#fffbeb, #3a2811)',
  warningBorder: 'light-dark(#fde68a, #6b4717)',
  warningForeground: 'light-dark(#1a1c20, #1a1c20)',
  success: 'light-dark(#15803d, #22c55e)',
  successHover: 'light-dark(#166534, #4ade80)',
  successSubtle: 'light-dark(#f0fdf4, #0e2818)',
  successBorder: 'light-dark(#bbf7d0, #155633)',
  successForeground: 'light-dark(#fff, #fff)',
  info: 'light-dark(#0369a1, #38bdf8)',
  infoHover: 'light-dark(#075985, #7dd3fc)',
  infoSubtle: 'light-dark(#f0f9ff, #0c2b3a)',
  infoBorder: 'light-dark(#bae6fd, #1d4f6b)',
  infoForeground: 'light-dark(#fff, #fff)',
  favorite: 'light-dark(#db2777, #f472b6)',
  ai: 'light-dark(#7c3aed, #a78bfa)',
  aiHover: 'light-dark(#6d28d9, #c4b5fd)',
  aiSubtle: 'light-dark(#f5f3ff, #241a3d)',
  aiSubtleHover: 'light-dark(#ede9fe, #2f2350)',
  aiBorder: 'light-dark(#ddd6fe, #453675)',
  focusRing: 'light-dark(#11a595, #1ac1af)',
  rainbowGray: 'light-dark(#404550, #c1c5cc)',
  rainbowGraySubtle: 'light-dark(#f3f4f6, #262931)',
  rainbowRed: 'light-dark(#dc2626, #f87171)',
  rainbowRedSubtle: 'light-dark(#fef2f2, #3a1414)',
  rainbowOrange: 'light-dark(#ea580c, #fb923c)',
  rainbowOrangeSubtle: 'light-dark(#fff7ed, #3a210f)',
  rainbowAmber: 'light-dark(#b45309, #fbbf24)',
  rainbowAmberSubtle: 'light-dark(#fffbeb, #3a2811)',
  rainbowYellow: 'light-dark(#a16207, #facc15)',
  rainbowYellowSubtle: 'light-dark(#fefce8, #332d0a)',
  rainbowGreen: 'light-dark(#16a34a, #4ade80)',
  rainbowGreenSubtle: 'light-dark(#f0fdf4, #0e2818)',
  rainbowTeal: 'light-dark(#0d9488, #2dd4bf)',
  rainbowTealSubtle: 'light-dark(#f0fdfa, #0d2f2b)',
  rainbowBlue: 'light-dark(#2563eb, #60a5fa)',
  rainbowBlueSubtle: 'light-dark(#eff6ff, #11243a)',
  rainbowIndigo: 'light-dark(#4f46e5, #818cf8)',
  rainbowIndigoSubtle: 'light-dark(#eef2ff, #1e1b4b)',
  rainbowPurple: 'light-dark(#9333ea, #c084fc)',
  rainbowPurpleSubtle: 'light-dark(#faf5ff, #2a1a3a)',
  rainbowPink: 'light-dark(#db2777, #f472b6)',
  rainbowPinkSubtle: 'light-dark(#fdf2f8, #3a1428)',
  chart1: 'light-dark(#6488d9, #88a6e8)',
  chart2: 'light-dark(#2ba79a, #44c3b4)',
  chart3: 'light-dark(#9685dd, #b3a4ea)',
  chart4: 'light-dark(#d49b5c, #e0b072)',
  chart5: 'light-dark(#d684a4, #e6a0bd)',
  chart6: 'light-dark(#5fae84, #7cc59f)',
  chart7: 'light-dark(#57a8c4, #76c2da)',
  chart8: 'light-dark(#d08a6a, #e0a587)',
})

/**
 * The steps are uneven: 2px apart from half to md, then 4px up to xl3, and wider after that. A sum
 * of two steps therefore needn't be a step itself.
 */
export const spacing = stylex.defineConsts({
  px: '1px',
  half: '2px',
  xs: '4px',
  sm: '6px',
  md: '8px',
  lg: '12px',
  xl: '16px',
  xl2: '20px',
  xl3: '24px',
  xl4: '32px',
  xl5: '40px',
  xl6: '48px',
  xl7: '64px',
})

/**
 * Equal numbers are separate decisions: controlLg, avatarLg and footerHeight are all 36px, yet
 * changing one leaves the others alone. The cap on tooltip width is helperTextMaxWidth, and the
 * tooltip test expects its 280 as a literal, so raising it means changing both.
 */
export const sizes = stylex.defineConsts({
  controlXs: '24px',
  controlSm: '28px',
  controlMd: '32px',
  controlLg: '36px',
  controlXl: '44px',
  avatarSm: '20px',
  avatarMd: '28px',
  avatarLg: '36px',
  avatarXl: '48px',
  avatarXl2: '64px',
  footerHeight: '36px',
  headerHeight: '44px',
  helperTextMaxWidth: '280px',
  previewCardMaxWidth: '320px',
  popoverMaxWidth: '360px',
  popoverListMaxHeight: '240px',
})

/**
 * A toggle group uses lg around toggles with md, and its padding is 2px: 6px + 2px = 8px, so the
 * inner and outer corners run parallel. The browser scales down radii that don't fit, so full
 * gives a 32px square toggle corners of 16px, which is a circle.
 */
export const radii = stylex.defineConsts({
  none: '0px',
  xs: '3px',
  sm: '4px',
  md: '6px',
  lg: '8px',
  xl: '10px',
  xl2: '12px',
  xl3: '16px',
  full: '9999px',
})

/**
 * The step names recur in several groups with other values: sm is 14px here, 6px in spacing and
 * 4px in radii. The groups can't stand in for each other.
 */
export const iconSizes = stylex.defineConsts({
  xs: '12px',
  sm: '14px',
  md: '16px',
  lg: '18px',
  xl: '22px',
})

/**
 * The browser takes the first family it has, so the order is the preference, and the generic
 * family at the end catches the case that none is there. Names with spaces keep their inner
 * quotes.
 */
export const fonts = stylex.defineConsts({
  fontSans:
    '"Inter Variable", "Inter", -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, "Helvetica Neue", Arial, sans-serif',
  fontMono: '"JetBrains Mono", "SF Mono", "Berkeley Mono", Menlo, Consolas, monospace',
})

/**
 * Durations are CSS strings in seconds, so '0.12s' is 120 ms; a JavaScript timer can't take them
 * as they are. With easingOut most of the movement happens at the start and the rest settles
 * slowly, while easingStandard also starts gently.
 */
export const motion = stylex.defineConsts({
  durationFast: '0.12s',
  durationNormal: '0.18s',
  durationSlow: '0.24s',
  easingOut: 'cubic-bezier(.16, 1, .3, 1)',
  easingStandard: 'cubic-bezier(.4, 0, .2, 1)',
})

/** Lowest first. */
export const layers = stylex.defineConsts({
  zIndexBase: '0',
  zIndexPanel: '1000',
  zIndexFloating: '1100',
  zIndexBackdrop: '1200',
  zIndexModal: '1300',
  zIndexPopover: '1400',
  zIndexToast: '1500',
  zIndexTooltip: '1600',
})

/**
 * The last two hex digits are the opacity: 47 is 71 of 255, about 28%. The focus shadows have no
 * offset or blur and a spread of 2px, which makes them rings that follow the corners and take no
 * room in the layout. An element has one box-shadow value, so a focused toggle shows its ring in
 * place of the pressed shadow.
 */
export const shadows = stylex.defineConsts({
  shadowNone: 'none',
  shadowXs: '0 1px 1px #0c0e120a',
  shadowSm: '0 3px 6px -2px #0c0e1205, 0 1px 1px #0c0e120a',
  shadowMd: '0 6px 18px #0c0e1205, 0 3px 9px #0c0e120a, 0 1px 1px #0c0e120a',
  shadowLg: '0 9px 32px #0c0e120f, 0 4px 12px #0c0e1214, 0 1px 1px #0c0e120a',
  shadowXl: '0 16px 48px #0c0e1214, 0 6px 24px #0c0e121a, 0 1px 1px #0c0e120a',
  shadowPopover: '0 9px 32px #0c0e120f, 0 4px 12px #0c0e1214, 0 1px 1px #0c0e120a',
  shadowFocus: '0 0 0 2px #11a59547',
  shadowFocusDanger: '0 0 0 2px #dc262647',
  shadowFocusAi: '0 0 0 2px #7c3aed47',
})

/** The width of the page's content region, not of the window, decides how pages are laid out. */
export const contentWidths = stylex.defineConsts({
  from600: '@container content (min-width: 600px)',
  from900: '@container content (min-width: 900px)',
})

/**
 * Meant as condition keys in styles. They have to be constants, since a CSS custom property can't
 * be used in a media condition. The limits are inclusive: at 1024px both queries match, at 1023px
 * only the first.
 */
export const windowWidths = stylex.defineConsts({
  from768: '@media (min-width: 768px)',
  /** The window has room for the sidebar beside the page. */
  from1024: '@media (min-width: 1024px)',
})

/**
 * This is an upper limit, unlike the widths: a window 560px high still matches, one of 561px
 * doesn't.
 */
export const windowHeights = stylex.defineConsts({
  /** Such as that of the panels below the recording bar. */
  low: '@media (max-height: 560px)',
})
