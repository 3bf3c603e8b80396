/*
 * Shows the buttons that format text in the editor that `EditorRunnerContext` provides. Each
 * button hands its action a runner, through which the action names a command and its payload. The
 * inline formats are there in both variants, and the full one adds the block formats behind a
 * separator.
 */
import { use } from 'react'
import { Toolbar } from '@base-ui/react/toolbar'
import { useLingui } from '@lingui/react/macro'
import { commandsCtx, editorViewCtx } from '@milkdown/core'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '../../button/IconButton.tsx'
import { useReadOnly } from '../../field/sending.ts'
import { colors, spacing } from '../../tokens.stylex'
import { EditorRunnerContext } from '../EditorRunnerContext.ts'
import {
  BLOCK_FORMAT_ITEMS,
  HIGHLIGHT_FORMAT_ITEM,
  INLINE_FORMAT_ITEMS,
  type FormatAction,
  type Runner,
} from './formatActions.ts'

type FormattingToolbarProps = {
  variant: 'full' | 'inline'
  /** Offers the highlight, which only the block editor has. */
  highlight?: boolean
}

/**
 * While the form is read-only the whole toolbar is disabled, so the buttons need no check of their
 * own.
 */
export function FormattingToolbar({ variant, highlight = false }: FormattingToolbarProps) {
  const { t } = useLingui()
  const editor = use(EditorRunnerContext)
  // The context holds no editor until one is ready, and a click then does nothing.
  const runner: Runner = (key, payload) =>
    editor?.action((ctx) => {
      // The command comes first and the focus second, so typing goes on in the text even after a
      // button was pressed by keyboard, where no mouse event keeps the focus.
      ctx.get(commandsCtx).call(key, payload)
      ctx.get(editorViewCtx).focus()
    })
  // The shared list must not be changed, so the highlight is added to a copy.
  const inline = highlight ? [...INLINE_FORMAT_ITEMS, HIGHLIGHT_FORMAT_ITEM] : INLINE_FORMAT_ITEMS
  return (
    <Toolbar.Root aria-label={t`Formatting`} disabled={useReadOnly()} {...stylex.props(styles.toolbar)}>
      {inline.map((action) => (
        <ToolbarButton key={action.id} action={action} runner={runner} />
      ))}
      {variant === 'full' && (
        <>
          <span aria-hidden {...stylex.props(styles.separator)} />
          {BLOCK_FORMAT_ITEMS.map((action) => (
            <ToolbarButton key={action.id} action={action} runner={runner} />
          ))}
        </>
      )}
    </Toolbar.Root>
  )
}

function ToolbarButton({ action: { label, Icon, run }, runner }: { action: FormatAction; runner: Runner }) {
  // Labels are messages rather than finished text, and are translated here while rendering.
  const { i18n } = useLingui()
  return (
    <Toolbar.Button
      // The text keeps its focus and its selection.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => run(runner)}
      render={<IconButton Icon={Icon} label={i18n._(label)} />}
    />
  )
}

const styles = stylex.create({
  toolbar: { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: spacing.half, minWidth: 0 },
  separator: { width: 1, height: 16, marginInline: spacing.xs, backgroundColor: colors.border },
})
