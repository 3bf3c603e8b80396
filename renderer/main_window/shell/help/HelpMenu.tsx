/*
 * Renders a menu whose opening item depends on the current route, and beside it the dialog for the
 * tour picked from that item. A location hook turns the pathname into a tour through
 * `featureTourForPath`; the item hands the tour up to the menu component, which keeps it in state
 * with an open flag. The dialog asks the same hook again to learn when the user has left the area.
 */
import { lazy, Suspense, useEffect, useEffectEvent, useState } from 'react'
import { useLocation } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import { BookOpenIcon } from '@phosphor-icons/react/BookOpen'
import { ChatCircleTextIcon } from '@phosphor-icons/react/ChatCircleText'
import { DownloadSimpleIcon } from '@phosphor-icons/react/DownloadSimple'
import { QuestionIcon } from '@phosphor-icons/react/Question'
import { IconButton } from '~/ui/button/IconButton.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CONTACT_URL, DOWNLOAD_APPS_URL } from '../webPages.ts'
import { featureTourForPath, type FeatureTourSection } from './featureTours.ts'

/** Its markdown is more than all else that a window needs to open. */
const FeatureTourDialog = lazy(() =>
  import('./FeatureTourDialog.tsx').then((module) => ({ default: module.FeatureTourDialog })),
)

/** Help with where the user is, and ways to ask for more. */
export function HelpMenu() {
  const { t } = useLingui()
  // Undefined until a tour is first picked, so the dialog's chunk is not asked for before then.
  // Closing only sets `open` to false and keeps the tour, so the dialog stays mounted and still
  // has its content.
  const [shown, setShown] = useState<{ tour: FeatureTourSection; open: boolean }>()
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger render={<IconButton Icon={QuestionIcon} label={t`Help & resources`} />} />
        <DropdownMenuContent side="top" align="start">
          <FeatureTourItem onShow={(tour) => setShown({ tour, open: true })} />
          <DropdownMenuItem
            Icon={ChatCircleTextIcon}
            render={<a href={CONTACT_URL} target="_blank" rel="noreferrer" aria-label={t`Contact us`} />}
          >
            {t`Contact us`}
          </DropdownMenuItem>
          <DropdownMenuItem
            Icon={DownloadSimpleIcon}
            render={<a href={DOWNLOAD_APPS_URL} target="_blank" rel="noreferrer" aria-label={t`Download apps`} />}
          >
            {t`Download apps`}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {shown && <ShownFeatureTour {...shown} onClose={() => setShown({ ...shown, open: false })} />}
    </>
  )
}

/** The tour of the area in view; some have none. */
function useFeatureTour(): FeatureTourSection | undefined {
  // The workspace prefix is cut off before the lookup: with the key `acme`, `/acme/tasks/12`
  // becomes `/tasks/12`. A path without the prefix is looked up as it stands.
  const root = `/${useWorkspace().url_key}`
  return useLocation({
    select: ({ pathname }) => featureTourForPath(pathname.startsWith(root) ? pathname.slice(root.length) : pathname),
  })
}

function FeatureTourItem({ onShow }: { onShow: (tour: FeatureTourSection) => void }) {
  const { t } = useLingui()
  const tour = useFeatureTour()
  if (!tour) return null
  const featureName = t(tour.menuLabel)
  return (
    <>
      <DropdownMenuItem Icon={BookOpenIcon} onClick={() => onShow(tour)}>
        {t`About ${featureName}`}
      </DropdownMenuItem>
      <DropdownMenuSeparator />
    </>
  )
}

interface ShownFeatureTourProps {
  tour: FeatureTourSection
  open: boolean
  onClose: () => void
}

/** Closes when the user goes on to another area. */
function ShownFeatureTour({ tour, open, onClose }: ShownFeatureTourProps) {
  // Compared by identity, which works because the lookup returns the entries of `FEATURE_TOURS`
  // themselves. Going from `/tasks` to `/tasks/12` yields the same object and leaves the dialog
  // open.
  const isInArea = useFeatureTour() === tour
  // `onClose` is a new function on each render of the menu. As an effect event it is called in its
  // latest form, and the effect runs again only when `isInArea` changes.
  const close = useEffectEvent(onClose)
  useEffect(() => {
    if (!isInArea) close()
  }, [isInArea])
  return (
    <Suspense>
      <FeatureTourDialog tour={tour} open={open} onOpenChange={onClose} />
    </Suspense>
  )
}
