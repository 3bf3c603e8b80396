/*
 * Lets the user rate one AI output with thumbs up or down, and asks for details after a downvote.
 * A press goes to `rate` from `useAiFeedbackRating`, which sends or withdraws the rating and
 * reports back through two callbacks. The downvote callback sets `asking`, which mounts the
 * popover with the details form. The down button's ref is shared with that popover, which takes
 * its position from the button and gives the focus back to it.
 */
import { useRef, useState, type Ref, type RefObject } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ThumbsDownIcon } from '@phosphor-icons/react/ThumbsDown'
import { ThumbsUpIcon } from '@phosphor-icons/react/ThumbsUp'
import type { AiFeedback, AiFeedbackTarget } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { PlacedDialog, useDialogPlace } from '~/ui/dialog/DialogHost.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { Row } from '~/ui/layout/Row.tsx'
import { Popover, PopoverContent } from '~/ui/popover/Popover.tsx'
import { useFailureToast } from '../core/errors/useFailureToast.ts'
import { useAiFeedbackRating } from './aiFeedback.ts'
import { AiFeedbackDetailsForm } from './AiFeedbackDetailsForm.tsx'

export interface FeedbackIconButtonProps {
  label: string
  Icon: IconGlyph
  selected: boolean
  disabled: boolean
  onClick: () => void
  ref?: Ref<HTMLButtonElement>
}

/**
 * `label` and `selected` are taken out because each feeds two props. The rest, `ref` included,
 * goes on to the button unchanged.
 */
export const FeedbackIconButton = ({ selected, label, ...others }: FeedbackIconButtonProps) => (
  // Disabled while a rating is sent, it keeps the focus for whoever came here by keyboard.
  <Button
    variant="ghost"
    size="xs"
    aria-label={label}
    // A long chat has hundreds of these.
    data-hint={label}
    focusableWhenDisabled
    aria-pressed={selected}
    iconWeight={selected ? 'fill' : 'regular'}
    {...others}
  />
)

export interface AiFeedbackButtonsProps {
  feedback: AiFeedback | null
  target: AiFeedbackTarget
}

/** Rates what the assistant wrote. Whoever finds it unhelpful may say why. */
export function AiFeedbackButtons({ feedback, target }: AiFeedbackButtonsProps) {
  const { t } = useLingui()
  const showFailure = useFailureToast()
  /** Nothing until it has been asked once. */
  const [asking, setAsking] = useState<boolean>()
  const downButton = useRef<HTMLButtonElement>(null)
  // `onDownvote` runs as soon as the request is on its way, so the popover opens without waiting
  // for the answer.
  const { rating, loading, rate } = useAiFeedbackRating(
    { feedback, target },
    { onDownvote: () => setAsking(true), onError: (error) => showFailure(t`Couldn't save feedback`, error) },
  )
  return (
    <Row gap="half">
      <FeedbackIconButton
        label={t`Helpful`}
        Icon={ThumbsUpIcon}
        selected={rating === 'up'}
        disabled={loading}
        onClick={() => void rate('up')}
      />
      <FeedbackIconButton
        ref={downButton}
        label={t`Not helpful`}
        Icon={ThumbsDownIcon}
        selected={rating === 'down'}
        disabled={loading}
        onClick={() => void rate('down')}
      />
      {asking !== undefined && (
        <FeedbackDetails target={target} button={downButton} open={asking} onOpenChange={setAsking} />
      )}
    </Row>
  )
}

interface FeedbackDetailsProps {
  target: AiFeedbackTarget
  button: RefObject<HTMLButtonElement | null>
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** What it is about may be written anew meanwhile, and take the button with it. */
function FeedbackDetails({ target, button, open, onOpenChange }: FeedbackDetailsProps) {
  const place = useDialogPlace()
  // The state initializer makes one anchor for the popover's whole life, and `last` lives in its
  // closure. If the button stood at x 120, y 400 and is then removed, the ref is null and the
  // anchor goes on answering with 120, 400, so the popover stays where it was. Without `last`
  // there would be no rectangle left to place it by.
  const [anchor] = useState(() => {
    let last = new DOMRect()
    return {
      // A getter, so that the ref is read at each access and not once when the anchor is made.
      get contextElement() {
        return button.current ?? undefined
      },
      getBoundingClientRect: () => (last = button.current?.getBoundingClientRect() ?? last),
    }
  })
  // The popover's own closing and the form's `onClose` both come through here, so the dialog place
  // hears of either.
  const change = (next: boolean) => {
    onOpenChange(next)
    if (!next) place.onClose()
  }
  return (
    <PlacedDialog place={place}>
      <Popover open={open} onOpenChange={change}>
        <PopoverContent anchor={anchor} align="start" finalFocus={button}>
          <AiFeedbackDetailsForm target={target} onClose={() => change(false)} />
        </PopoverContent>
      </Popover>
    </PlacedDialog>
  )
}
