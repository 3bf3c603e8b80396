/*
 * Gives an address without a screen an empty state inside the window, with one way out to `/`. The
 * button is drawn as an `AppLink`, which is why `nativeButton` is false: no real button element
 * stands underneath.
 */
import { CompassIcon } from '@phosphor-icons/react/Compass'
import { Trans, useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { DocumentTitle } from '../window/DocumentTitle.tsx'
import { InWindow } from '../window/WindowShell.tsx'
import { AppLink } from './AppLink.tsx'

export function NotFoundView() {
  const { t } = useLingui()
  return (
    <InWindow>
      <DocumentTitle title={t`Page not found`} />
      <EmptyState
        media={{ Icon: CompassIcon }}
        title={t`Page not found`}
        description={t`The link may be incomplete, or made for a newer version.`}
        action={
          <Button variant="outline" nativeButton={false} render={<AppLink href="/" />}>
            <Trans>Go to the start page</Trans>
          </Button>
        }
      />
    </InWindow>
  )
}
