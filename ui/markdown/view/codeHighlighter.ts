/*
 * Splits code into coloured pieces with Shiki, which is loaded when it is first needed. A call
 * settles the language and the limits first, then waits for the one shared highlighter, adds the
 * grammar and themes, and only then tokenizes. Every colour holds a light and a dark value, so a
 * change of scheme needs no second run.
 */
import type { ThemeRegistration } from 'shiki/types'

/** Colours of code in light and in dark. */
export type CodeTheme = { light: ThemeRegistration; dark: ThemeRegistration }

export type CodeToken = { content: string; color?: string; italic: boolean }

/**
 * Each grammar is a dynamic import, so it is fetched when code in that language is first coloured.
 */
const languages = {
  bash: () => import('shiki/langs/bash.mjs'),
  c: () => import('shiki/langs/c.mjs'),
  cpp: () => import('shiki/langs/cpp.mjs'),
  csharp: () => import('shiki/langs/csharp.mjs'),
  css: () => import('shiki/langs/css.mjs'),
  diff: () => import('shiki/langs/diff.mjs'),
  docker: () => import('shiki/langs/docker.mjs'),
  go: () => import('shiki/langs/go.mjs'),
  graphql: () => import('shiki/langs/graphql.mjs'),
  html: () => import('shiki/langs/html.mjs'),
  java: () => import('shiki/langs/java.mjs'),
  javascript: () => import('shiki/langs/javascript.mjs'),
  json: () => import('shiki/langs/json.mjs'),
  jsx: () => import('shiki/langs/jsx.mjs'),
  kotlin: () => import('shiki/langs/kotlin.mjs'),
  markdown: () => import('shiki/langs/markdown.mjs'),
  php: () => import('shiki/langs/php.mjs'),
  python: () => import('shiki/langs/python.mjs'),
  ruby: () => import('shiki/langs/ruby.mjs'),
  rust: () => import('shiki/langs/rust.mjs'),
  scss: () => import('shiki/langs/scss.mjs'),
  sql: () => import('shiki/langs/sql.mjs'),
  swift: () => import('shiki/langs/swift.mjs'),
  toml: () => import('shiki/langs/toml.mjs'),
  tsx: () => import('shiki/langs/tsx.mjs'),
  typescript: () => import('shiki/langs/typescript.mjs'),
  xml: () => import('shiki/langs/xml.mjs'),
  yaml: () => import('shiki/langs/yaml.mjs'),
}
type Language = keyof typeof languages

/**
 * Keys have to be in lower case, because names are lowered before they are looked up.
 */
const aliases: Record<string, Language> = {
  'c#': 'csharp',
  'c++': 'cpp',
  cs: 'csharp',
  dockerfile: 'docker',
  golang: 'go',
  js: 'javascript',
  kt: 'kotlin',
  md: 'markdown',
  py: 'python',
  rb: 'ruby',
  rs: 'rust',
  sh: 'bash',
  shell: 'bash',
  ts: 'typescript',
  yml: 'yaml',
  zsh: 'bash',
}

/**
 * `YML` becomes `yml`, which is no grammar but an alias, and gives `yaml`. Looking at own keys
 * only keeps a name such as `constructor` from matching something inherited.
 */
function findLanguage(name: string): Language | null {
  const key = name.toLowerCase()
  if (Object.hasOwn(languages, key)) return key as Language
  return Object.hasOwn(aliases, key) ? aliases[key]! : null
}

async function createHighlighter() {
  const [{ createHighlighterCore }, { createJavaScriptRegexEngine }, light, dark] = await Promise.all([
    import('shiki/core'),
    import('shiki/engine/javascript'),
    import('shiki/themes/github-light-default.mjs'),
    import('shiki/themes/github-dark-default.mjs'),
  ])
  // Starts without languages, as they are added on demand. With `forgiving`, a pattern the
  // JavaScript engine can't convert is skipped instead of throwing.
  const highlighter = await createHighlighterCore({
    engine: createJavaScriptRegexEngine({ forgiving: true }),
    langs: [],
  })
  return { highlighter, theme: { light: light.default, dark: dark.default } }
}

/** What is longer can take minutes, and stays without colours. */
const MAX_LINE_LENGTH = 2000
const MAX_LENGTH = 10_000
/** For each of these signs in a row markdown's rules go through all of them, again and again. */
const MANY_FENCES = /([`~])\1{99}/

/**
 * Holds the promise rather than its result, so calls made while Shiki is still loading share one
 * highlighter.
 */
let created: ReturnType<typeof createHighlighter> | undefined

/** The coloured pieces of each line; null for a language that isn't known, and for long code. */
export async function highlightCode(code: string, name: string, theme?: CodeTheme): Promise<CodeToken[][] | null> {
  const language = findLanguage(name)
  // Comes before the first await on Shiki, so code that gets no colours loads nothing. Code of
  // exactly 10,000 characters still passes.
  if (!language || code.length > MAX_LENGTH || MANY_FENCES.test(code)) return null
  const { highlighter, theme: own } = await (created ??= createHighlighter())
  const themes = theme ?? own
  // Tokenizing below is synchronous and throws for a grammar or theme that isn't loaded yet.
  await Promise.all([highlighter.loadLanguage(languages[language]()), highlighter.loadTheme(themes.light, themes.dark)])
  const lines = highlighter.codeToTokensWithThemes(code, {
    lang: language,
    themes,
    tokenizeMaxLineLength: MAX_LINE_LENGTH,
  })
  // The font style is a set of bits with italic as the lowest, so 3, bold and italic, still counts
  // as italic. It is read from the light theme for both schemes.
  return lines.map((line) =>
    line.map(({ content, variants }) => ({
      content,
      color: `light-dark(${variants.light?.color ?? 'inherit'}, ${variants.dark?.color ?? 'inherit'})`,
      italic: ((variants.light?.fontStyle ?? 0) & 1) === 1,
    })),
  )
}
