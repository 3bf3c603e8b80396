/*
 * Shows the sidebar inside a whole app layout, once for each way of closing. `Frame` holds the
 * name of the current entry, the entries set it when clicked, and the page header prints it.
 * Opening and closing isn't handled here: `collapsible` is handed to `AppLayout`, and the
 * `SidebarTrigger` in the header works through what the layout provides.
 */
import { useState } from 'react'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { CaretUpDownIcon } from '@phosphor-icons/react/CaretUpDown'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { HouseIcon } from '@phosphor-icons/react/House'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import {
  AppLayout,
  AppLayoutContent,
  AppLayoutFooter,
  AppLayoutInset,
  AppLayoutMain,
} from '../app-layout/AppLayout.tsx'
import {
  AppLayoutHeader,
  AppLayoutHeaderActions,
  AppLayoutToolbar,
  AppLayoutToolbarLeading,
  AppLayoutToolbarTrailing,
} from '../app-layout/AppLayoutHeader.tsx'
import { Avatar } from '../avatar/Avatar.tsx'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Text } from '../text/Text.tsx'
import { spacing } from '../tokens.stylex'
import { Sidebar, SidebarContent, SidebarFooter, SidebarHeader } from './Sidebar.tsx'
import { SidebarCollapsibleGroup } from './SidebarCollapsibleGroup.tsx'
import { SidebarGroup, SidebarGroupAction } from './SidebarGroup.tsx'
import { SidebarHeaderButton } from './SidebarHeaderButton.tsx'
import { SidebarMenu, SidebarMenuAction, SidebarMenuItem, SidebarMenuSub, SidebarMenuSubEmpty } from './SidebarMenu.tsx'
import { SidebarMenuButton } from './SidebarMenuButton.tsx'
import type { SidebarCollapsible } from './sidebarContext.ts'
import { SidebarTrigger } from './SidebarTrigger.tsx'

/**
 * One layout with many states of the parts side by side: a description still loading, a badge, a
 * label too long for its row next to an action, an empty submenu, a placeholder entry, and a group
 * that folds beside one that doesn't. Only `collapsible` differs between the stories, so a part
 * added here appears in both.
 */
function Frame({ collapsible }: { collapsible: SidebarCollapsible }) {
  // Begins with a name that one of the entries uses. A name that no entry passes to `entry` would
  // leave all of them unmarked, though the header would still print it.
  const [current, setCurrent] = useState('Home')
  // Makes the props that tie an entry to `current`. At first `entry('Home')` gives `active: true`
  // and `entry('Tasks')` gives false; a click on the second sets `current` to "Tasks" and swaps
  // the two. The name is a key and needn't equal the visible label, as the long label of "Tasks"
  // shows, but it must differ between entries or several would be marked at once.
  const entry = (name: string) => ({ active: current === name, onClick: () => setCurrent(name) })
  // The trigger stands in the inset and not in the sidebar, so it stays within reach when the
  // sidebar has closed out of view.
  return (
    <AppLayout collapsible={collapsible} style={styles.frame}>
      <Sidebar aria-label="Places">
        <SidebarHeader>
          <SidebarHeaderButton
            leading={<Avatar size="sm" shape="rounded" name="Senna" autoColor />}
            title="Senna Health"
            descriptionLoading
            TrailingIcon={CaretUpDownIcon}
          />
        </SidebarHeader>
        <SidebarContent>
          <SidebarGroup label="Places" action={<SidebarGroupAction Icon={PlusIcon} aria-label="Add a place" />}>
            <SidebarMenu>
              <SidebarMenuItem>
                <SidebarMenuButton Icon={HouseIcon} badge={3} {...entry('Home')}>
                  Home
                </SidebarMenuButton>
              </SidebarMenuItem>
            </SidebarMenu>
          </SidebarGroup>
          <SidebarCollapsibleGroup label="Work">
            <SidebarMenu>
              <SidebarMenuItem>
                <SidebarMenuButton Icon={CheckSquareIcon} {...entry('Tasks')}>
                  Tasks of all the clinics in the city
                </SidebarMenuButton>
                <SidebarMenuAction Icon={DotsThreeIcon} aria-label="More options for Tasks" />
                <SidebarMenuSub>
                  <SidebarMenuSubEmpty>No views</SidebarMenuSubEmpty>
                </SidebarMenuSub>
              </SidebarMenuItem>
              <SidebarMenuItem>
                <SidebarMenuButton Icon={BuildingsIcon} placeholder {...entry('Untitled')}>
                  Untitled
                </SidebarMenuButton>
              </SidebarMenuItem>
            </SidebarMenu>
          </SidebarCollapsibleGroup>
        </SidebarContent>
        <SidebarFooter>
          <SidebarHeaderButton
            leading={<Avatar size="sm" name="Linh" />}
            title="Nguyễn Thùy Linh"
            description="linh@senna.example"
          />
        </SidebarFooter>
      </Sidebar>
      <AppLayoutMain>
        <AppLayoutInset>
          <AppLayoutHeader>
            <SidebarTrigger collapseLabel="Collapse sidebar" expandLabel="Expand sidebar" />
            {current}
            <AppLayoutHeaderActions>
              <Button size="sm">New</Button>
            </AppLayoutHeaderActions>
          </AppLayoutHeader>
          <AppLayoutToolbar>
            <AppLayoutToolbarLeading>
              <Button size="sm" variant="outline">
                Filter
              </Button>
            </AppLayoutToolbarLeading>
            <AppLayoutToolbarTrailing>
              <Button size="sm" variant="ghost">
                Sort
              </Button>
            </AppLayoutToolbarTrailing>
          </AppLayoutToolbar>
          <AppLayoutContent style={styles.content}>
            <Text variant="body2">The page</Text>
          </AppLayoutContent>
        </AppLayoutInset>
        <AppLayoutFooter>
          <Text variant="body3" color="textTertiary">
            Footer
          </Text>
        </AppLayoutFooter>
      </AppLayoutMain>
    </AppLayout>
  )
}

/**
 * The keys serve as the titles of the stories. Each story renders a `Frame` of its own, so the
 * marked entry in one doesn't affect the other. With "icon" a narrow rail of icons remains after
 * closing, with "offcanvas" nothing does.
 */
export const stories: Stories = {
  'Closes to its icons': () => <Frame collapsible="icon" />,
  'Closes out of view': () => <Frame collapsible="offcanvas" />,
}

/**
 * The sidebar takes 100% of the height around it and scrolls its content within that, so the frame
 * gets a fixed height here. `Frame` may refer to `styles` above this line because it reads them
 * only when it renders, after the module has loaded.
 */
const styles = stylex.create({ frame: { height: 420 }, content: { padding: spacing.xl } })
