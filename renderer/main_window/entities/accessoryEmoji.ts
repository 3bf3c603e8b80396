import shortcodes from 'emojibase-data/en/shortcodes/github.json'

const EMOJI_SELECTOR = 0xfe0f

/** The character of a code such as `2699` or `1F1FB-1F1F3`. */
export function glyphOf(code: string): string {
  const [first, ...rest] = code.split('-').map((part) => Number.parseInt(part, 16)) as [number, ...number[]]
  // Older characters are drawn as plain text unless they are marked as emoji.
  const asText = rest[0] !== EMOJI_SELECTOR && !/\p{Emoji_Presentation}/u.test(String.fromCodePoint(first))
  return String.fromCodePoint(first, ...(asText ? [EMOJI_SELECTOR] : []), ...rest)
}

const entries = Object.entries(shortcodes).map(([code, names]) => ({ glyph: glyphOf(code), names: [names].flat() }))

/** All emoji that can be stored, by the name under which they are. */
export const ACCESSORY_EMOJI: ReadonlyMap<string, string> = new Map(
  entries.flatMap(({ glyph, names }) => names.map((name) => [name, glyph])),
)

export const EMOJI_SHORTCODES: ReadonlyMap<string, string> = new Map(
  entries.map(({ glyph, names }) => [glyph, names[0]!]),
)
