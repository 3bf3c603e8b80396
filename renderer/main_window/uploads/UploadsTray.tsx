/*
 * Draws the corner panel of upload jobs and, next to it, the dialog that reopens a refused one.
 * The job list comes from `useUploadJobs`; the tray itself keeps only whether it is folded and
 * which job is being retried. A row's retry request stores the job's id and opens
 * `UploadRetryDialog`, which looks the job up in the current list on every render. The dialog
 * stands outside the foldable part, so folding the tray doesn't close it.
 */
import { useId, useState } from 'react'
import { Plural, useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretUpIcon } from '@phosphor-icons/react/CaretUp'
import * as stylex from '@stylexjs/stylex'
import type { UploadJob } from '~/bridge/index.ts'
import { region } from '~/ui/app-layout/regions.ts'
import { Button } from '~/ui/button/Button.tsx'
import { floatingRoom } from '~/ui/floating/floating.stylex'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { toastGround } from '~/ui/toast/ToastProvider.tsx'
import { colors, layers, radii, shadows, sizes, spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { useUploadJobs } from '../core/desktop/contexts.ts'
import { getApiFieldErrors } from '../core/errors/fieldErrors.ts'
import { SessionContext, useSession } from '../core/session/session.ts'
import { useWorkspaces } from '../workspaces/workspaceQueries.ts'
import type { UploadDraft } from './uploadDraft.ts'
import { UploadJobRow } from './UploadJobRow.tsx'
import { UploadRecordingDialog } from './UploadRecordingDialog.tsx'

/**
 * Only a failure in the `request` stage counts as refused. A job that failed in the `upload` stage
 * neither unfolds the tray nor changes `refused`.
 */
const isRefused = ({ state }: UploadJob) => state.status === 'failed' && state.stage === 'request'

/** The running and the finished uploads, in the corner of every screen of a workspace. */
export function UploadsTray() {
  const { t } = useLingui()
  const jobs = useUploadJobs()
  const titleId = useId()
  const [expanded, setExpanded] = useState(true)
  // The id stays when the dialog closes, as closing only turns `retrying` off. The job is thus
  // still found, and the dialog is rendered with `open` false instead of dropping out at once.
  const [retriedId, setRetriedId] = useState<string | null>(null)
  const [retrying, setRetrying] = useState(false)

  // A refused recording needs the user, so it unfolds the tray.
  const refused = jobs
    .filter(isRefused)
    .map(({ id }) => id)
    .join()
  // The ids are joined to a string so that they compare by value: a new `jobs` array with the same
  // refusals changes nothing. From '' to 'a', or from 'a' to 'a,b', the tray unfolds; from 'a' to
  // '' it stays as the user left it.
  const [known, setKnown] = useState(refused)
  // State is set while rendering, so React renders again before anything folded is shown. `known`
  // has to be updated here, or the condition would stay true and the renders would never end.
  if (refused !== known) {
    setKnown(refused)
    if (refused) setExpanded(true)
  }

  const count = jobs.length
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!count) return null
  const retry = (id: string) => {
    setRetriedId(id)
    setRetrying(true)
  }
  const toggleLabel = expanded ? t`Collapse uploads` : t`Expand uploads`
  return (
    <>
      <section {...region} aria-labelledby={titleId} {...stylex.props(styles.tray, toastGround)}>
        <Row align="center" justify="between">
          <Text id={titleId} variant="label2" color="textPrimary">
            <Plural value={count} one="# upload" other="# uploads" />
          </Text>
          <TooltipRoot>
            <TooltipTrigger
              render={
                <Button
                  variant="ghost"
                  size="sm"
                  Icon={expanded ? CaretDownIcon : CaretUpIcon}
                  aria-label={toggleLabel}
                  aria-expanded={expanded}
                  onClick={() => setExpanded(!expanded)}
                />
              }
            />
            <TooltipPopup>{toggleLabel}</TooltipPopup>
          </TooltipRoot>
        </Row>
        {expanded && (
          <ScrollArea style={styles.jobs}>
            <Column gap="lg" role="list" paddingInline="sm" paddingBlock="half">
              {jobs.map((job) => (
                <UploadJobRow key={job.id} job={job} onRequestRetry={() => retry(job.id)} />
              ))}
            </Column>
          </ScrollArea>
        )}
      </section>
      <UploadRetryDialog job={jobs.find(({ id }) => id === retriedId)} open={retrying} onOpenChange={setRetrying} />
    </>
  )
}

interface UploadRetryDialogProps {
  /**
   * Undefined before the first retry, and again once the job has left the list.
   */
  job: UploadJob | undefined
  open: boolean
  onOpenChange(open: boolean): void
}

/** Opens a refused recording again as the user had left it, with what the service says about its fields. */
function UploadRetryDialog({ job, ...dialog }: UploadRetryDialogProps) {
  const { session } = useSession()
  const { data: workspaces } = useWorkspaces({ enabled: job !== undefined })
  const workspace = workspaces?.find(({ id }) => id === job?.request.workspaceId)
  // A job that is no longer failed closes the dialog by removing it. While the workspaces load
  // nothing is rendered, but `open` stays true, so the dialog appears as soon as the job's
  // workspace is found.
  if (job?.state.status !== 'failed' || !workspace) return null
  return (
    // The tray shows the uploads of all workspaces.
    <SessionContext value={{ session: { ...session, workspace } }}>
      <UploadRecordingDialog
        {...dialog}
        source={job.request.source}
        defaultDraft={job.request.draft as UploadDraft}
        defaultFormErrors={getApiFieldErrors(job.state.error)}
        uploadJobId={job.id}
      />
    </SessionContext>
  )
}

const styles = stylex.create({
  tray: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    position: 'fixed',
    insetInlineEnd: spacing.xl,
    bottom: `calc(max(${sizes.footerHeight}, ${floatingRoom.corner}) + ${spacing.sm})`,
    zIndex: layers.zIndexFloating,
    boxSizing: 'border-box',
    width: 320,
    maxWidth: `calc(100vw - 2 * ${spacing.xl})`,
    // Leaves room for toasts above it.
    maxHeight: '50dvh',
    paddingBlock: spacing.lg,
    paddingInlineStart: spacing.xl,
    paddingInlineEnd: spacing.lg,
    backgroundColor: colors.bgElevated,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.xl,
    boxShadow: shadows.shadowLg,
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
    outlineOffset: -2,
  },
  // Leaves room for what stands out of the rows: focus rings and the turning spinner.
  jobs: { marginInline: `calc(-1 * ${spacing.sm})` },
})
