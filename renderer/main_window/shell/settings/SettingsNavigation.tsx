/*
 * Draws the sidebar of the settings screens: a link back to the app, the groups of settings pages,
 * and the update banner at the foot. The groups are a fixed table whose labels are translated on
 * render and whose paths are joined to the current workspace's address. Adding a page to the
 * sidebar therefore means adding one entry to the table; its route has to exist separately.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { ArrowLeftIcon } from '@phosphor-icons/react/ArrowLeft'
import { BellIcon } from '@phosphor-icons/react/Bell'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { CalendarBlankIcon } from '@phosphor-icons/react/CalendarBlank'
import { CheckCircleIcon } from '@phosphor-icons/react/CheckCircle'
import { ClockIcon } from '@phosphor-icons/react/Clock'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import { LifebuoyIcon } from '@phosphor-icons/react/Lifebuoy'
import { MegaphoneIcon } from '@phosphor-icons/react/Megaphone'
import { NoteIcon } from '@phosphor-icons/react/Note'
import { PlugsIcon } from '@phosphor-icons/react/Plugs'
import { ShareNetworkIcon } from '@phosphor-icons/react/ShareNetwork'
import { SlidersHorizontalIcon } from '@phosphor-icons/react/SlidersHorizontal'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { UserCircleIcon } from '@phosphor-icons/react/UserCircle'
import { UsersIcon } from '@phosphor-icons/react/Users'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import type { IconGlyph } from '~/ui/icon.ts'
import { Sidebar, SidebarContent, SidebarFooter, SidebarHeader } from '~/ui/sidebar/Sidebar.tsx'
import { SidebarGroup } from '~/ui/sidebar/SidebarGroup.tsx'
import { SidebarMenu } from '~/ui/sidebar/SidebarMenu.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CloseSheetOnNavigation } from '../sidebar/CloseSheetOnNavigation.tsx'
import { SidebarNavItem } from '../sidebar/SidebarNavItem.tsx'
import { UpdateBanner } from '../sidebar/UpdateBanner.tsx'

/**
 * One link in the sidebar.
 */
interface Entry {
  /**
   * A descriptor rather than text, because the table is built once when the module loads, before
   * any component can supply the translation.
   */
  label: MessageDescriptor
  /** Below the workspace's settings. */
  path: string
  /**
   * The component itself, not an element, so that the navigation item decides how to render it.
   */
  Icon: IconGlyph
}

/**
 * Groups and entries appear in the order written here. A path also serves as the React key within
 * its group, so it mustn't occur twice there. Labels and paths are independent, and some differ:
 * "General" leads to `workspace` and "Recap email" to `meetings`. Rewording a label therefore
 * leaves the address alone, whereas changing a path moves the link. The table applies no
 * conditions, so each user is shown the same entries whatever their role or platform.
 */
const GROUPS: { label: MessageDescriptor; entries: Entry[] }[] = [
  {
    label: msg`Personal`,
    entries: [
      { label: msg`Preferences`, path: 'preferences', Icon: SlidersHorizontalIcon },
      { label: msg`Notifications`, path: 'notifications', Icon: BellIcon },
      { label: msg`Profile`, path: 'profile', Icon: UserCircleIcon },
      // The web app's page: the link leads there.
      { label: msg`Integrations`, path: 'integrations', Icon: PlugsIcon },
      { label: msg`Support`, path: 'support', Icon: LifebuoyIcon },
    ],
  },
  {
    label: msg`Workspace`,
    entries: [
      { label: msg`General`, path: 'workspace', Icon: BuildingsIcon },
      { label: msg`Sharing`, path: 'sharing', Icon: ShareNetworkIcon },
      { label: msg`Members`, path: 'members', Icon: UsersIcon },
      { label: msg`Teams`, path: 'teams', Icon: UsersThreeIcon },
      { label: msg`Workday schedule`, path: 'workday', Icon: ClockIcon },
    ],
  },
  {
    label: msg`Meetings`,
    entries: [{ label: msg`Recap email`, path: 'meetings', Icon: EnvelopeSimpleIcon }],
  },
  {
    label: msg`Intelligence`,
    entries: [
      { label: msg`Smart suggestions`, path: 'suggestions', Icon: SparkleIcon },
      { label: msg`Summary templates`, path: 'summary-templates', Icon: NoteIcon },
    ],
  },
  {
    label: msg`Work`,
    entries: [
      { label: msg`Task statuses`, path: 'task-statuses', Icon: CheckCircleIcon },
      { label: msg`Project statuses`, path: 'project-statuses', Icon: KanbanIcon },
      { label: msg`Project updates`, path: 'project-updates', Icon: MegaphoneIcon },
    ],
  },
  {
    label: msg`Scheduling`,
    entries: [{ label: msg`Calendars`, path: 'calendars', Icon: CalendarBlankIcon }],
  },
]

/** Takes the place of the workspace's sidebar on every settings screen. */
export function SettingsNavigation() {
  // Used both for the fixed texts and for the descriptors in the table, so the whole sidebar
  // changes language together.
  const { t } = useLingui()
  // The start of every link here. With the key `acme`, the way back is `/acme` and the profile
  // page is `/acme/settings/profile`. As all settings addresses begin with this root, the link
  // back is marked `exact`, to keep it from being matched by its beginning alone. The key is read
  // on each render, so the links follow when the workspace or its key changes.
  const root = `/${useWorkspace().url_key}`
  return (
    <>
      <CloseSheetOnNavigation />
      <Sidebar aria-label={t`Settings`}>
        <SidebarHeader>
          <SidebarMenu>
            <SidebarNavItem exact Icon={ArrowLeftIcon} href={root}>{t`Back to app`}</SidebarNavItem>
          </SidebarMenu>
        </SidebarHeader>
        <SidebarContent>
          {GROUPS.map(({ label, entries }) => (
            <SidebarGroup key={label.id} label={t(label)}>
              <SidebarMenu>
                {entries.map((entry) => (
                  <SidebarNavItem key={entry.path} Icon={entry.Icon} href={`${root}/settings/${entry.path}`}>
                    {t(entry.label)}
                  </SidebarNavItem>
                ))}
              </SidebarMenu>
            </SidebarGroup>
          ))}
        </SidebarContent>
        <SidebarFooter>
          <UpdateBanner />
        </SidebarFooter>
      </Sidebar>
    </>
  )
}
