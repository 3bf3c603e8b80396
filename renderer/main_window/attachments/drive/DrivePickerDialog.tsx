import { useEffect, useRef, useState, type FormEvent, type Ref } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import type { DriveAccount } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Dialog, DialogDescription, DialogFooter, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { DriveBreadcrumbs } from './DriveBreadcrumbs.tsx'
import { DriveProviderContext } from './DriveFileActions.tsx'
import { selectedDrivePick, type DriveContent, type DriveFilePick } from './driveItems.ts'
import { DriveItemsView, type DriveView } from './DriveItemsView.tsx'
import type { DriveReconnect } from './DriveLoadFailure.tsx'
import { DriveViewControls } from './DriveViewControls.tsx'
import { isAtTopLevel, useDriveBrowser, type DriveNavigation } from './useDriveNavigation.ts'

interface PickerProps extends DriveReconnect {
  account: DriveAccount
  onPick: (pick: DriveFilePick) => void
  onClose: () => void
}

export interface DrivePickerDialogProps extends PickerProps {
  navigation: DriveNavigation
  content: DriveContent
}

/** Lets the user choose one file of a connected drive. It is open as long as it is there. */
export function DrivePickerDialog(props: DrivePickerDialogProps) {
  const { account, navigation, content, onPick, onClose, ...reconnect } = props
  const { t } = useLingui()
  const search = useRef<HTMLInputElement>(null)
  const [chosenView, setView] = useState<DriveView>('list')
  const atTop = isAtTopLevel(navigation)
  const view = atTop ? 'list' : chosenView
  const scroller = useScrollToTop(navigation, view)
  const pick = selectedDrivePick(account.integration_id, content, navigation.selectedFileId)
  const add = () => {
    if (!pick) return
    onPick(pick)
    onClose()
  }

  return (
    <Dialog open onOpenChange={(open) => !open && onClose()}>
      <OwnEvents>
        <DialogPopup size="lg" initialFocus={search} style={styles.popup}>
          <DialogHeader>
            <DialogTitle>
              <Trans>Choose a file</Trans>
            </DialogTitle>
            <DialogDescription>
              <Trans>Select a file from your connected account.</Trans>
            </DialogDescription>
          </DialogHeader>
          <DriveSearch ref={search} {...navigation} />
          <Row gap="md" align="center" justify="between" style={styles.toolbar}>
            {navigation.query.q === undefined ? (
              <DriveBreadcrumbs {...navigation} />
            ) : (
              <Text variant="label2" color="textPrimary">
                <Trans>Search results</Trans>
              </Text>
            )}
            {!atTop && <DriveViewControls navigation={navigation} view={view} onViewChange={setView} />}
          </Row>
          <ScrollArea viewportRef={scroller} fillViewport style={styles.body}>
            <div
              // The second click of a double one would fall on what the first has brought under the pointer.
              onClickCapture={(event) => event.detail > 1 && event.stopPropagation()}
              {...stylex.props(styles.content)}
            >
              <DriveProviderContext value={account.integration_name}>
                <DriveItemsView navigation={navigation} content={content} view={view} {...reconnect} />
              </DriveProviderContext>
            </div>
          </ScrollArea>
          <DialogFooter style={styles.footer}>
            <Text truncate color="textSecondary" title={pick?.name} style={styles.picked}>
              {pick?.name}
            </Text>
            <Button variant="outline" onClick={onClose}>{t`Cancel`}</Button>
            <Button disabled={!pick} onClick={add}>
              <Trans>Add file</Trans>
            </Button>
          </DialogFooter>
        </DialogPopup>
      </OwnEvents>
    </Dialog>
  )
}

type SearchActions = Pick<DriveNavigation, 'search' | 'changeSearch' | 'submitSearch' | 'clearSearch'>

function DriveSearch({
  ref,
  search,
  changeSearch,
  submitSearch,
  clearSearch,
}: SearchActions & { ref: Ref<HTMLInputElement> }) {
  const { t } = useLingui()
  const submit = (event: FormEvent) => {
    event.preventDefault()
    submitSearch()
  }
  return (
    <form role="search" onSubmit={submit} {...stylex.props(styles.search)}>
      <TextInput
        ref={ref}
        type="search"
        Icon={MagnifyingGlassIcon}
        aria-label={t`Search files in this account`}
        placeholder={t`Search files in this account`}
        {...FIELD_LIMITS.driveSearch.field}
        value={search}
        onValueChange={changeSearch}
        clearable
        clearLabel={t`Clear search`}
        onClear={clearSearch}
      />
    </form>
  )
}

/** Another listing begins at its top. The keyboard goes on there when what it was on is gone. */
function useScrollToTop({ path, query, sort, filter }: DriveNavigation, view: DriveView) {
  const scroller = useRef<HTMLDivElement>(null)
  const folder = path.at(-1)?.id
  useEffect(() => {
    const element = scroller.current
    if (!element) return
    element.scrollTop = 0
    const focused = document.activeElement
    if (!focused || focused === document.body) element.focus({ preventScroll: true })
  }, [folder, query.q, sort, filter, view])
  return scroller
}

export interface WorkspaceDrivePickerDialogProps extends PickerProps {
  /** Without it files of every type can be chosen. */
  acceptedMimeTypes?: readonly string[]
}

/** The same for a drive that is connected to the window's workspace. */
export function WorkspaceDrivePickerDialog({ acceptedMimeTypes, ...props }: WorkspaceDrivePickerDialogProps) {
  const { id } = useWorkspace()
  const browser = useDriveBrowser(id, props.account.integration_id, acceptedMimeTypes)
  return <DrivePickerDialog {...props} {...browser} />
}

const styles = stylex.create({
  // One height, whatever the folder holds.
  popup: { height: 640 },
  search: { flexShrink: 0, paddingInline: spacing.xl },
  toolbar: {
    flexShrink: 0,
    minHeight: sizes.controlLg,
    paddingInline: spacing.xl,
    paddingBlock: spacing.md,
  },
  body: { flexGrow: 1, flexShrink: 1 },
  content: {
    display: 'flex',
    flexDirection: 'column',
    flexGrow: 1,
    paddingInline: spacing.xl,
    paddingBlockEnd: spacing.md,
  },
  footer: {
    alignItems: 'center',
    borderTopWidth: 1,
    borderTopStyle: 'solid',
    borderTopColor: colors.borderSubtle,
    paddingTop: spacing.lg,
  },
  picked: { flexGrow: 1 },
})
