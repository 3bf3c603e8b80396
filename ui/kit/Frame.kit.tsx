/*
 * Shows the pieces that frame a page: breadcrumb, page menu, a button for loading more and a split
 * view. The first two stories are plain markup, while the other two keep state of their own, since
 * their components are told from outside whether they are loading or which pane is active. Nothing
 * here fetches data; a timer stands for the wait.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import {
  Breadcrumb,
  BreadcrumbItem,
  BreadcrumbLink,
  BreadcrumbList,
  BreadcrumbMore,
  BreadcrumbPage,
  BreadcrumbSeparator,
} from '../breadcrumb/Breadcrumb.tsx'
import { Row } from '../layout/Row.tsx'
import { LoadMore } from '../load-more/LoadMore.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem } from '../menu/DropdownMenu.tsx'
import { PageMenuTrigger } from '../page-menu/PageMenuTrigger.tsx'
import { SplitView, SplitViewPane, SplitViewToggle } from '../split-view/SplitView.tsx'
import { Tab } from '../tabs/Tabs.tsx'
import { colors } from '../tokens.stylex'
import type { Stories } from './stories.ts'

export const stories: Stories = {
  // The last item alone has `shrink`, and its text is too long for most widths, so it shows how
  // the path gives way while the links before it stay readable.
  Breadcrumb: () => (
    <Breadcrumb>
      <BreadcrumbList>
        <BreadcrumbItem>
          <BreadcrumbLink href="#library">Library</BreadcrumbLink>
        </BreadcrumbItem>
        <BreadcrumbSeparator />
        <BreadcrumbItem>
          <BreadcrumbMore />
        </BreadcrumbItem>
        <BreadcrumbSeparator />
        <BreadcrumbItem>
          <BreadcrumbLink variant="pill" href="#research">
            Research
          </BreadcrumbLink>
        </BreadcrumbItem>
        <BreadcrumbSeparator />
        <BreadcrumbItem shrink>
          <BreadcrumbPage>
            Interviews with the people who tried the first version of the recorder, and what we learned from them
          </BreadcrumbPage>
        </BreadcrumbItem>
      </BreadcrumbList>
    </Breadcrumb>
  ),
  'Page menu': () => (
    <Row gap="md">
      {[<PageMenuTrigger key="row" label="Recording options" />, <PageMenuTrigger key="page" name="Weekly sync" />].map(
        (trigger) => (
          <DropdownMenu key={trigger.key}>
            {trigger}
            <DropdownMenuContent>
              <DropdownMenuItem>Rename</DropdownMenuItem>
              <DropdownMenuItem variant="danger">Delete</DropdownMenuItem>
            </DropdownMenuContent>
          </DropdownMenu>
        ),
      )}
    </Row>
  ),
  'Load more': () => {
    const [loading, setLoading] = useState(false)
    // Shows the loading state for 1.5 seconds and then goes back. `hasMore` stays true, so this
    // can be repeated as often as one likes.
    const load = () => {
      setLoading(true)
      setTimeout(() => setLoading(false), 1500)
    }
    return <LoadMore hasMore loading={loading} onLoadMore={load} />
  },
  'Split view (900 px and more show both panes)': () => {
    // The toggle and both panes share this one value: choosing a tab sets it, and the pane
    // compared with it becomes active. It has to be the `value` of one of the tabs, or neither
    // pane would be active.
    const [pane, setPane] = useState('notes')
    return (
      <div {...stylex.props(styles.region)}>
        <SplitView>
          <SplitViewPane active={pane === 'notes'}>Notes</SplitViewPane>
          <SplitViewPane active={pane === 'transcript'}>Transcript</SplitViewPane>
          <SplitViewToggle value={pane} onValueChange={setPane}>
            <Tab value="notes">Notes</Tab>
            <Tab value="transcript">Transcript</Tab>
          </SplitViewToggle>
        </SplitView>
      </div>
    )
  },
}

/**
 * Makes the box a container named `content`, so container queries for that name measure it and not
 * the window. The height is fixed because size containment along the inline axis leaves the block
 * axis to the content.
 */
const styles = stylex.create({
  region: {
    containerType: 'inline-size',
    containerName: 'content',
    display: 'flex',
    height: 240,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
  },
})
