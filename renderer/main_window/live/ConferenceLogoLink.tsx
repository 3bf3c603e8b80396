/*
 * Shows the logo of a meeting's service as a small link with a tooltip. The address alone decides
 * which service it is, through `conferenceFromUrl`, and the same translated label names the link
 * for screen readers and fills the tooltip.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { conferenceFromUrl } from './conferences.ts'

/** Opens a meeting in the browser. Nothing for a link of no known service. */
export function ConferenceLogoLink({ url }: { url: string }) {
  const { t } = useLingui()
  const conference = conferenceFromUrl(url)
  if (!conference) return null
  // The service's name is translated first, then set into the sentence, so translators can place
  // it where their language needs it.
  const providerName = t(conference.label)
  const label = t`Join ${providerName}`
  return (
    <TooltipRoot>
      <TooltipTrigger
        render={
          <Button
            variant="ghost"
            size="sm"
            iconOnly
            nativeButton={false}
            aria-label={label}
            render={<a href={url} target="_blank" rel="noreferrer" />}
          >
            <img src={conference.logo} alt="" aria-hidden {...stylex.props(styles.logo)} />
          </Button>
        }
      />
      <TooltipPopup>{label}</TooltipPopup>
    </TooltipRoot>
  )
}

/**
 * Logos of different shapes keep their proportions within 14 pixels of height.
 */
const styles = stylex.create({
  logo: { display: 'block', maxWidth: '100%', maxHeight: 14, objectFit: 'contain' },
})
