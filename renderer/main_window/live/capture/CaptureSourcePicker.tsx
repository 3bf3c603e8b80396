/*
 * Lets the user choose between all sound and one application as the source of a running capture.
 * The picker works out what is being recorded now and holds the search text; the list inside the
 * menu loads the applications, narrows them by that text and reports a choice back. The choice
 * goes to the recorder, and a failure is shown as a toast. The mark in the list follows the
 * capture, not the click, so it moves once the host reports the new source.
 */
import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { AppWindowIcon } from '@phosphor-icons/react/AppWindow'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { SpeakerHighIcon } from '@phosphor-icons/react/SpeakerHigh'
import * as stylex from '@stylexjs/stylex'
import type { AudioApp, CaptureSource, CaptureState, Desktop } from '~/bridge/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSearch,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { plainLetters } from '~/ui/format/plainLetters.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'

/**
 * Narrowed to the one state in which there is a source, a clock and a connection to show, so the
 * components that take it needn't check the status.
 */
export type RunningCapture = Extract<CaptureState, { status: 'recording' }>

interface CaptureSourcePickerProps {
  recorder: Desktop['recorder']
  capture: RunningCapture
  /**
   * Leaves just the icon; the caption then moves into the tooltip and the accessible name.
   */
  compact: boolean
  side: 'top' | 'bottom'
  /**
   * Tells the surroundings that the menu opens or closes, for those that have to make room for it.
   */
  onOpenChange?: (open: boolean) => void
}

/** Chooses whose sound is recorded: everything, or one application. */
export function CaptureSourcePicker({ recorder, capture, compact, side, onOpenChange }: CaptureSourcePickerProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  // Kept here and not in the list, because the search field stands beside the list and both need
  // it.
  const [search, setSearch] = useState('')
  // A capture that can't hear the application alone goes on with everything.
  const source: CaptureSource = capture.captureInfo.actualTarget.type === 'system' ? { type: 'system' } : capture.source
  // Follows the source worked out above, so after a fall back to all sound it doesn't name an
  // application that isn't recorded alone.
  const label = source.type === 'system' ? t`All apps` : source.name
  const caption = t`Audio source: ${label}`
  const Icon = source.type === 'system' ? SpeakerHighIcon : AppWindowIcon

  const choose = async (next: CaptureSource) => {
    const result = await recorder.setSource(next)
    // A refusal arrives as a result and not as an exception, so it has to be looked for here.
    if (result.type === 'failed') toasts.add({ title: t`Couldn't record this app`, type: 'danger' })
  }
  return (
    <DropdownMenu onOpenChange={onOpenChange}>
      {compact ? (
        <TooltipRoot>
          <TooltipTrigger
            render={
              <DropdownMenuTrigger
                render={<Button variant="ghost" size="sm" rounded Icon={Icon} aria-label={caption} />}
              />
            }
          />
          <TooltipPopup side={side}>{caption}</TooltipPopup>
        </TooltipRoot>
      ) : (
        <DropdownMenuTrigger render={<Button variant="ghost" size="sm" rounded Icon={Icon} IconEnd={CaretDownIcon} />}>
          {label}
        </DropdownMenuTrigger>
      )}
      <DropdownMenuContent side={side} align="start" style={styles.menu}>
        <DropdownMenuSearch value={search} onValueChange={setSearch} placeholder={t`Search apps`} />
        <AudioAppList recorder={recorder} source={source} search={search} onSelect={(next) => void choose(next)} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * The microphone weighs more than sound: an application using both scores 3, the microphone alone
 * 2, playing alone 1, and neither 0. So one that listens silently still comes before one that
 * merely plays music.
 */
const audioAppScore = ({ isUsingMic, isPlayingAudio }: AudioApp): number =>
  2 * Number(isUsingMic) + Number(isPlayingAudio)

/** Those that are most likely the meeting come first. */
export const findAudioApps = (apps: readonly AudioApp[], search: string): AudioApp[] =>
  apps
    .filter(({ name }) => plainLetters(name).includes(plainLetters(search).trim()))
    .toSorted((a, b) => audioAppScore(b) - audioAppScore(a))

/**
 * `source` is what is really recorded, which may differ from what was last chosen.
 */
interface AudioAppListProps {
  recorder: Desktop['recorder']
  source: CaptureSource
  search: string
  onSelect: (source: CaptureSource) => void
}

function AudioAppList({ recorder, source, search, onSelect }: AudioAppListProps) {
  const { t } = useLingui()
  // Has three states: `undefined` while loading, `null` after a failure, and a list. An empty list
  // is an answer too, and must not look like a failure.
  const [apps, setApps] = useState<readonly AudioApp[] | null>()
  useEffect(() => {
    // The second handler turns a rejection into `null`, so the menu can say that loading failed.
    // The list is fetched when this component mounts and isn't kept up to date after that.
    recorder.listApps().then(setApps, () => setApps(null))
  }, [recorder])
  // While loading or after a failure this is empty as well; the message below checks `apps` to
  // tell these apart, and says nothing while loading.
  const found = findAudioApps(apps ?? [], search)
  // Gives `undefined` and not an empty string when neither applies, so the row gets no empty
  // description.
  const describe = ({ isUsingMic, isPlayingAudio }: AudioApp) =>
    [isUsingMic && t`Using microphone`, isPlayingAudio && t`Playing audio`].filter(Boolean).join(' · ') || undefined
  return (
    <>
      {/* Enter takes the first entry, which is what was searched for. */}
      {!search.trim() && (
        <>
          <DropdownMenuCheckboxItem
            checked={source.type === 'system'}
            closeOnClick
            onClick={() => onSelect({ type: 'system' })}
          >
            {t`All apps`}
          </DropdownMenuCheckboxItem>
          <DropdownMenuSeparator />
        </>
      )}
      {apps !== undefined && found.length === 0 && (
        <DropdownMenuItem disabled>{apps ? t`No results` : t`Couldn't load apps`}</DropdownMenuItem>
      )}
      {found.map((app) => (
        <DropdownMenuCheckboxItem
          key={app.pid}
          checked={source.type === 'app' && source.pid === app.pid}
          closeOnClick
          description={describe(app)}
          onClick={() => onSelect({ type: 'app', pid: app.pid, name: app.name })}
        >
          {app.name}
        </DropdownMenuCheckboxItem>
      ))}
    </>
  )
}

// It stays where it is while a search makes its list shorter.
const styles = stylex.create({ menu: { width: 280 } })
