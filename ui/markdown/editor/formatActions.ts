/*
 * Describes the formatting buttons as data: an id, a label, an icon and a function that runs a
 * command. An action doesn't know the editor; it hands a command key, and for blocks an id, to the
 * runner it is given. Block formats share one command that looks up the id in a table, while
 * inline formats each have a command of their own.
 */
import { msg } from '@lingui/core/macro'
import type { MessageDescriptor } from '@lingui/core'
import type { CmdKey } from '@milkdown/core'
import { toggleEmphasisCommand, toggleStrongCommand } from '@milkdown/preset-commonmark'
import { toggleStrikethroughCommand } from '@milkdown/preset-gfm'
import { $command } from '@milkdown/utils'
import { CodeIcon } from '@phosphor-icons/react/Code'
import { CodeBlockIcon } from '@phosphor-icons/react/CodeBlock'
import { HighlighterIcon } from '@phosphor-icons/react/Highlighter'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { ListBulletsIcon } from '@phosphor-icons/react/ListBullets'
import { ListNumbersIcon } from '@phosphor-icons/react/ListNumbers'
import { MinusIcon } from '@phosphor-icons/react/Minus'
import { QuotesIcon } from '@phosphor-icons/react/Quotes'
import { TextBIcon } from '@phosphor-icons/react/TextB'
import { TextHOneIcon } from '@phosphor-icons/react/TextHOne'
import { TextHTwoIcon } from '@phosphor-icons/react/TextHTwo'
import { TextItalicIcon } from '@phosphor-icons/react/TextItalic'
import { TextStrikethroughIcon } from '@phosphor-icons/react/TextStrikethrough'
import type { IconGlyph } from '../../icon.ts'
import { toggleHighlightCommand } from '../blocks/blockNodes.ts'
import { askForLinkCommand } from './linkCommands.ts'
import { insertRule } from './rules.ts'
import { setList, setTextblock, wrapBlocks } from './turnInto.ts'
import { toggleCodeCommand } from './typedMarks.ts'

/** Runs a command on the current editor, and nothing while there is none. */
export type Runner = <Payload>(key: CmdKey<Payload>, payload?: Payload) => void

/**
 * The label is a message descriptor and not yet a translated text, so these constants can be built
 * before a language is chosen.
 */
export type FormatAction = { id: string; label: MessageDescriptor; Icon: IconGlyph; run: (runner: Runner) => void }

/**
 * The commands are made when the module is loaded, before any editor has a schema, which is why
 * node types are given by name. A new block format needs an entry here and an item in
 * BLOCK_FORMAT_ITEMS.
 */
const blocks = {
  h1: setTextblock('heading', { level: 1 }),
  h2: setTextblock('heading', { level: 2 }),
  quote: wrapBlocks('blockquote'),
  bullet: setList('bullet'),
  ordered: setList('ordered'),
  codeblock: setTextblock('code_block'),
  hr: insertRule,
}

/**
 * Picks a command rather than running one: the payload "h2" yields the command that sets a level 2
 * heading. The id is optional only in the type; block() passes one each time, and the assertion
 * relies on that.
 */
export const formatBlockCommand = $command('FormatBlock', () => (id?: keyof typeof blocks) => blocks[id!])

/**
 * Reads the key when the action runs, not when the list is built, because Milkdown sets it only
 * once the plugin has been started in an editor. The inline items wrap their keys in functions for
 * the same reason.
 */
const block = (id: keyof typeof blocks) => (runner: Runner) => runner(formatBlockCommand.key, id)

export const INLINE_FORMAT_ITEMS: FormatAction[] = [
  { id: 'bold', label: msg`Bold`, Icon: TextBIcon, run: (runner) => runner(toggleStrongCommand.key) },
  { id: 'italic', label: msg`Italic`, Icon: TextItalicIcon, run: (runner) => runner(toggleEmphasisCommand.key) },
  {
    id: 'strike',
    label: msg`Strikethrough`,
    Icon: TextStrikethroughIcon,
    run: (runner) => runner(toggleStrikethroughCommand.key),
  },
  { id: 'code', label: msg`Inline code`, Icon: CodeIcon, run: (runner) => runner(toggleCodeCommand.key) },
  { id: 'link', label: msg`Link`, Icon: LinkIcon, run: (runner) => runner(askForLinkCommand.key) },
]

/**
 * Stands apart from the inline list, so whoever shows those formats has to add this one
 * explicitly.
 */
export const HIGHLIGHT_FORMAT_ITEM: FormatAction = {
  id: 'highlight',
  label: msg`Highlight`,
  Icon: HighlighterIcon,
  run: (runner) => runner(toggleHighlightCommand.key),
}

/**
 * block() accepts only keys of the table above, but the id beside it is a plain string. The
 * compiler won't notice if the two differ.
 */
export const BLOCK_FORMAT_ITEMS: FormatAction[] = [
  { id: 'h1', label: msg`Heading 1`, Icon: TextHOneIcon, run: block('h1') },
  { id: 'h2', label: msg`Heading 2`, Icon: TextHTwoIcon, run: block('h2') },
  { id: 'quote', label: msg`Quote`, Icon: QuotesIcon, run: block('quote') },
  { id: 'bullet', label: msg`Bullet list`, Icon: ListBulletsIcon, run: block('bullet') },
  { id: 'ordered', label: msg`Numbered list`, Icon: ListNumbersIcon, run: block('ordered') },
  { id: 'codeblock', label: msg`Code block`, Icon: CodeBlockIcon, run: block('codeblock') },
  { id: 'hr', label: msg`Divider`, Icon: MinusIcon, run: block('hr') },
]
