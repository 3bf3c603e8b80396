import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { ChatAction, ChatInput } from '~/api/index.ts'
import { withHardBreaks } from './hardBreaks.ts'

export interface SlashCommand {
  name: string
  action: ChatAction
  description: MessageDescriptor
}

export const SLASH_COMMANDS: readonly SlashCommand[] = [
  {
    name: 'autofill',
    action: { type: 'autofill' },
    description: msg`Fill in missing details using available context and sources.`,
  },
]

interface CommandOccurrence {
  command: SlashCommand
  start: number
  end: number
}

/** The commands that a text begins or ends with; between other words they are just words. */
export function findSlashCommands(text: string, allowed?: readonly ChatAction[]): CommandOccurrence[] {
  const [first, ...others] = [...text.matchAll(/\S+/g)]
  return [first, others.at(-1)].flatMap((word) => {
    const command = SLASH_COMMANDS.find(
      ({ name, action }) =>
        word?.[0] === `/${name}` && (allowed === undefined || allowed.some(({ type }) => type === action.type)),
    )
    return word && command ? [{ command, start: word.index, end: word.index + word[0].length }] : []
  })
}

/** Where the commands of a text stand in what is shown of it, which may have lost its marks. */
export function slashCommandRanges(
  source: string,
  shown: string,
  allowed: readonly ChatAction[],
): { start: number; end: number }[] {
  const sourceStart = source.length - source.trimStart().length
  const shownStart = shown.length - shown.trimStart().length
  return findSlashCommands(source, allowed).map(({ start, end }) => {
    const length = end - start
    const from = start === sourceStart ? shownStart : shown.trimEnd().length - length
    return { start: from, end: from + length }
  })
}

/** Typed text as it is sent. The commands stay in it. */
export function parseChatInput(text: string): ChatInput {
  const actions = new Set(findSlashCommands(text).map(({ command }) => command.action))
  return { text: withHardBreaks(text).trim(), actions: [...actions] }
}

/** A question about something that the user has read, which the assistant gets with it. */
export function quoteForChat({ title, content }: { title: string; content: string }, text: string): string {
  const quote = `${title}\n\n${content}`.split('\n').map((line) => (line === '' ? '>' : `> ${line}`))
  return `${quote.join('\n')}\n\n${text}`
}
