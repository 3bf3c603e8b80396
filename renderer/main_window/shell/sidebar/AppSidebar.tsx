/*
 * Builds the sidebar of a workspace from top to bottom: a header with the switcher and the bell,
 * the groups of links, the library, the teams, and a footer with the account and the settings.
 * Links start with the workspace's url_key, so a change of workspace moves them all at once. Data
 * comes from the session and workspace hooks, while the favorites and the library are left to
 * their own components, so a slow or failed list doesn't hold back the fixed links. Header and
 * footer also follow isIconRail, which turns their rows into columns.
 */
import { useLingui } from '@lingui/react/macro'
import { AddressBookIcon } from '@phosphor-icons/react/AddressBook'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CalendarPlusIcon } from '@phosphor-icons/react/CalendarPlus'
import { ChartBarIcon } from '@phosphor-icons/react/ChartBar'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import { GearIcon } from '@phosphor-icons/react/Gear'
import { HouseIcon } from '@phosphor-icons/react/House'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { NotebookIcon } from '@phosphor-icons/react/Notebook'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Sidebar, SidebarContent, SidebarFooter, SidebarHeader } from '~/ui/sidebar/Sidebar.tsx'
import { SidebarCollapsibleGroup } from '~/ui/sidebar/SidebarCollapsibleGroup.tsx'
import { useSidebar } from '~/ui/sidebar/sidebarContext.ts'
import { SidebarGroup } from '~/ui/sidebar/SidebarGroup.tsx'
import { SidebarMenu } from '~/ui/sidebar/SidebarMenu.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { ACCESSORY_KIND_ICONS, AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { LibrarySidebarTree } from '../../library/sidebar/LibrarySidebarTree.tsx'
import { NotificationsBell } from '../notifications/NotificationsBell.tsx'
import { AccountMenu } from './AccountMenu.tsx'
import { CloseSheetOnNavigation } from './CloseSheetOnNavigation.tsx'
import { FavoriteProjectsNav } from './FavoriteProjectsNav.tsx'
import { MembershipSuggestionCard } from './MembershipSuggestionCard.tsx'
import { SidebarNavItem } from './SidebarNavItem.tsx'
import { UpdateBanner } from './UpdateBanner.tsx'
import { WorkspaceSwitcher } from './WorkspaceSwitcher.tsx'

/** The ways to every part of the workspace. */
export function AppSidebar() {
  const { t } = useLingui()
  // Home points at this root itself and is therefore `exact`: /sales is also the beginning of
  // /sales/tasks and of the other addresses here, so without it Home would be marked along with
  // each of them. CloseSheetOnNavigation stands beside the Sidebar and not inside it, so its
  // subscription doesn't depend on whether the content of the sidebar is mounted.
  const root = `/${useWorkspace().url_key}`
  return (
    <>
      <CloseSheetOnNavigation />
      <Sidebar aria-label={t`Workspace`}>
        <AppSidebarHeader />
        <SidebarContent>
          <SidebarGroup>
            <SidebarMenu>
              <SidebarNavItem exact Icon={HouseIcon} href={root}>{t`Home`}</SidebarNavItem>
              <SidebarNavItem Icon={MagnifyingGlassIcon} href={`${root}/search`}>{t`Search`}</SidebarNavItem>
            </SidebarMenu>
          </SidebarGroup>
          <SidebarGroup>
            <SidebarMenu>
              <SidebarNavItem Icon={SparkleIcon} href={`${root}/chat`}>
                Tavrin AI
              </SidebarNavItem>
            </SidebarMenu>
          </SidebarGroup>
          <SidebarCollapsibleGroup label={t`Work`}>
            <SidebarMenu>
              <SidebarNavItem Icon={CheckSquareIcon} href={`${root}/tasks`}>{t`Tasks`}</SidebarNavItem>
              <FavoriteProjectsNav />
              <SidebarNavItem Icon={ChartBarIcon} href={`${root}/reports/tasks`}>{t`Task reports`}</SidebarNavItem>
            </SidebarMenu>
          </SidebarCollapsibleGroup>
          <SidebarCollapsibleGroup label={t`Meeting`}>
            <SidebarMenu>
              <SidebarNavItem
                Icon={ACCESSORY_KIND_ICONS.recording}
                href={`${root}/recordings`}
              >{t`Recordings`}</SidebarNavItem>
              <SidebarNavItem Icon={NotebookIcon} href={`${root}/meeting-preps`}>{t`Meeting prep`}</SidebarNavItem>
            </SidebarMenu>
          </SidebarCollapsibleGroup>
          <SidebarCollapsibleGroup label={t`Directory`}>
            <SidebarMenu>
              <SidebarNavItem Icon={AddressBookIcon} href={`${root}/contacts`}>{t`Contacts`}</SidebarNavItem>
              <SidebarNavItem Icon={BuildingsIcon} href={`${root}/companies`}>{t`Companies`}</SidebarNavItem>
            </SidebarMenu>
          </SidebarCollapsibleGroup>
          <SidebarCollapsibleGroup label={t`Scheduling`}>
            <SidebarMenu>
              <SidebarNavItem Icon={CalendarPlusIcon} href={`${root}/booking-pages`}>{t`Booking pages`}</SidebarNavItem>
              <SidebarNavItem Icon={CalendarBlankIcon} href={`${root}/bookings`}>{t`Bookings`}</SidebarNavItem>
            </SidebarMenu>
          </SidebarCollapsibleGroup>
          <LibrarySidebarTree />
          <TeamsNav />
        </SidebarContent>
        <AppSidebarFooter />
      </Sidebar>
    </>
  )
}

/**
 * A team has two identifiers, used for different things: the id tells React which entry is which,
 * and the key goes into the address, so OPS in the workspace sales gives /sales/teams/OPS. Entries
 * keep the order of the session.
 */
function TeamsNav() {
  const { t } = useLingui()
  // A session that lacks the field counts as one without teams.
  const { teams = [] } = useSession().session
  const root = `/${useWorkspace().url_key}`
  // Comes after the hooks, which React needs to run in the same order on each render. Leaving the
  // whole group out avoids a heading with nothing below it.
  if (teams.length === 0) return null
  return (
    <SidebarCollapsibleGroup label={t`Teams`}>
      <SidebarMenu>
        {teams.map(({ id, key, name, accessory }) => (
          <SidebarNavItem
            key={id}
            leading={<AccessoryGlyph accessory={accessory} variant="team" size="md" />}
            href={`${root}/teams/${key}`}
          >
            {name}
          </SidebarNavItem>
        ))}
      </SidebarMenu>
    </SidebarCollapsibleGroup>
  )
}

/**
 * The switcher and the bell share a row while the sidebar is wide, and stand one above the other
 * on the icon rail.
 */
function AppSidebarHeader() {
  const { isIconRail } = useSidebar()
  return (
    <SidebarHeader>
      <div {...stylex.props(styles.row, isIconRail && styles.stacked)}>
        <WorkspaceSwitcher />
        <NotificationsBell />
      </div>
    </SidebarHeader>
  )
}

/**
 * The suggestion card is handed to UpdateBanner as its child, so the banner has the say over
 * whether it appears. On the icon rail the child is false and there is no card to show.
 */
function AppSidebarFooter() {
  const { t } = useLingui()
  const { isIconRail } = useSidebar()
  const { url_key } = useWorkspace()
  // The settings button shows only an icon, so aria-label gives it its name, and nativeButton is
  // false because what it renders is a link and not a button element. The link goes straight to
  // the preferences, which spares the redirect from /settings. Its tooltip opens to the right of
  // the rail, but above the button when the sidebar is wide.
  return (
    <SidebarFooter>
      <UpdateBanner>{!isIconRail && <MembershipSuggestionCard />}</UpdateBanner>
      <div {...stylex.props(styles.row, isIconRail && styles.stacked)}>
        <AccountMenu />
        <TooltipRoot>
          <TooltipTrigger
            render={
              <Button
                variant="ghost"
                Icon={GearIcon}
                aria-label={t`Settings`}
                nativeButton={false}
                render={<AppLink href={`/${url_key}/settings/preferences`} />}
              />
            }
          />
          <TooltipPopup side={isIconRail ? 'right' : 'top'}>{t`Settings`}</TooltipPopup>
        </TooltipRoot>
      </div>
    </SidebarFooter>
  )
}

/**
 * Order matters where these are applied: `stacked` comes after `row`, so its alignItems replaces
 * the centering, while display and gap still come from `row`.
 */
const styles = stylex.create({
  row: { display: 'flex', alignItems: 'center', gap: spacing.xs },
  // Side by side the second would lie outside the rail.
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
})
