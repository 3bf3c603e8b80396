/*
 * Joins the template list with the editor of the selected one. The search supplies the templates,
 * the selection settles which of them is open, and the list pane gets both. A stored template is
 * opened through a loader. A new one has its own small component, which stays in place when the
 * first save gives the template an id.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useWorkspace } from '../../core/session/session.ts'
import { TextsLeftHere } from '../../core/drafts/LeftTexts.tsx'
import { SummaryTemplateEditor, type SummaryTemplateEditorProps } from './SummaryTemplateEditor.tsx'
import { SummaryTemplateEditorLoader } from './SummaryTemplateEditorLoader.tsx'
import { useSummaryTemplateQuery } from './summaryTemplateHooks.ts'
import { TemplateListPane } from './TemplateListPane.tsx'
import { useTemplateSearch } from './useTemplateSearch.ts'
import { useTemplateSelection } from './useTemplateSelection.ts'

/** The workspace's templates beside the one that is being edited. */
export function SummaryTemplatesManager() {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const search = useTemplateSearch()
  const { items, error } = search.list
  const selection = useTemplateSelection({ templates: items, isSearching: search.isSearching })
  const { editorKey, templateId, leaveDeleted } = selection
  // A later search may fail: nobody loses what they are typing.
  const [hasLoaded, setLoaded] = useState(false)
  // Set during render, which React answers by rendering again at once. The `!hasLoaded` check ends
  // that after one round, and nothing sets it back to false.
  if (items && !hasLoaded) setLoaded(true)
  // Only the very first load may replace the whole page. Later on, the list pane shows loading and
  // errors itself.
  if (!items && !hasLoaded) {
    return error ? (
      <LoadErrorState fill title={t`Couldn't load templates`} error={error} />
    ) : (
      <LoadingState fill label={t`Loading templates`} />
    )
  }

  const editor = {
    // Passes on the key of the editor that created the template, which tells the selection where
    // the new id belongs.
    onCreated: (template) => selection.openCreated(editorKey, template),
    onDeleted: leaveDeleted,
  } satisfies Partial<SummaryTemplateEditorProps>
  // The key on the scroll area gives each editor fresh state and its own scroll position. For a
  // new template `templateId` is null at first and differs from the key even once saved. The same
  // branch is therefore kept, and nothing typed is lost to a remount.
  return (
    <div {...stylex.props(styles.container)}>
      <div {...stylex.props(styles.manager)}>
        <TemplateListPane search={search} selection={selection} />
        <ScrollArea key={editorKey} fillViewport style={styles.editor}>
          <TextsLeftHere style={styles.left} />
          {templateId === editorKey ? (
            <SummaryTemplateEditorLoader workspaceId={workspaceId} templateId={templateId} {...editor} />
          ) : (
            <NewTemplateEditor workspaceId={workspaceId} templateId={templateId} {...editor} />
          )}
        </ScrollArea>
      </div>
    </div>
  )
}

type NewTemplateEditorProps = Pick<SummaryTemplateEditorProps, 'onCreated' | 'onDeleted'> & {
  workspaceId: string
  /** Once it has been saved. */
  templateId: string | null
}

function NewTemplateEditor({ workspaceId, templateId, ...editor }: NewTemplateEditorProps) {
  // Hooks can't be called conditionally, so `enabled` is what holds the request back until there
  // is an id.
  const { data } = useSummaryTemplateQuery(workspaceId, templateId ?? '', { enabled: templateId !== null })
  // The template is null until it has been saved and fetched, then arrives as a prop of the same
  // mounted editor.
  return <SummaryTemplateEditor template={data ?? null} sections={[]} {...editor} />
}

/**
 * Measured on the container below, not on the window. `TemplateListPane` repeats both conditions,
 * and the two must agree or its borders and sizes won't fit the layout.
 */
const SIDE_BY_SIDE = '@container (min-width: 640px)'
/** One scrolls it all: a share of so little room would show neither a template nor its text. */
const LOW = '@container (max-width: 639px) and (max-height: 480px)'

/**
 * With `containerType: 'size'` the content no longer gives the box its height, so it has to grow
 * within its parent.
 */
const styles = stylex.create({
  container: { containerType: 'size', display: 'flex', flexGrow: 1, flexBasis: 0, minHeight: 0 },
  manager: {
    display: 'flex',
    flexDirection: { default: 'column', [SIDE_BY_SIDE]: 'row' },
    flexGrow: 1,
    minWidth: 0,
    minHeight: 0,
    overflowY: { default: 'visible', [LOW]: 'auto' },
  },
  left: { maxWidth: 760, padding: spacing.xl3, paddingBottom: 0 },
  editor: { flexGrow: 1, flexShrink: { default: 1, [LOW]: 0 }, flexBasis: { default: 0, [LOW]: 'auto' } },
})
