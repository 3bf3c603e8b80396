/*
 * Gives a meeting prep its actions menu, which holds a single action that copies a link to the
 * prep's page. The menu is named after the event, or after a fallback text when the event has no
 * title.
 */
import { useLingui } from '@lingui/react/macro'
import { LinkIcon } from '@phosphor-icons/react/Link'
import type { MeetingPrep } from '~/api/index.ts'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import { ActionMenu } from '~/ui/menu/ActionMenu.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { meetingPrepPath } from '../../../core/links.ts'
import { useWorkspace } from '../../../core/session/session.ts'

export function MeetingPrepActionsMenu({ meetingPrep: { id, event } }: { meetingPrep: MeetingPrep }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { url_key } = useWorkspace()
  return (
    <ActionMenu
      label={t`Meeting prep actions`}
      name={event.title ?? t`Untitled event`}
      actions={(menu) =>
        menu([
          {
            key: 'copy-link',
            label: t`Copy link`,
            Icon: LinkIcon,
            // The click handler doesn't wait for the copying, and void marks that as intended. The
            // toasts are passed along for copyLink to use.
            onClick: () => void copyLink(meetingPrepPath(url_key, id), t, toasts),
          },
        ])
      }
    />
  )
}
