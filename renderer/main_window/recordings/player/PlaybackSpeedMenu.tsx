/*
 * Shows the current playback rate on a button that opens a menu of the rates in PLAYBACK_RATES. A
 * choice goes to the player's setPlaybackRate, and the label and the check mark follow once the
 * player's state brings the new playbackRate back. No rate is held here, so a change made
 * elsewhere shows as well.
 */
import { useLingui } from '@lingui/react/macro'
import { GaugeIcon } from '@phosphor-icons/react/Gauge'
import { Button } from '~/ui/button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { UnseenText } from '~/ui/text/UnseenText.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { PLAYBACK_RATES } from '../recordingVocabulary.ts'
import type { RecordingPlayerState } from './RecordingPlayer.ts'

type PlaybackSpeedMenuProps = {
  player: Pick<RecordingPlayerState, 'playbackRate' | 'isFullscreen' | 'container' | 'setPlaybackRate'>
}

export function PlaybackSpeedMenu({ player }: PlaybackSpeedMenuProps) {
  const { t, i18n } = useLingui()
  const { playbackRate, isFullscreen, container, setPlaybackRate } = player
  // Formats by the locale, so the decimal sign of 1.5 may differ between languages.
  const write = (rate: number) => `${i18n.number(rate)}×`
  // At any rate but 1 the button takes the secondary variant, so a changed speed stands out. The
  // check mark needs an exact match: at a rate outside PLAYBACK_RATES no item is checked.
  return (
    <DropdownMenu>
      <TooltipRoot>
        <TooltipTrigger
          render={
            <DropdownMenuTrigger
              render={<Button variant={playbackRate === 1 ? 'ghost' : 'secondary'} size="sm" Icon={GaugeIcon} />}
            />
          }
        >
          <UnseenText>{t`Playback speed`}</UnseenText>
          {write(playbackRate)}
        </TooltipTrigger>
        <TooltipPopup>{t`Playback speed`}</TooltipPopup>
      </TooltipRoot>
      {/* In fullscreen nothing outside the player can be seen. */}
      <DropdownMenuContent align="end" container={isFullscreen ? container : undefined}>
        {PLAYBACK_RATES.map((rate) => (
          <DropdownMenuCheckboxItem
            key={rate}
            checked={rate === playbackRate}
            onCheckedChange={() => setPlaybackRate(rate)}
          >
            {write(rate)}
          </DropdownMenuCheckboxItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
