/*
 * Shows one version of a document beside the list of its versions, and offers to restore it if it
 * isn't the current one. A single revision number drives the header, the preview and the highlight
 * in the list. Choosing in the list changes that number and turns to the preview tab. A successful
 * restore closes the pane through `onClose`.
 */
import { useEffect, useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { XIcon } from '@phosphor-icons/react/X'
import type { FileRecord } from '~/api/index.ts'
import { AppLayoutHeader, AppLayoutHeaderActions } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { Badge } from '~/ui/badge/Badge.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from '~/ui/split-view/SplitView.tsx'
import { Tab } from '~/ui/tabs/Tabs.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { usePagedList } from '../../../core/page/usePagedList.ts'
import { useRestoreFileRevision } from '../../docMutations.ts'
import { useFileRevisions } from '../../docQueries.ts'
import { RevisionList } from './RevisionList.tsx'
import { RevisionPreview } from './RevisionPreview.tsx'
import { RevisionTime } from './RevisionTime.tsx'

type Pane = 'preview' | 'versions'

export interface VersionsPaneProps {
  file: FileRecord
  onClose: () => void
}

/** The saved versions of a document, to read and to go back to. */
export function VersionsPane({ file, onClose }: VersionsPaneProps) {
  const { t } = useLingui()
  const [tab, setTab] = useState<Pane>('preview')
  // None chosen means the current one, which others may replace meanwhile.
  const [chosen, setChosen] = useState<number | null>(null)
  const query = useFileRevisions(file.workspace_id, file.id)
  const revisions = usePagedList(t`Couldn't load version history`, query, ({ revision }) => revision)
  // With `file.revision` at 7 and nothing chosen, 7 is shown, and 8 as soon as the file moves on
  // to 8. A chosen 5 stays 5 through that change.
  const selected = chosen ?? file.revision
  const isCurrent = selected === file.revision
  // Undefined until the loaded items contain the selected revision. The header then goes without a
  // time, while the preview needs only the number.
  const entry = revisions.items?.find(({ revision }) => revision === selected)

  const closeButton = useRef<HTMLButtonElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const isLoaded = revisions.items !== undefined
  // Must stay above the next effect. If the versions are there at the first render, both effects
  // run in this order, and the second moves the focus only when the close button already has it.
  useEffect(() => closeButton.current?.focus(), [])
  useEffect(() => {
    // Whoever has gone elsewhere meanwhile stays there.
    if (!isLoaded || document.activeElement !== closeButton.current) return
    // Goes to the row that RevisionRow marks as selected. If that row isn't rendered, the focus
    // stays on the close button.
    list.current?.querySelector<HTMLElement>('[aria-current]')?.focus()
  }, [isLoaded])
  return (
    <>
      <AppLayoutHeader style={styles.header}>
        <Row align="center" gap="md">
          {entry && <RevisionTime revision={entry} />}
          {isCurrent && <Badge>{t`Current version`}</Badge>}
        </Row>
        <AppLayoutHeaderActions>
          {file.capabilities.can_update && !isCurrent && (
            <RestoreButton file={file} revision={selected} onRestored={onClose} />
          )}
          <IconButton ref={closeButton} size="sm" Icon={XIcon} label={t`Close version history`} onClick={onClose} />
        </AppLayoutHeaderActions>
      </AppLayoutHeader>
      <SplitView>
        <SplitViewPane active={tab === 'preview'} style={styles.preview}>
          <RevisionPreview file={file} revision={selected} />
        </SplitViewPane>
        <SplitViewPane ref={list} active={tab === 'versions'} label={t`Versions`} style={styles.versions}>
          <RevisionList
            revisions={revisions}
            selected={selected}
            onSelect={(revision) => {
              // Choosing the current revision stores null, so the pane goes on following the file:
              // at revision 7, a press on 7 stores null and one on 5 stores 5.
              setChosen(revision === file.revision ? null : revision)
              setTab('preview')
            }}
          />
        </SplitViewPane>
        <SplitViewToggle value={tab} onValueChange={setTab}>
          <Tab value="preview">{t`Preview`}</Tab>
          <Tab value="versions">{t`Versions`}</Tab>
        </SplitViewToggle>
      </SplitView>
    </>
  )
}

function RestoreButton({ file, revision, onRestored }: { file: FileRecord; revision: number; onRestored: () => void }) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  const { mutateAsync: restore, isPending } = useRestoreFileRevision()
  const submit = async () => {
    try {
      await restore({ path: { workspace_id: file.workspace_id, file_id: file.id, revision: String(revision) } })
    } catch (error) {
      // A failure keeps the pane open on the same version, so the user can try again; `onRestored`
      // is reached only after the service has accepted.
      showFailure(t`Couldn't restore version`, error)
      return
    }
    onRestored()
  }
  return (
    <Button size="sm" loading={isPending} onClick={() => void submit()}>
      {t`Restore this version`}
    </Button>
  )
}

const styles = stylex.create({
  header: { paddingInlineStart: spacing.xl },
  preview: { flexGrow: 3 },
  versions: { flexGrow: 1, minWidth: 280 },
})
