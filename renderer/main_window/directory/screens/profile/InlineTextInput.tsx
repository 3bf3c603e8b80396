import { useEffect, useEffectEvent, useRef, useState, type ReactNode, type RefObject } from 'react'
import type { MessageDescriptor } from '@lingui/core'
import { useLingui } from '@lingui/react/macro'
import { CheckIcon } from '@phosphor-icons/react/Check'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { TextInput, type TextInputProps } from '~/ui/field/TextInput.tsx'
import { useSavedText, type SavedTextOptions } from '~/ui/field/useSavedText.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'

export interface InlineTextProps {
  value: string
  /** Gets the trimmed text when it has changed. */
  onCommit: (text: string) => unknown
  ariaLabel: string
  placeholder?: string
  readOnly?: boolean
  maxLength?: number
  autoFocus?: boolean
  /** Editing has ended. With it there is a button that saves. */
  onDone?: () => void
}

export interface InlineTextInputProps extends InlineTextProps, Pick<TextInputProps, 'type' | 'Icon'> {
  /** Gives what is wrong with a text, which then stays in the field. */
  validate?: (text: string) => MessageDescriptor | null
  /** What was typed the last time and couldn't be saved. */
  unsaved?: string
}

/** One line that saves by itself when it is left. */
export function InlineTextInput(props: InlineTextInputProps) {
  const { value, onCommit, ariaLabel, validate, unsaved, onDone, ...input } = props
  const { t } = useLingui()
  const toasts = useToastManager()
  const element = useRef<HTMLInputElement>(null)
  const [invalid, setInvalid] = useState(false)
  const problemOf = (text: string) => validate?.(text) ?? null
  const { text, setText, commit, fieldProps } = useSavedText({
    value,
    onSave: onCommit,
    validate: (typed) => problemOf(typed) === null,
    dropOnLeave: true,
  })

  const resume = useEffectEvent(() => void (unsaved !== undefined && setText(unsaved)))
  useEffect(() => resume(), [])

  const leave = () => {
    // A window that loses the focus takes it from its fields too, and gives it back.
    if (!document.hasFocus()) return
    if (commit()) return onDone?.()
    const typed = text.trim()
    const problem = problemOf(typed)
    setText(typed)
    setInvalid(true)
    if (problem) toasts.add({ title: t(problem), type: 'danger' })
  }
  return (
    <SaveRow field={element} onDone={onDone}>
      <TextInput
        {...input}
        ref={element}
        variant="ghost"
        size="sm"
        aria-label={ariaLabel}
        invalid={invalid}
        {...fieldProps}
        onValueChange={(typed) => {
          setInvalid(false)
          setText(typed)
        }}
        onKeyDown={(event) => {
          if (event.key === 'Escape') setInvalid(false)
          fieldProps.onKeyDown(event)
        }}
        onBlur={leave}
      />
    </SaveRow>
  )
}

export interface InlineTextAreaProps extends InlineTextProps, Pick<SavedTextOptions, 'readStored' | 'openDraft'> {}

/** The same for a longer text, where Enter begins a new line. A refused one stays in the field: it took some writing. */
export function InlineTextArea(props: InlineTextAreaProps) {
  const { value, onCommit, readStored, openDraft, ariaLabel, onDone, ...input } = props
  const element = useRef<HTMLTextAreaElement>(null)
  const [hasLeft, setLeft] = useState(false)
  const { fieldProps, isTyping } = useSavedText({
    value,
    onSave: onCommit,
    readStored,
    openDraft,
    multiline: true,
    onDone: () => setLeft(true),
  })
  const finish = useEffectEvent(() => onDone?.())
  useEffect(() => {
    if (hasLeft && !isTyping) finish()
  }, [hasLeft, isTyping])
  return (
    <SaveRow field={element} onDone={onDone} align="start">
      <Textarea
        {...input}
        {...fieldProps}
        ref={element}
        variant="ghost"
        rows={2}
        autoResize
        aria-label={ariaLabel}
        onFocus={() => setLeft(false)}
      />
    </SaveRow>
  )
}

interface SaveRowProps {
  field: RefObject<HTMLElement | null>
  onDone: (() => void) | undefined
  align?: 'start' | 'center'
  children: ReactNode
}

function SaveRow({ field, onDone, align = 'center', children }: SaveRowProps) {
  const { t } = useLingui()
  if (!onDone) return children
  return (
    <Row align={align} gap="xs" style={styles.row}>
      {children}
      <IconButton
        Icon={CheckIcon}
        label={t`Save`}
        // The field keeps the focus until the button is released: leaving it is what saves.
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => field.current?.blur()}
      />
    </Row>
  )
}

// The text stays where it stood while it was only shown, and the field's frame goes around it.
const styles = stylex.create({ row: { marginInlineStart: `calc(-1px - ${spacing.md})` } })
