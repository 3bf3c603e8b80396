/*
 * Offers a button for each subject, which opens a menu of questions. The texts are kept as message
 * descriptors and translated during rendering; the translation that a menu item shows is also what
 * it hands to `onSend`.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { WaveformIcon } from '@phosphor-icons/react/Waveform'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { spacing } from '~/ui/tokens.stylex'

interface PromptGroup {
  /**
   * Identifies the group for React alone. It is never shown, so it needs no translation.
   */
  key: string
  /**
   * A descriptor, not a text: `i18n._` turns it into the language that is active when the button
   * is drawn.
   */
  label: MessageDescriptor
  Icon: IconGlyph
  prompts: MessageDescriptor[]
}

/**
 * The list is built once, when the module loads. `msg` only describes a text, whereas one
 * translated at this point would keep the language of that moment.
 */
const SUGGESTED_PROMPTS: readonly PromptGroup[] = [
  {
    key: 'meetings',
    label: msg`Meetings`,
    Icon: WaveformIcon,
    prompts: [
      msg`Summarize my latest meeting`,
      msg`List action items from this week's meetings`,
      msg`What did we decide about …`,
      msg`Find where we discussed …`,
    ],
  },
  {
    key: 'tasks',
    label: msg`Tasks`,
    Icon: CheckSquareIcon,
    prompts: [
      msg`What tasks are due this week?`,
      msg`What is overdue right now?`,
      msg`Break down open tasks by assignee`,
      msg`Create a task to …`,
    ],
  },
  {
    key: 'projects',
    label: msg`Projects`,
    Icon: KanbanIcon,
    prompts: [
      msg`Draft a project status update`,
      msg`Which projects have no recent update?`,
      msg`Summarize progress on …`,
      msg`How many tasks did my team finish on time?`,
    ],
  },
]

export interface SuggestedPromptsProps {
  /**
   * Applies to the buttons that open the menus; the items in them have no check of their own.
   */
  disabled: boolean
  onSend: (text: string) => void
}

/** What a member may ask who doesn't know where to begin. */
export function SuggestedPrompts({ disabled, onSend }: SuggestedPromptsProps) {
  const { i18n } = useLingui()
  // The id of a prompt is its key in the menu. Lingui derives it from the text, so the same text
  // mustn't stand twice in one group.
  return (
    <div {...stylex.props(styles.grid)}>
      {SUGGESTED_PROMPTS.map(({ key, label, Icon, prompts }) => (
        <DropdownMenu key={key}>
          <DropdownMenuTrigger disabled={disabled} render={<Button variant="outline" Icon={Icon} fullWidth />}>
            {i18n._(label)}
          </DropdownMenuTrigger>
          <DropdownMenuContent align="center">
            {prompts.map((prompt) => (
              <DropdownMenuItem key={prompt.id} onClick={() => onSend(i18n._(prompt))}>
                {i18n._(prompt)}
              </DropdownMenuItem>
            ))}
          </DropdownMenuContent>
        </DropdownMenu>
      ))}
    </div>
  )
}

/**
 * As many columns as fit with at least 120 pixels each, sharing the rest equally. Three of them
 * need 360 pixels and two gaps; with less, the last button moves to the next row.
 */
const styles = stylex.create({
  grid: {
    display: 'grid',
    gridTemplateColumns: 'repeat(auto-fit, minmax(120px, 1fr))',
    gap: spacing.md,
    width: '100%',
  },
})
