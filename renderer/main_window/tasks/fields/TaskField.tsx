import type { ComponentType, ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Task } from '~/api/index.ts'
import { OnDemand } from '~/ui/popover/OnDemand.tsx'
import { triggerProps } from '~/ui/select/triggerLook.ts'
import type { FieldSelectLook } from './StatusSelect.tsx'

export interface TaskEditorProps extends FieldSelectLook {
  task: Task
}

interface TaskFieldProps extends TaskEditorProps {
  label: string
  /** The letter that opens it in a row. */
  letter: string
  icon: ReactNode
  /** Beside the icon. */
  text?: ReactNode
  Editor: ComponentType<TaskEditorProps>
}

/** The editor of one field. A compact one is a mere button until it is pressed: lists show five for each task. */
export function TaskField({ label, letter, icon, text, Editor, ...props }: TaskFieldProps) {
  const { task, compact, size = 'md' } = props
  if (!compact) return <Editor {...props} />
  const hasText = text !== undefined && text !== null
  return (
    <span data-key={letter} {...stylex.props(styles.field)}>
      <OnDemand
        popup="listbox"
        button={
          <button
            type="button"
            disabled={!task.capabilities.can_update}
            aria-label={label}
            data-hint={label}
            {...triggerProps({ size, appearance: 'ghost', icon: !hasText })}
          >
            <span {...stylex.props(styles.icon)}>{icon}</span>
            {hasText && <span {...stylex.props(styles.text)}>{text}</span>}
          </button>
        }
      >
        <Editor {...props} defaultOpen />
      </OnDemand>
    </span>
  )
}

const styles = stylex.create({
  field: { display: 'inline-flex' },
  icon: { display: 'inline-flex', alignItems: 'center', flexShrink: 0 },
  text: { fontVariantNumeric: 'tabular-nums' },
})
