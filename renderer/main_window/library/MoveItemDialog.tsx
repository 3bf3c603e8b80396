/*
 * Lets the user pick a new place for an item, by browsing level by level or by typing a name. The
 * typed text, debounced into `q`, decides which of the two the body shows, while
 * `useMoveDestinations` keeps the place that was browsed to and carries out the move. A search hit
 * moves the item straight below it, whereas browsing only changes the level until "Move here" is
 * pressed. Both ways pass on `onMoved`, which closes the dialog. The content sits inside
 * `MoveConfirmationProvider`, because a component can only read a context from a provider above
 * it.
 */
import { useRef, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import {
  DialogBody,
  DialogClose,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '~/ui/dialog/Dialog.tsx'
import { TextInput } from '~/ui/field/TextInput.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useEnterForMatch } from '~/ui/popover/useEnterForMatch.ts'
import { Tab, Tabs, TabsList } from '~/ui/tabs/Tabs.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { RequestDialog } from '../core/page/RequestDialog.tsx'
import { useDebouncedValue } from '../core/useDebouncedValue.ts'
import { LIBRARY_SECTION_LABELS, LIBRARY_SECTIONS } from '../core/vocabulary/labels.ts'
import { useEntityMoveDestinations } from '../entities/entityQueries.ts'
import { EntityTitle } from '../entities/EntityTitle.tsx'
import { MoveConfirmationProvider } from './MoveConfirmationProvider.tsx'
import { MoveLevel } from './MoveLevel.tsx'
import { MoveSearchResults } from './MoveSearchResults.tsx'
import { useMoveDestinations } from './useMoveDestinations.ts'

/**
 * Names the item that moves, for the queries as well as for the heading.
 */
interface MoveItemProps {
  workspaceId: Id
  itemId: Id
  /** Never empty. */
  title: string
}

export interface MoveItemDialogProps extends MoveItemProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Finds another place in the library for an item. */
export const MoveItemDialog = ({ open, onOpenChange, ...item }: MoveItemDialogProps) => (
  <RequestDialog open={open} onOpenChange={onOpenChange} size="md">
    <MoveConfirmationProvider>
      <MoveItemDialogContent {...item} onMoved={() => onOpenChange(false)} />
    </MoveConfirmationProvider>
  </RequestDialog>
)

/**
 * "Move here" looks at `text` and not at `q`: it goes off with the first typed character, before
 * the debounce swaps the browsed level for the results. Otherwise a click in between would move
 * the item to a place the user is about to leave.
 */
function MoveItemDialogContent({ workspaceId, itemId, title, onMoved }: MoveItemProps & { onMoved: () => void }) {
  const { t } = useLingui()
  const [text, setText] = useState('')
  // Lags behind `text`. Blanks alone give '' and so leave the browsed level on screen.
  const q = useDebouncedValue(text).trim()
  const search = useRef<HTMLInputElement>(null)
  const places = useMoveDestinations(workspaceId, itemId, title)
  const { isPending, canMove, submit, moveToParent } = places
  /** The pressed control goes with its level. */
  const goTo = (changeLevel: () => void) => {
    // The order counts: the level changes first, then the focus goes to the search field, which
    // stays mounted across levels. Without this the focus would be lost with the removed row or
    // Back button, and typing would no longer search.
    changeLevel()
    search.current?.focus()
  }
  // Asks with the same arguments as `MoveSearchResults`, so that what Enter chooses is the first
  // row of that list.
  const { data: found } = useEntityMoveDestinations(workspaceId, itemId, q)
  // True once the results belong to what is typed. With "on" typed and `q` still "o" it is false;
  // with "on " and `q` "on" it is true as soon as `found` is there. An empty search has nothing to
  // wait for.
  const isFound = text.trim() === q && (q === '' || found !== undefined)
  // Without a hit `found?.[0]` is undefined, and Enter moves nothing.
  const chooseFirst = useEnterForMatch(isFound, () => found?.[0] && moveToParent(found[0].id, onMoved))
  return (
    <>
      <DialogHeader>
        <DialogTitle>{t`Move ${title}`}</DialogTitle>
        <DialogDescription>{t`Moving can change who has access to this item and any nested items.`}</DialogDescription>
      </DialogHeader>
      <div {...stylex.props(styles.search)}>
        <TextInput
          ref={search}
          type="search"
          aria-busy={!isFound}
          Icon={MagnifyingGlassIcon}
          aria-label={t`Search docs and recordings`}
          placeholder={t`Search docs and recordings`}
          value={text}
          onValueChange={setText}
          onKeyDown={chooseFirst}
          clearable
          clearLabel={t`Clear search`}
        />
      </div>
      <DialogBody style={styles.body}>
        {q ? (
          <MoveSearchResults
            workspaceId={workspaceId}
            itemId={itemId}
            q={q}
            disabled={isPending}
            onSelect={(parentId) => moveToParent(parentId, onMoved)}
          />
        ) : (
          <Places places={places} onBack={() => goTo(places.back)}>
            <MoveLevel places={places} onOpen={(item) => goTo(() => places.openDestination(item))} />
          </Places>
        )}
      </DialogBody>
      <DialogFooter>
        <DialogClose render={<Button variant="outline" />}>{t`Cancel`}</DialogClose>
        <Button
          variant="primary"
          loading={isPending}
          disabled={!canMove || text.trim() !== ''}
          onClick={() => submit(onMoved)}
        >
          {t`Move here`}
        </Button>
      </DialogFooter>
    </>
  )
}

/**
 * Taken from the hook, so that a change to what it returns is checked here too.
 */
type Places = ReturnType<typeof useMoveDestinations>

function Places({ places, onBack, children }: { places: Places; onBack: () => void; children: ReactNode }) {
  const { t } = useLingui()
  // Without a `destination` the user is at the top of a section, and there is no Back row. The
  // personal tab is left out for an item that has to stay in the workspace.
  const { section, workspaceOnly, destination, selectSection } = places
  return (
    <div {...stylex.props(styles.places)}>
      <Tabs value={section ?? null} onValueChange={selectSection}>
        <TabsList appearance="pill">
          {LIBRARY_SECTIONS.filter((each) => each !== 'personal' || !workspaceOnly).map((each) => (
            <Tab key={each} value={each}>
              {t(LIBRARY_SECTION_LABELS[each])}
            </Tab>
          ))}
        </TabsList>
      </Tabs>
      {destination && (
        <Row align="center" gap="sm">
          <IconButton label={t`Back`} Icon={ArrowLeftIcon} onClick={onBack} />
          <Text variant="label1" truncate>
            <EntityTitle entity={destination} />
          </Text>
        </Row>
      )}
      {children}
    </div>
  )
}

const styles = stylex.create({
  search: { paddingInline: spacing.xl, paddingTop: spacing.md },
  // The dialog keeps its size from one level to the next.
  body: { height: 340 },
  places: { display: 'flex', flexDirection: 'column', gap: spacing.md },
})
