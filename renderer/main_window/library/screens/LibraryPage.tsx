/*
 * Shows the library page with tabs for its sections and the tree of the one that is chosen. The
 * section lives in the URL state: a tab writes it there, and the tree and the button for a new doc
 * follow from it. A doc created here goes to the top of the shown section and is then opened.
 */
import { useLingui } from '@lingui/react/macro'
import { useNavigate } from '@tanstack/react-router'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { parseAsStringLiteral } from 'nuqs'
import { AppLayoutToolbar, AppLayoutToolbarLeading } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { Tab, Tabs, TabsList } from '~/ui/tabs/Tabs.tsx'
import { filePathOf } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { LIBRARY_SECTION_LABELS, LIBRARY_SECTIONS, type LibrarySection } from '../../core/vocabulary/labels.ts'
import { useCreateDoc } from '../useCreateDoc.ts'
import { LibrarySectionTree } from './LibrarySectionTree.tsx'

/**
 * Without a section in the URL, the workspace is shown.
 */
const PARAMS = { section: parseAsStringLiteral(LIBRARY_SECTIONS).withDefault('workspace') }

/** One section of the library at a time. */
export function LibraryPage() {
  const { t } = useLingui()
  const { id } = useWorkspace()
  const { state, set } = useUrlState(PARAMS)
  const { section } = state
  // False for the shared section, which React renders as nothing. The same element serves as page
  // action and as the way out of an empty tree.
  const newDoc = section !== 'shared' && <NewDocButton section={section} />
  return (
    <AppPage
      title={t`Library`}
      actions={newDoc}
      toolbar={
        <AppLayoutToolbar>
          <AppLayoutToolbarLeading>
            <Tabs value={section} onValueChange={(next: LibrarySection) => set({ section: next })}>
              <TabsList appearance="pill" aria-label={t`Library`}>
                {LIBRARY_SECTIONS.map((each) => (
                  <Tab key={each} value={each}>
                    {t(LIBRARY_SECTION_LABELS[each])}
                  </Tab>
                ))}
              </TabsList>
            </Tabs>
          </AppLayoutToolbarLeading>
        </AppLayoutToolbar>
      }
    >
      <LibrarySectionTree
        workspaceId={id}
        section={section}
        renderLink={(href) => <AppLink href={href} />}
        emptyAction={newDoc}
      />
    </AppPage>
  )
}

export { LibraryPage as component }

/**
 * Leaves 'shared' out by type, because `section` is passed on as the location type of the new doc.
 */
function NewDocButton({ section }: { section: Exclude<LibrarySection, 'shared'> }) {
  const { t } = useLingui()
  const navigate = useNavigate()
  const { create, isPending } = useCreateDoc(useWorkspace().id, (doc) => navigate({ href: filePathOf(doc) }))
  return (
    <Button
      variant="primary"
      size="sm"
      Icon={PlusIcon}
      loading={isPending}
      onClick={() => void create({ type: section })}
    >
      {t`New doc`}
    </Button>
  )
}
