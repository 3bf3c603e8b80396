/*
 * Turns the command line of a run into one object: which pages to show, in which variants, and
 * which steps to take on them. One table of step names feeds both the parser's options and the
 * type of a step, so the two can't drift apart. The flags for scheme, language and size are then
 * combined into variants, in an order that spares page loads later. Without a page, or with the
 * help flag, there is no object and the caller prints the help text instead.
 */
import { parseArgs } from 'node:util'

export const HELP = `Takes pictures of screens of the running client, on the working tree as it is.

  npm run look -- [options] PAGE…

PAGE is a path in the demo workspace: tasks, settings/members, "tasks?view=board", "" for home. Also
  /join                       a path outside the workspace
  live/ID, recording-bar/ID   windows of their own, in their size
  kit/Button                  a family of the component kit; "kit" shows all

Pictures (light and dark, and one narrow, when nothing is chosen; else every combination of what is chosen)
  --light --dark   --wide --narrow   --en --vi
  --size 900x700              a window of this size
  --part CSS                  only the element that this selector finds
  --out FOLDER                where they go (look/ in the system's temporary folder)

Steps before each picture, in the order given. TEXT is a name, label or text on the page, or css=SELECTOR.
  --click TEXT  --right-click TEXT  --hover TEXT  --wait TEXT  --type TEXT  --press Control+K  --pause MS

  --user ID                   signed in as linh (default), marcus, …; "none" is signed out
  --workspace ID              instead of senna
`

const STEPS = ['click', 'right-click', 'hover', 'wait', 'type', 'press', 'pause'] as const
export interface Step {
  kind: (typeof STEPS)[number]
  value: string
}

/**
 * File names of pictures are joined from the values in the order the object was built with, as in
 * `light.en.wide`, so another key order would rename them.
 */
export interface Variant {
  scheme: 'light' | 'dark'
  language: 'en' | 'vi'
  size: 'wide' | 'narrow' | `${number}x${number}`
}

export interface LookOptions {
  pages: string[]
  variants: Variant[]
  steps: Step[]
  part: string | undefined
  out: string | undefined
  user: string
  workspace: string
}

const flag = { type: 'boolean' } as const
const text = { type: 'string' } as const
const flags = { light: flag, dark: flag, wide: flag, narrow: flag, en: flag, vi: flag, help: flag }
const texts = { size: text, part: text, out: text, user: text, workspace: text }

/** Nothing when the help is wanted. */
export function readOptions(args: string[]): LookOptions | undefined {
  // Without `multiple`, a second `--click` would replace the first.
  const steps = Object.fromEntries(STEPS.map((kind) => [kind, { type: 'string', multiple: true } as const]))
  const { values, positionals, tokens } = parseArgs({
    args,
    options: { ...flags, ...texts, ...steps },
    allowPositionals: true,
    tokens: true,
  })
  // An empty string still counts as a page, the home page, so only a missing argument leads to the
  // help.
  if (values.help || positionals.length === 0) return undefined
  return {
    pages: positionals,
    variants: chooseVariants(values as Partial<Record<string, boolean>> & { size?: string }),
    steps: tokens.flatMap((token) => {
      // The parsed values are grouped by option name, which loses the order between different
      // kinds. The tokens keep it: `--click Save --press Enter --click Close` stays three steps in
      // that order. Tokens of pages and other options add nothing.
      const kind = token.kind === 'option' && STEPS.find((name) => name === (token.name as string))
      return kind ? [{ kind, value: token.value! }] : []
    }),
    part: values.part,
    out: values.out,
    user: values.user ?? 'linh',
    workspace: values.workspace ?? 'senna',
  }
}

function chooseVariants(values: Partial<Record<string, boolean>> & { size?: string }): Variant[] {
  const chosen = <Name extends string>(...names: Name[]) => names.filter((name) => values[name])
  const schemes = chosen('light', 'dark')
  const languages = chosen('en', 'vi')
  const sizes: Variant['size'][] = chosen('wide', 'narrow')
  // An exact size joins the named ones: `--narrow --size 900x700` gives two sizes.
  if (values.size) {
    if (!/^\d+x\d+$/.test(values.size)) throw new Error(`--size wants something like 900x700, not “${values.size}”`)
    sizes.push(values.size as Variant['size'])
  }
  if (schemes.length + languages.length + sizes.length === 0) {
    return [
      { scheme: 'light', language: 'en', size: 'wide' },
      { scheme: 'dark', language: 'en', size: 'wide' },
      { scheme: 'light', language: 'en', size: 'narrow' },
    ]
  }
  // A group with no choice falls back to one usual value, so `--dark` alone gives a single
  // variant: dark, English, wide.
  const or = <Value>(values: Value[], usual: Value) => (values.length > 0 ? values : [usual])
  // Schemes vary fastest, because a change of scheme alone needs no new load. `--light --dark
  // --wide --narrow` gives light and dark wide, then light and dark narrow: four pictures from two
  // loads.
  return or(languages, 'en').flatMap((language) =>
    or(sizes, 'wide').flatMap((size) => or(schemes, 'light').map((scheme) => ({ scheme, language, size }))),
  )
}
