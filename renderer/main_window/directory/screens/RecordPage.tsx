/*
 * Shows one record, a contact or a company, with a header above and two panes below: its profile,
 * and tabs of what is linked to it. The caller gives the query and functions that draw the menu
 * and the profile, which are called only with a record at hand. Until then the body shows a
 * loading state or an error. Which pane and which tab are in view is local state, not part of the
 * address.
 */
import { useState, type ComponentType, type ReactNode } from 'react'
import { useNavigate } from '@tanstack/react-router'
import type { UseQueryResult } from '@tanstack/react-query'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Company, Contact } from '~/api/index.ts'
import { AppLayoutContent } from '~/ui/app-layout/AppLayout.tsx'
import { OlderTextsContext } from '~/ui/field/olderTexts.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from '~/ui/split-view/SplitView.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { Tab, Tabs, TabsList, TabsPanel } from '~/ui/tabs/Tabs.tsx'
import { sizes, spacing } from '~/ui/tokens.stylex'
import { AppHeader } from '../../core/page/AppHeader.tsx'
import { PageBreadcrumb } from '../../core/page/PageBreadcrumb.tsx'
import { isFromList } from '../../core/query/listedRecord.ts'
import { withoutLostData } from '../../core/query/lostAccess.ts'
import { useWorkspace } from '../../core/session/session.ts'
import type { LinkableEntityKind } from '../../core/vocabulary/labels.ts'
import { DocumentTitle } from '../../core/window/DocumentTitle.tsx'
import { EntityLinkPicker } from './links/EntityLinkPicker.tsx'
import type { LinkedListProps } from './links/LinkedLists.tsx'
import { ShareEntityButton } from '../../entities/sharing/ShareEntityButton.tsx'
import { RecordErrorState } from '../../entities/RecordErrorState.tsx'

/**
 * `kind` is both the value of the tab and what the link picker is told to link, so it has to be
 * unique among the tabs and fit what `List` shows.
 */
export interface RelatedTab {
  kind: LinkableEntityKind
  label: string
  List: ComponentType<LinkedListProps>
}

export interface RecordPageProps<Item extends Contact | Company> {
  query: UseQueryResult<Item>
  /** The page of all of them. */
  list: { title: string; segment: 'contacts' | 'companies' }
  loadingLabel: string
  errorTitle: string
  /**
   * Makes the link that the share button is given.
   */
  pathOf: (record: Item) => string
  /**
   * `onDeleted` is to be called after the record is gone: it leaves this page.
   */
  renderMenu: (record: Item, onDeleted: () => void) => ReactNode
  renderProfile: (record: Item) => ReactNode
  /** What can be linked, the first one in view. */
  relatedTabs: RelatedTab[]
}

/** The page of one contact, and that of one company. */
export function RecordPage<Item extends Contact | Company>(props: RecordPageProps<Item>) {
  const { query, list, pathOf, renderMenu } = props
  const navigate = useNavigate()
  const listPath = `/${useWorkspace().url_key}/${list.segment}`
  // The header and body use this result and not `query.data`, so that a record the helper
  // withholds shows nowhere on the page. Only `isFromList` gets the query itself.
  const { data: record, error, isPending } = withoutLostData(query)
  // A record at hand comes first, even if the query also holds an error, as it may after a failed
  // refetch; then pending, then the error. After a deletion `replace: true` puts the list in place
  // of this page in the history, so that going back doesn't lead to the deleted record. The
  // context tells the fields below when the record comes from a list.
  return (
    <>
      <DocumentTitle title={record?.name} />
      <AppHeader
        leading={
          <>
            <PageBreadcrumb parents={[{ label: list.title, href: listPath }]} title={record?.name} />
            {record && renderMenu(record, () => void navigate({ href: listPath, replace: true }))}
          </>
        }
        actions={
          record && (
            <ShareEntityButton
              variant="primary"
              entity={record}
              generalAccess={record.general_access}
              name={record.name}
              link={pathOf(record)}
            />
          )
        }
      />
      <AppLayoutContent fill>
        {record ? (
          <OlderTextsContext value={isFromList(query)}>
            <Panes record={record} profile={props.renderProfile(record)} tabs={props.relatedTabs} />
          </OlderTextsContext>
        ) : isPending ? (
          <PageLoadingState label={props.loadingLabel} />
        ) : (
          <RecordErrorState title={props.errorTitle} error={error} />
        )}
      </AppLayoutContent>
    </>
  )
}

interface PanesProps {
  record: Contact | Company
  profile: ReactNode
  tabs: RelatedTab[]
}

type Pane = 'profile' | 'related'

/**
 * Both panes are handed to `SplitView` whichever is active; the toggle only changes which one is
 * marked so.
 */
function Panes({ record, profile, tabs }: PanesProps) {
  const { t } = useLingui()
  const [pane, setPane] = useState<Pane>('profile')
  return (
    <SplitView>
      <SplitViewPane active={pane === 'profile'}>
        <ScrollArea style={styles.scroller}>
          <div {...stylex.props(styles.content)}>{profile}</div>
        </ScrollArea>
      </SplitViewPane>
      <SplitViewPane active={pane === 'related'}>
        <ScrollArea style={styles.scroller}>
          <div {...stylex.props(styles.content)}>
            <Related record={record} tabs={tabs} />
          </div>
        </ScrollArea>
      </SplitViewPane>
      <SplitViewToggle value={pane} onValueChange={setPane}>
        <Tab value="profile">{t`Details`}</Tab>
        <Tab value="related">{t`Related`}</Tab>
      </SplitViewToggle>
    </SplitView>
  )
}

/**
 * The chosen kind is held here because the picker stands outside the panels: on the companies tab
 * it has to link companies.
 */
function Related({ record, tabs }: Pick<PanesProps, 'record' | 'tabs'>) {
  // `tabs` must not be empty, or this throws. It gives only the first value: a later change of
  // `tabs` doesn't move the choice, so the chosen kind has to stay among them.
  const [kind, setKind] = useState(tabs[0]!.kind)
  const canUpdate = record.capabilities.can_update
  // Spread into the picker and into every list, so that what is linked and what is listed belong
  // to the same record.
  const entity = { workspaceId: record.workspace_id, entityId: record.id }
  return (
    <Tabs value={kind} onValueChange={setKind}>
      <Row align="center" justify="between" gap="md" style={styles.tabs}>
        <TabsList appearance="pill">
          {tabs.map((tab) => (
            <Tab key={tab.kind} value={tab.kind}>
              {tab.label}
            </Tab>
          ))}
        </TabsList>
        {canUpdate && <EntityLinkPicker {...entity} kind={kind} />}
      </Row>
      {tabs.map(({ kind: value, List }) => (
        <TabsPanel key={value} value={value}>
          <List {...entity} canUpdate={canUpdate} />
        </TabsPanel>
      ))}
    </Tabs>
  )
}

/**
 * `minHeight: 0` lets a flex item become smaller than its content, which a scroller needs to
 * scroll rather than grow. The 720px include the padding, because of `border-box`. The tabs row
 * keeps the height of a control even when a reader who can't update gets no picker.
 */
const styles = stylex.create({
  scroller: { flexGrow: 1, minHeight: 0 },
  content: {
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 720,
    marginInline: 'auto',
    padding: spacing.xl3,
  },
  tabs: { minHeight: sizes.controlMd },
})
