/*
 * Shows one detail of an entity as text, a link or a placeholder, and swaps it for an editor when
 * the user wants to change it. `InlineDetailField` holds the state that must outlive the editor:
 * whether it is open, whether a key ended it, and a text that could not be saved. `Shown` draws
 * the reading side and asks for editing through `onEdit`; the editor reports back through
 * `onDone`. Single-line and multi-line editors share most props, but only the first gets its
 * unsaved text from here.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CheckIcon } from '@phosphor-icons/react/Check'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { useCopy } from '~/ui/clipboard/useCopy.ts'
import type { IconGlyph } from '~/ui/icon.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'
import { AppLink } from '../../../core/navigation/AppLink.tsx'
import { DetailField } from './DetailField.tsx'
import {
  InlineTextArea,
  InlineTextInput,
  type InlineTextAreaProps,
  type InlineTextInputProps,
} from './InlineTextInput.tsx'

export interface InlineDetailFieldProps
  extends
    Pick<InlineTextInputProps, 'value' | 'onCommit' | 'readOnly' | 'type' | 'maxLength' | 'validate' | 'placeholder'>,
    Pick<InlineTextAreaProps, 'readStored' | 'openDraft'> {
  label: string
  /** Makes the shown value a link. */
  href?: string
  /** The link opens in a window of its own. */
  external?: boolean
  Icon?: IconGlyph
  /** Only such a one uses `readStored` and `openDraft`. */
  multiline?: boolean
  copyable?: boolean
  /** Stands there while there is no value, in place of the label. */
  unsetLabel?: string
}

/** A detail that is read most of the time, and edited in its place. */
export function InlineDetailField(props: InlineDetailFieldProps) {
  const { label, value, onCommit, multiline = false, maxLength, placeholder, type, validate, Icon } = props
  const [editing, setEditing] = useState(false)
  // Tells whether the last key pressed in the editor was one that ends it. After typing and Enter
  // it is true, and the edit button takes the focus when it appears. After typing and a click
  // elsewhere it is false, so the focus stays where the user clicked. It starts as false, so a
  // page that opens doesn't jump to a field.
  const [endedByKey, setEndedByKey] = useState(false)
  // The single-line text whose saving failed. It is kept here because the editor may be closed by
  // the time the failure arrives, and it is handed over when the field is opened again.
  const [unsaved, setUnsaved] = useState<string>()
  // Forgets the earlier failed text before it tries, and keeps the new one if that fails too. The
  // error is thrown on, so that the editor's own handling of a failure still happens.
  const commit = async (text: string) => {
    setUnsaved(undefined)
    try {
      await onCommit(text)
    } catch (error) {
      setUnsaved(text)
      throw error
    }
  }
  // `readOnly` wins over `editing`: if the right to edit is lost meanwhile, the editor gives way
  // to the plain value.
  if (!editing || props.readOnly) {
    return (
      <DetailField label={label}>
        <Shown {...props} focusEdit={endedByKey} onEdit={() => setEditing(true)} />
      </DetailField>
    )
  }
  // What both editors have in common. The multi-line one uses this `onCommit` as it is, while for
  // the single-line one the later `onCommit={commit}` replaces it.
  const editor = {
    value,
    onCommit,
    maxLength,
    placeholder,
    ariaLabel: label,
    autoFocus: true,
    onDone: () => setEditing(false),
  }
  // In several lines Enter and Tab don't count as ending the edit. The keys are caught in the
  // capture phase, so the flag is set before the editor itself handles the key and closes.
  const endingKeys = multiline ? ['Escape'] : ['Escape', 'Enter', 'Tab']
  return (
    <DetailField label={label}>
      <div role="presentation" onKeyDownCapture={({ key }) => setEndedByKey(endingKeys.includes(key))}>
        {multiline ? (
          <InlineTextArea {...editor} readStored={props.readStored} openDraft={props.openDraft} />
        ) : (
          <InlineTextInput {...editor} {...{ type, validate, Icon, unsaved }} onCommit={commit} />
        )}
      </div>
    </DetailField>
  )
}

/**
 * Takes the props of the whole field, but uses only those that matter for reading.
 */
interface ShownProps extends InlineDetailFieldProps {
  /** The keyboard goes on from where the field was. */
  focusEdit: boolean
  onEdit: () => void
}

function Shown({
  label,
  value,
  Icon,
  href,
  external = false,
  multiline = false,
  copyable = false,
  readOnly = false,
  unsetLabel = label,
  focusEdit,
  onEdit,
}: ShownProps) {
  const { t } = useLingui()
  return (
    <Row align={multiline ? 'start' : 'center'} gap="sm" style={styles.row}>
      {Icon && <Icon aria-hidden {...stylex.props(iconSizeStyles.sm, styles.icon)} />}
      <ShownValue {...{ value, href, external, multiline, unsetLabel }} onAdd={readOnly ? undefined : onEdit} />
      {copyable && value !== '' && <CopyValue label={label} value={value} />}
      {!readOnly && (
        <IconButton
          Icon={PencilSimpleIcon}
          label={t`Edit ${label}`}
          tooltip={t`Edit`}
          // eslint-disable-next-line jsx-a11y/no-autofocus
          autoFocus={focusEdit}
          onClick={onEdit}
        />
      )}
    </Row>
  )
}

/**
 * `Shown` has already filled in the defaults, so these are required here. `href` and `onAdd` must
 * be passed as well, but may be undefined: no link, and no adding for readers.
 */
type ShownValueProps = Required<Pick<InlineDetailFieldProps, 'value' | 'external' | 'multiline' | 'unsetLabel'>> & {
  href: string | undefined
  onAdd: (() => void) | undefined
}

/**
 * The cases are tried in order: no value, several lines, one line. A link is therefore made only
 * for a single-line value that isn't empty.
 */
function ShownValue({ value, href, external, multiline, unsetLabel, onAdd }: ShownValueProps) {
  // An empty string is what counts as "no value". The placeholder reacts to a click only if
  // `onAdd` is given, which is not so when the field is read-only.
  if (value === '') {
    return (
      <Text
        variant="body2"
        color="textPlaceholder"
        truncate
        onClick={onAdd}
        style={[styles.value, multiline && styles.firstLine, onAdd && styles.pressable]}
      >
        {unsetLabel}
      </Text>
    )
  }
  if (multiline) {
    return (
      <Text as="p" variant="body2" color="textSecondary" style={[styles.value, styles.firstLine, styles.lines]}>
        {value}
      </Text>
    )
  }
  // A long value is cut off on its line, and `title` still gives all of it.
  const text = (
    <Text variant="body2" truncate title={value}>
      {value}
    </Text>
  )
  if (!href) return <span {...stylex.props(styles.value, styles.line)}>{text}</span>
  return (
    <span {...stylex.props(styles.value, styles.line)}>
      <AppLink
        href={href}
        {...(external && { target: '_blank', rel: 'noopener noreferrer' })}
        {...stylex.props(styles.link)}
      >
        {text}
      </AppLink>
    </span>
  )
}

/**
 * Shown only beside a value that isn't empty. After copying, the icon and the tooltip change while
 * the accessible label stays "Copy" with the field's name.
 */
function CopyValue({ label, value }: { label: string; value: string }) {
  const { t } = useLingui()
  const { copy, copied } = useCopy()
  return (
    <IconButton
      Icon={copied ? CheckIcon : CopyIcon}
      label={t`Copy ${label}`}
      tooltip={copied ? t`Copied` : t`Copy`}
      onClick={() => void copy(value)}
    />
  )
}

const styles = stylex.create({
  row: { minHeight: sizes.controlSm, minWidth: 0 },
  icon: { flexShrink: 0, color: colors.textTertiary },
  value: { flexGrow: 1, minWidth: 0 },
  pressable: { cursor: 'pointer' },
  line: { display: 'flex', color: colors.textPrimary },
  // In the middle of the button beside it.
  firstLine: { paddingBlock: spacing.xs },
  lines: { margin: 0, whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' },
  link: {
    minWidth: 0,
    display: 'flex',
    color: colors.textLink,
    textDecorationLine: { default: 'none', ':hover': 'underline' },
    borderRadius: radii.xs,
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
