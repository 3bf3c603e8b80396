/*
 * Shows the signed-in user on a button of the sidebar, and opens a menu above it with what
 * concerns the account. The user comes from the session, the right to invite from the workspace
 * and the language from its own preference. Each entry passes its press on to one of the hooks or
 * is a link, so the component keeps no state of its own.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretUpDownIcon } from '@phosphor-icons/react/CaretUpDown'
import { DownloadSimpleIcon } from '@phosphor-icons/react/DownloadSimple'
import { SignOutIcon } from '@phosphor-icons/react/SignOut'
import { UserPlusIcon } from '@phosphor-icons/react/UserPlus'
import * as stylex from '@stylexjs/stylex'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { SidebarHeaderButton } from '~/ui/sidebar/SidebarHeaderButton.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useLogOut } from '../../core/auth/useLogOut.ts'
import { LanguageSubmenu } from '../../core/locale/LanguageMenu.tsx'
import { useLanguagePreference } from '../../core/locale/languages.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useSession, useWorkspace } from '../../core/session/session.ts'
import { useFrameDialogs } from '../FrameDialogs.tsx'
import { DOWNLOAD_APPS_URL } from '../webPages.ts'

/** Says who is signed in, and holds what concerns the account. */
export function AccountMenu() {
  const { t } = useLingui()
  const { name, email, avatar_url } = useSession().session.user
  // Belongs to the workspace and not to the user, so the invite entry can come and go with a
  // change of workspace. Without can_update it is left out rather than disabled.
  const { capabilities } = useWorkspace()
  const { language, changeLanguage } = useLanguagePreference()
  // The invite dialog is opened through the frame. This menu draws no dialog of its own that would
  // go away with the menu's content.
  const { inviteMembers } = useFrameDialogs()
  const logOut = useLogOut()
  // One element is used in two places, the trigger and the head of the menu; React mounts a
  // separate avatar for each.
  const avatar = <Avatar size="sm" name={name} src={avatar_url} />

  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <SidebarHeaderButton
            aria-label={t`Account menu`}
            leading={avatar}
            title={name}
            description={email}
            TrailingIcon={CaretUpDownIcon}
          />
        }
      />
      <DropdownMenuContent side="top" align="start">
        <div {...stylex.props(styles.header)}>
          {avatar}
          <div {...stylex.props(styles.names)}>
            <Text variant="label2" truncate>
              {name}
            </Text>
            <Text variant="body3" color="textTertiary" truncate>
              {email}
            </Text>
          </div>
        </div>
        <DropdownMenuSeparator />
        {capabilities.can_update && (
          <DropdownMenuItem Icon={UserPlusIcon} onClick={() => inviteMembers()}>
            {t`Invite teammates`}
          </DropdownMenuItem>
        )}
        <LanguageSubmenu value={language} onValueChange={changeLanguage} />
        <DropdownMenuItem Icon={DownloadSimpleIcon} render={<AppLink href={DOWNLOAD_APPS_URL} />}>
          {t`Download apps`}
        </DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem Icon={SignOutIcon} variant="danger" onClick={() => void logOut()}>
          {t`Log out`}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * The maximum width keeps a long email from widening the menu. minWidth: 0 lets the column of
 * names shrink below the width of its text, which a flex item doesn't do by default; without it
 * the truncation would have nothing to cut.
 */
const styles = stylex.create({
  header: { display: 'flex', alignItems: 'center', gap: spacing.md, padding: spacing.md, maxWidth: 280 },
  names: { display: 'flex', flexDirection: 'column', minWidth: 0 },
})
