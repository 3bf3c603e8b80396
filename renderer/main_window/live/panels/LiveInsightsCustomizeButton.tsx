/*
 * Opens the form for the live insights in a popover, and a dialog that resets them. The unsaved
 * changes are kept here, by recording, and not in the form, because the form is unmounted whenever
 * the popover is hidden. Edits come up from the form and are merged into them, and closing, saving
 * or a successful reset forgets them. The popover and the dialog are never open together: asking
 * for the reset hides the one and shows the other.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { SlidersHorizontalIcon } from '@phosphor-icons/react/SlidersHorizontal'
import * as stylex from '@stylexjs/stylex'
import type { LiveAssistCustomization, Recording } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '~/ui/popover/Popover.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useKeptState } from '../../core/useKeptState.ts'
import { useLiveAssistCustomizationQuery, useReplaceLiveAssistCustomization } from '../liveHooks.ts'
import {
  LiveInsightsCustomizationForm,
  type LiveInsightsCustomizationFormProps,
} from './LiveInsightsCustomizationForm.tsx'

/**
 * One object outside the component, so that the initial state has the same identity in every
 * render.
 */
const UNCHANGED: Partial<LiveAssistCustomization> = {}

/** Lets the meeting's editors say what the assistant should listen for. */
export function LiveInsightsCustomizeButton({ recording }: { recording: Recording }) {
  const { t } = useLingui()
  // Stays true while the reset dialog is shown, since the popover is open only if this is set and
  // resetOpen isn't. When the dialog closes, the popover is therefore back without anybody opening
  // it. It also guards onChange: a report from the editor that comes after the closing would
  // otherwise bring back changes just forgotten.
  const [open, setOpen] = useState(false)
  const [resetOpen, setResetOpen] = useState(false)
  /** The popover goes while the reset is asked about, and comes back with them. */
  const { state: changes, change, forget } = useKeptState('live-insights', recording.id, UNCHANGED, true)

  // The popover's own closing and the form's onClose both come through here, so cancelling, saving
  // and leaving all drop the changes. Asking for the reset sets only resetOpen and keeps them.
  function changeOpen(next: boolean) {
    setOpen(next)
    if (!next) forget()
  }

  return (
    <div>
      {/* Tab would lead out of it, and what was written go with it. */}
      <Popover modal="trap-focus" open={open && !resetOpen} onOpenChange={changeOpen}>
        <PopoverTrigger render={<Button variant="outline" size="sm" Icon={SlidersHorizontalIcon} />}>
          {t`Customize`}
        </PopoverTrigger>
        <PopoverContent align="start" aria-label={t`Customize live insights`} style={styles.popup}>
          <ScrollArea>
            <LiveInsightsCustomizationPanel
              recording={recording}
              changes={changes}
              // The editor tells of a change after a pause.
              onChange={(next) => open && change((latest) => ({ ...latest, ...next }))}
              onRequestReset={() => setResetOpen(true)}
              onClose={() => changeOpen(false)}
            />
          </ScrollArea>
        </PopoverContent>
      </Popover>
      <LiveInsightsResetDialog recording={recording} open={resetOpen} onOpenChange={setResetOpen} onReset={forget} />
    </div>
  )
}

/**
 * Gets everything the form needs but the stored values, which it loads. The form is mounted only
 * once they are there, because its editor takes the stored text as a default when it begins.
 */
function LiveInsightsCustomizationPanel(props: Omit<LiveInsightsCustomizationFormProps, 'customization'>) {
  const { t } = useLingui()
  // Data is looked at before the error, so a later fetch that fails doesn't take a form away in
  // which somebody is writing.
  const { data, error } = useLiveAssistCustomizationQuery(props.recording)
  return (
    <div {...stylex.props(styles.panel)}>
      <div>
        <Text as="h3" variant="heading3">
          {t`Customize live insights`}
        </Text>
        <Text as="p" variant="body2" color="textSecondary">
          {t`Choose what AI focuses on and how often insights appear during this meeting.`}
        </Text>
      </div>
      {data ? (
        <LiveInsightsCustomizationForm {...props} customization={data.customization} />
      ) : error ? (
        <LoadErrorState title={t`Couldn't load customization`} error={error} />
      ) : (
        <LoadingState label={t`Loading customization`} />
      )}
    </div>
  )
}

interface LiveInsightsResetDialogProps {
  recording: Recording
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Called once the reset is stored. The owner has to forget the unsaved changes then, or they
   * would still lie over the restored defaults when the popover comes back.
   */
  onReset: () => void
}

/**
 * The request replaces the whole customization, so all three fields go as null, the value that the
 * form's selects show as the default. The rest props are open and onOpenChange, which go to the
 * dialog as they are.
 */
function LiveInsightsResetDialog({ recording, onReset, ...dialog }: LiveInsightsResetDialogProps) {
  const { t } = useLingui()
  const { mutateAsync } = useReplaceLiveAssistCustomization()
  const { id: recording_id, workspace_id } = recording
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Reset live insights?`}
      description={t`This restores the default instructions, insight interval, and resource access.`}
      confirmLabel={t`Reset`}
      failureTitle={t`Couldn't reset customization`}
      onSuccess={onReset}
      send={() =>
        mutateAsync({
          path: { workspace_id, recording_id },
          body: { custom_instruction: null, insight_interval_seconds: null, use_entity_context: null },
        })
      }
    />
  )
}

const styles = stylex.create({
  popup: {
    display: 'flex',
    flexDirection: 'column',
    padding: 0,
    overflow: 'hidden',
    width: 560,
    maxWidth: 'min(640px, var(--available-width))',
    maxHeight: 'min(560px, var(--available-height))',
  },
  panel: { display: 'flex', flexDirection: 'column', gap: spacing.lg, padding: spacing.lg },
})
