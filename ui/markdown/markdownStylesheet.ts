/*
 * Builds the one string of CSS that gives markdown its look, both where it is only shown and where
 * it is edited. The pieces are template strings filled with design tokens and joined at the end
 * into a single cascade layer. Attributes on the root choose size and variant: a size changes the
 * font size there, and lengths in em follow it, while a variant changes the gaps that blocks read
 * through custom properties. Rules of equal weight are settled by their order, so moving a rule or
 * a piece can change the result.
 */
import { colors, fonts, motion, radii, shadows, spacing } from '../tokens.stylex'

/**
 * The tick of a done to-do, drawn as a background image. An SVG loaded this way can't see the
 * page's colours, so its white stroke is fixed here and doesn't follow the tokens. It has a
 * `viewBox` but no size of its own, which lets it fill the box at whatever size the text gives it.
 * The angle brackets are percent-encoded and the inner quotes are single, because the address
 * itself stands in double quotes.
 */
const checkMark = `url("data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 16 16' fill='none' stroke='white' stroke-width='2.2' stroke-linecap='round' stroke-linejoin='round'%3E%3Cpath d='m3.8 8.4 2.8 2.8 5.6-6'/%3E%3C/svg%3E")`

/**
 * The gaps are in em and resolve where they are used, not on the root: at 14px an `h1` is 23.1px
 * high, so its 1.5em gap above is 34.65px. `:where` adds no weight, so that later rules can easily
 * change a block's margin. The diagram's `min-width` works as a switch. With a width of 1000, a
 * place of 800px makes 700px - 100% negative, so the minimum is 0 and the image shrinks; a place
 * of 600px makes it hugely positive, so the minimum is 1000px and the diagram scrolls.
 */
const text = `
[data-md-root] {
  --md-gap: 0.8em;
  --md-heading-gap: 1.5em;
  font-family: ${fonts.fontSans};
  font-size: 14px;
  line-height: 1.65;
  color: ${colors.textPrimary};
  overflow-wrap: anywhere;
}
[data-md-root][data-md-size='sm'] { font-size: 13px }
[data-md-root][data-md-size='lg'] { font-size: 15px }
[data-md-root][data-md-size='xl'] { font-size: 16px }
[data-md-root][data-md-variant='transparent'] { --md-gap: 0.5em; --md-heading-gap: 1.1em; line-height: 1.5 }

[data-md-root] :where(p, ul, ol, blockquote, pre, table, details, .md-callout, .md-toggle, .md-file, .md-diagram, .md-formula-block) {
  margin-block: var(--md-gap);
}
[data-md-root] :is(h1, h2, h3, h4, h5, h6) {
  margin-block: var(--md-heading-gap) 0.45em;
  font-weight: 600;
  line-height: 1.3;
  letter-spacing: -0.012em;
  text-wrap: pretty;
}
[data-md-root] h1 { font-size: 1.65em }
[data-md-root] h2 { font-size: 1.35em }
[data-md-root] h3 { font-size: 1.15em }
[data-md-root] :is(h4, h5, h6) { font-size: 1em }
[data-md-root] :is(h5, h6) { color: ${colors.textSecondary} }
[data-md-root] :is(h1, h2, h3, h4, h5, h6) + :is(h1, h2, h3, h4, h5, h6) { margin-block-start: 0.7em }
[data-md-root] :is(strong, b) { font-weight: 600 }

[data-md-root] a:not([data-md-plain]) {
  color: ${colors.textLink};
  text-decoration: underline;
  text-decoration-color: color-mix(in srgb, currentColor 35%, transparent);
  text-decoration-thickness: 1px;
  text-underline-offset: 0.2em;
  border-radius: ${radii.xs};
}
[data-md-root] a:not([data-md-plain]):hover { text-decoration-color: currentColor }
[data-md-root] a:not([data-md-plain]):focus-visible { outline: none; box-shadow: ${shadows.shadowFocus} }

[data-md-root] mark { padding-block: 0.1em; border-radius: ${radii.xs}; background-color: ${colors.warningSubtle}; color: inherit }
[data-md-root] [data-text-highlight], ::highlight(tavrinhq-text-highlight) { color: ${colors.brand} }

[data-md-root] hr { height: 1px; margin-block: 1.6em; border: 0; background-color: ${colors.border} }
[data-md-root] blockquote { padding-inline-start: 1em; border-inline-start: 3px solid ${colors.borderStrong}; color: ${colors.textSecondary} }
[data-md-root] img { max-width: 100%; border-radius: ${radii.md}; vertical-align: middle }
[data-md-root] kbd { padding: 0.1em 0.4em; border: 1px solid ${colors.border}; border-radius: ${radii.sm}; font: 0.85em ${fonts.fontMono} }
[data-md-root] summary { cursor: pointer }
[data-md-root] .md-formula-block, [data-md-root] .md-diagram { overflow-x: auto; overflow-y: hidden; text-align: center }
/* Shrunk to its place while its letters can still be read, else in its own size. */
[data-md-root] .md-diagram img {
  --md-width: attr(width type(<number>), 0);
  min-width: min(var(--md-width) * 1px, max(0px, (var(--md-width) * 0.7px - 100%) * 9999));
  height: auto;
  border-radius: 0;
}
/* Formulas may move their parts anywhere, also over what stands around them. */
[data-md-root] .md-formula { display: inline-block; max-width: 100% }
[data-md-root] :is(.md-formula, .md-formula-block) { contain: paint; overflow-clip-margin: 0.25em }`

/**
 * Colour is inherited, so a done item would also grey the open items nested in it; the rule after
 * it sets those back to the primary colour. The checkbox stands absolutely in the indent of the
 * list, which is why `li` is positioned and loses its bullet. The box's `background` shorthand
 * already sets the position and size of the picture, so the checked state changes only colour and
 * image: a shorthand there would reset both. Paragraphs directly in an item, or in a `div` inside
 * it, lose their margins to keep lists tight.
 */
const lists = `
[data-md-root] :is(ul, ol) { padding-inline-start: 1.6em }
[data-md-root] :is(ul, ol) :is(ul, ol) { margin-block: 0.2em }
[data-md-root] ul { list-style-type: disc }
[data-md-root] ul ul { list-style-type: circle }
[data-md-root] ul ul ul { list-style-type: square }
[data-md-root] li { position: relative; margin-block: 0.2em; padding-inline-start: 0.15em }
[data-md-root] li:first-child { margin-block-start: 0 }
[data-md-root] li:last-child { margin-block-end: 0 }
[data-md-root] li::marker { color: ${colors.textTertiary}; font-variant-numeric: tabular-nums }
[data-md-root] :is(li, li > div) > p { margin-block: 0 }
[data-md-root] li:is(:has(> input[type='checkbox']), .task-list-item) { list-style-type: none }
[data-md-root] li:has(> input:checked, > p > input:checked) { color: ${colors.textTertiary} }
[data-md-root] li:has(> input:not(:checked)), [data-md-root] li:has(> input:checked) li:not(:has(> input:checked)) { color: ${colors.textPrimary} }
[data-md-root] li input[type='checkbox'] {
  position: absolute;
  inset-block-start: 0.24em;
  inset-inline-start: -1.45em;
  width: 1.08em;
  height: 1.08em;
  appearance: none;
  border: 1.5px solid ${colors.borderStrong};
  border-radius: ${radii.sm};
  background: ${colors.bgBase} center / 100% no-repeat;
  transition: background-color ${motion.durationFast} ${motion.easingOut}, border-color ${motion.durationFast} ${motion.easingOut};
}
[data-md-root][data-md-variant='transparent'] li input[type='checkbox'] { inset-block-start: 0.2em }
[data-md-root] li input[type='checkbox']:enabled { cursor: pointer }
[data-md-root] li input[type='checkbox']:enabled:hover { border-color: ${colors.brand} }
[data-md-root] li input[type='checkbox']:focus-visible { outline: none; box-shadow: ${shadows.shadowFocus} }
[data-md-root] li input[type='checkbox']:checked { border-color: ${colors.brand}; background-color: ${colors.brand}; background-image: ${checkMark} }`

/**
 * A table is a block so that it can scroll sideways by itself, and it takes back the root's
 * `overflow-wrap: anywhere`, which would let columns shrink to single letters. Cells draw only
 * their end and bottom lines, and the last ones drop them because the outer border is there.
 * Striping handles two structures: with a `thead` the even rows of the body are shaded, while with
 * a header row among its siblings the odd ones are, since rows 3 and 5 there are the second and
 * fourth of the content.
 */
const codeAndTables = `
[data-md-root] :is(code, pre) { font-family: ${fonts.fontMono}; font-variant-ligatures: none; letter-spacing: 0 }
[data-md-root] code { padding: 0.15em 0.35em; border-radius: ${radii.sm}; background-color: ${colors.bgMuted}; font-size: 0.875em; white-space: break-spaces }
[data-md-root] pre { padding: 0.85em 1em; overflow-x: auto; border: 1px solid ${colors.borderSubtle}; border-radius: ${radii.lg}; background-color: ${colors.bgSubtle}; line-height: 1.6; white-space: pre; overflow-wrap: normal }
[data-md-root] pre code { display: block; width: max-content; min-width: 100%; padding: 0; background: none; white-space: pre }

[data-md-root] table {
  display: block;
  width: fit-content;
  max-width: 100%;
  overflow-x: auto;
  border: 1px solid ${colors.border};
  border-radius: ${radii.md};
  border-spacing: 0;
  font-size: 0.95em;
  line-height: 1.5;
  overflow-wrap: normal;
  word-break: normal;
}
[data-md-root] :is(th, td) { position: relative; min-width: 5em; padding: 0.45em 0.8em; border-inline-end: 1px solid ${colors.borderSubtle}; border-block-end: 1px solid ${colors.borderSubtle}; text-align: start; vertical-align: top }
[data-md-root] :is(th, td):last-child { border-inline-end: 0 }
[data-md-root] :is(tbody, table) > tr:last-child > td { border-block-end: 0 }
[data-md-root] th { border-block-end-color: ${colors.border}; background-color: ${colors.bgMuted}; font-weight: 600 }
[data-md-root] :is(thead + tbody > tr:nth-child(even), tr[data-is-header] ~ tr:nth-child(odd)) > td { background-color: ${colors.bgSubtle} }
[data-md-root] :is(th, td) > p { margin-block: 0 }`

/**
 * Gives the rule for one kind of callout, which only sets `--md-tone`. Border, tint, label and
 * focus outline read that property, so a further kind needs one more call and no other rule. For
 * example, `tone('tip', colors.success)` applies to `data-tone='tip'`. The property is set on the
 * callout itself, so one nested in another takes its own colour and not the outer one.
 */
const tone = (name: string, color: string) => `
[data-md-root] .md-callout[data-tone='${name}'] { --md-tone: ${color} }`

/**
 * The `[hidden]` rules are needed because an explicit `display: block` beats the browser's own
 * hiding. A caption has no width of its own, so a long one can't stretch the image's frame. The
 * grip's bar is 40px high, or half the grip's height if that is less: at 200px the insets are 50%
 * - 20px, at 60px they are 50% - 15px, which leaves 30px. `touch-action: none` keeps a drag from
 * scrolling the page. A closed toggle hides everything but its first child, which stays as its
 * title. The placeholder floats with no height, so it moves neither caret nor text.
 */
const nodeViews = `
[data-md-root] .md-image { position: relative; display: inline-block; max-width: 100%; vertical-align: top }
[data-md-root] .md-image > img { display: block; height: auto }
[data-md-root] .md-image[style*='width'] > img { width: 100% }
[data-md-root] .md-image-grip { position: absolute; inset-block: 0 2.1em; inset-inline-end: 0; width: 14px; cursor: ew-resize; opacity: 0; transition: opacity ${motion.durationFast} ${motion.easingOut}; touch-action: none }
[data-md-root] .md-image-grip::after { content: ''; position: absolute; inset-block: calc(50% - min(20px, 25%)); inset-inline-end: 4px; width: 5px; border: 1px solid #fff; border-radius: ${radii.full}; background-color: #1a1c20b3 }
[data-md-root] .md-image:hover .md-image-grip, [data-md-root] .md-image-grip:is(:active, :focus-visible) { opacity: 1; outline: none }
[data-md-root] .md-image-caption { display: block; width: 0; min-width: max(100%, 6em); padding-block: ${spacing.xs}; border: 0; outline: none; background: none; color: ${colors.textTertiary}; font: inherit; font-size: 0.875em; text-align: center }
[data-md-root] .md-image-caption[hidden] { display: none }
[data-md-root] .md-image-caption::placeholder { color: ${colors.textPlaceholder}; opacity: 0; transition: opacity ${motion.durationFast} ${motion.easingOut} }
[data-md-root] :is(.md-image:hover, .ProseMirror-selectednode) .md-image-caption::placeholder, [data-md-root] .md-image-caption:focus::placeholder { opacity: 1 }

[data-md-root] .md-callout { padding: 0.7em 1em 0.8em; border-inline-start: 3px solid var(--md-tone); border-radius: ${radii.sm} ${radii.lg} ${radii.lg} ${radii.sm}; background-color: color-mix(in srgb, var(--md-tone) 7%, transparent) }
${tone('note', colors.info)}${tone('tip', colors.success)}${tone('important', colors.ai)}${tone('warning', colors.warning)}${tone('caution', colors.danger)}
[data-md-root] .md-callout-tone { display: inline-flex; align-items: center; gap: 0.35em; margin: 0 -0.35em 0.15em; padding: 0.05em 0.35em; border: 0; border-radius: ${radii.sm}; background: none; color: var(--md-tone); font: inherit; font-size: 0.875em; font-weight: 600; user-select: none }
[data-md-root] .md-callout-tone:enabled { cursor: pointer }
[data-md-root] .md-callout-tone:enabled:hover { background-color: color-mix(in srgb, var(--md-tone) 12%, transparent) }
[data-md-root] .md-callout-tone:focus-visible { outline: 1px solid var(--md-tone) }
[data-md-root] .md-callout-tone:enabled::after { content: ''; width: 0.32em; height: 0.32em; margin-block-start: -0.2em; border: solid currentColor; border-width: 0 1.5px 1.5px 0; transform: rotate(45deg) }
[data-md-root] .md-callout > div > :first-child { margin-block-start: 0 }
[data-md-root] .md-callout > div > :last-child { margin-block-end: 0 }

[data-md-root] .md-file { width: fit-content; max-width: 100%; border-radius: ${radii.lg}; white-space: normal }
[data-md-root] .md-file a { color: inherit; text-decoration: none }
[data-md-root] .md-file > a { display: block; padding: 0.5em 0.8em; border: 1px solid ${colors.border}; border-radius: ${radii.lg} }
[data-md-root] .md-file > a:hover { background-color: ${colors.bgSurfaceHover} }
[data-md-root] .md-file.ProseMirror-selectednode { outline: 2px solid ${colors.brand} }

[data-md-root] .md-toggle { display: flex; align-items: flex-start; gap: 0.2em }
[data-md-root] .md-toggle-caret { display: grid; place-items: center; flex-shrink: 0; width: 1.4em; height: 1.4em; margin-block-start: 0.12em; padding: 0; border: 0; border-radius: ${radii.sm}; background: none; color: ${colors.textSecondary}; font: inherit; cursor: pointer }
[data-md-root] .md-toggle-caret:hover { background-color: ${colors.bgHover} }
[data-md-root] .md-toggle-caret:focus-visible { outline: 1px solid ${colors.brand} }
[data-md-root] .md-toggle-caret::before { content: ''; border: solid transparent; border-width: 0.3em 0 0.3em 0.46em; border-inline-start-color: currentColor; transition: rotate ${motion.durationFast} ${motion.easingOut} }
[data-md-root] .md-toggle[data-open='true'] > .md-toggle-caret::before { rotate: 90deg }
[data-md-root] .md-toggle-content { flex: 1; min-width: 0 }
[data-md-root] .md-toggle-content > :first-child { margin-block: 0 }
[data-md-root] .md-toggle-content > :last-child { margin-block-end: 0 }
[data-md-root] .md-toggle[data-open='false'] > .md-toggle-content > :not(:first-child) { display: none }

[data-md-root] :is(.md-formula, .md-formula-block) { cursor: default }
[data-md-root] .md-formula-source { display: block; width: 100%; min-width: 16em; margin-block-start: 0.4em; padding: 0.4em 0.6em; border: 1px solid ${colors.border}; border-radius: ${radii.md}; outline: none; background-color: ${colors.bgElevated}; font: 0.875em/1.5 ${fonts.fontMono}; field-sizing: content; resize: none; text-align: start }
[data-md-root] .md-formula-source[hidden] { display: none }
[data-md-root] .md-drop { background-color: ${colors.brand}; border-radius: ${radii.full} }

[data-md-root] .md-placeholder::before { content: var(--md-placeholder); float: inline-start; height: 0; color: ${colors.textPlaceholder}; pointer-events: none }`

/**
 * Nested flex columns let the editable element grow to the full height of its surroundings. In the
 * transparent variant a negative margin and an equally wide clear border cancel out: the text
 * stays aligned while the area that takes a press gets wider. The gap below a paragraph is covered
 * by its `::after`, which starts at 100% of the height and is as tall as the gap; this needs the
 * paragraph to be positioned. The veil over selected cells likewise relies on the `position:
 * relative` that `th` and `td` get above, and lets presses through.
 */
const surface = `
/* A press anywhere in its room is for the text. */
[data-md-root] :is(.md-surface, .milkdown) { display: flex; flex-direction: column }
[data-md-root] :is(.md-surface, .milkdown, .ProseMirror, .md-preview) { position: relative; flex-grow: 1 }
[data-md-variant='prose'] :is(.ProseMirror, .md-preview) { padding: ${spacing.md} ${spacing.lg} }
/* So is one just beside the first or last letter of a line. */
[data-md-variant='transparent'] .ProseMirror { margin-inline: calc(-1 * ${spacing.md}); border: solid transparent; border-width: 0 ${spacing.md} }
[data-md-root] .ProseMirror { outline: none; white-space: break-spaces; font-variant-ligatures: none }
[data-md-root] .ProseMirror > :is(p, h1, h2, h3, h4, h5, h6, ul, ol, blockquote, pre) { display: flow-root }
/* A press below a line is for this line, and not for the start of the next. */
[data-md-root] .ProseMirror > p { position: relative }
[data-md-root] .ProseMirror > p:not(:last-child)::after { content: ''; position: absolute; inset: 100% 0 auto; height: var(--md-gap) }
[data-md-root] .ProseMirror[contenteditable='true'] { caret-color: ${colors.brand} }
[data-md-root] .ProseMirror:not(.ProseMirror-focused) a { cursor: pointer }
[data-md-root] .ProseMirror li { white-space: break-spaces }
[data-md-root] .ProseMirror img.ProseMirror-separator { display: inline !important; width: auto; margin: 0; border: 0 }
[data-md-root] .ProseMirror-hideselection *::selection { background: transparent }
[data-md-root] .ProseMirror-hideselection { caret-color: transparent }
[data-md-root] .ProseMirror-hideselection .md-file { user-select: none }
[data-md-root] .ProseMirror-selectednode:not(.md-file, li) { outline: 2px solid ${colors.brandBorder}; border-radius: ${radii.sm} }
[data-md-root] hr.ProseMirror-selectednode { outline-offset: 3px }
[data-md-root] .selectedCell::after { content: ''; position: absolute; inset: 0; background-color: ${colors.brand}; opacity: 0.14; pointer-events: none }
[data-md-root] .ProseMirror-gapcursor { position: absolute; display: none; pointer-events: none }
[data-md-root] .ProseMirror-gapcursor::after { content: ''; position: absolute; inset-block-start: -2px; display: block; width: 20px; border-block-start: 1.5px solid ${colors.brand}; animation: md-blink 1.1s steps(2, start) infinite }
[data-md-root] .ProseMirror-focused .ProseMirror-gapcursor { display: block }
@keyframes md-blink { to { visibility: hidden } }`

/**
 * Takes away the outer margins, so that a text begins and ends flush with its container.
 * ProseMirror puts its gap cursor into the document as an element, and when that comes first, the
 * real first block is only its next sibling; without the extra selector this block would get its
 * margin back and jump as the cursor appears. The fade names only its start and so ends at the
 * element's own opacity. It is left out for people who ask for less motion, whose new parts appear
 * at once.
 */
const edges = `
[data-md-root] > :first-child, [data-md-root] :is(.ProseMirror, .md-preview) > :first-child, [data-md-root] .ProseMirror > .ProseMirror-gapcursor:first-child + * { margin-block-start: 0 }
[data-md-root] > :last-child, [data-md-root] :is(.ProseMirror, .md-preview) > :last-child { margin-block-end: 0 }
[data-md-root] :is(blockquote, details) > :first-child { margin-block-start: 0 }
[data-md-root] blockquote > :last-child { margin-block-end: 0 }
@keyframes md-arrive { from { opacity: 0 } }
@media (prefers-reduced-motion: no-preference) { [data-md-new] { animation: md-arrive 0.4s ${motion.easingOut} } }`

/** In the lowest layer, so that every component inside a text keeps its own look. */
export const MARKDOWN_STYLESHEET = `@layer reset {${text}${lists}${codeAndTables}${nodeViews}${surface}${edges}
}`
