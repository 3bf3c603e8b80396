import { colors } from '../tokens.stylex'

/** In the lowest layer, so that every component inside a text keeps its own look. */
export const MARKDOWN_STYLESHEET = `@layer reset {
[data-md-root] { font-size: 14px; line-height: 1.5; color: ${colors.textPrimary}; overflow-wrap: anywhere }
}`
