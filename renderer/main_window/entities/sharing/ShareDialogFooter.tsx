/*
 * Closes the share dialog or saves it, and copies links to the item. What the main button does
 * depends on whether the caller passes something to save, and what the link button does depends on
 * whether the item has a public page. Copying works apart from saving: it uses the paths that were
 * passed in and leaves the permissions alone.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { LinkIcon } from '@phosphor-icons/react/Link'
import { Button } from '~/ui/button/Button.tsx'
import { copyLink } from '~/ui/clipboard/clipboard.ts'
import { DialogClose, DialogFooter } from '~/ui/dialog/Dialog.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { shareLinkOptions } from './shareLinkOptions.ts'

export interface ItemLinks {
  /** The item's path in the workspace's app. */
  link: string
  /** The path of its public page, if it has one. */
  sharedLink?: string
}

export interface ShareDialogFooterProps extends ItemLinks {
  /** What there is to save; without it "Done" only closes. */
  save?: { submit: () => void; isPending: boolean }
}

export function ShareDialogFooter({ save, ...links }: ShareDialogFooterProps) {
  const { t } = useLingui()
  // Only the button without changes is a DialogClose. The other one submits and leaves the dialog
  // open, showing its loading state while the request is pending.
  return (
    <DialogFooter>
      <Row fill="horizontal">
        <ShareLinkMenu {...links} />
      </Row>
      {save ? (
        <Button loading={save.isPending} onClick={save.submit}>{t`Done`}</Button>
      ) : (
        <DialogClose render={<Button />}>{t`Done`}</DialogClose>
      )}
    </DialogFooter>
  )
}

function ShareLinkMenu({ link, sharedLink }: ItemLinks) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { name: workspaceName } = useWorkspace()
  // The promise is not waited for; copyLink gets the translation and the toasts to work with.
  const copy = (path: string) => void copyLink(path, t, toasts)
  // With a single link there is nothing to choose, so a click copies it directly.
  if (!sharedLink) {
    return (
      <Button variant="outline" Icon={LinkIcon} onClick={() => copy(link)}>
        {t`Copy link`}
      </Button>
    )
  }
  // Each option brings its own link, so the item copies option.link and not the workspace path
  // from the props.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <Button variant="outline" Icon={LinkIcon} IconEnd={CaretDownIcon}>
            {t`Copy link`}
          </Button>
        }
      />
      <DropdownMenuContent align="start">
        {shareLinkOptions(t, { workspaceName, workspaceLink: link, sharedLink }).map((option) => (
          <DropdownMenuItem
            key={option.key}
            Icon={option.Icon}
            description={option.description}
            onClick={() => copy(option.link)}
          >
            {option.label}
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
