import { useState } from 'react'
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
import { FeatureTourDialog } from './FeatureTourDialog.tsx'
import { featureTourForPath, type FeatureTourSection } from './featureTours.ts'

/** Help with where the user is, and ways to ask for more. */
export function HelpMenu() {
  const { t } = useLingui()
  const root = `/${useWorkspace().url_key}`
  const path = useLocation({ select: ({ pathname }) => pathname })
  const tour = featureTourForPath(path.startsWith(root) ? path.slice(root.length) : path)
  // The tour itself, so that the next area doesn't open its own.
  const [shown, setShown] = useState<FeatureTourSection | null>(null)
  const featureName = tour ? t(tour.menuLabel) : ''
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger render={<IconButton Icon={QuestionIcon} label={t`Help & resources`} />} />
        <DropdownMenuContent side="top" align="start">
          {tour && (
            <>
              <DropdownMenuItem Icon={BookOpenIcon} onClick={() => setShown(tour)}>
                {t`About ${featureName}`}
              </DropdownMenuItem>
              <DropdownMenuSeparator />
            </>
          )}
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
      {tour && <FeatureTourDialog tour={tour} open={shown === tour} onOpenChange={() => setShown(null)} />}
    </>
  )
}
