/*
 * Collects named examples of the tooltip components. Each is a function that returns its layout,
 * so nothing is rendered until one is called.
 */
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Text } from '../text/Text.tsx'
import { InfoTooltip } from './InfoTooltip.tsx'
import { Tooltip, TooltipRoot, TooltipTrigger } from './Tooltip.tsx'
import { TooltipPopup } from './TooltipPopup.tsx'

/**
 * Long enough to pass the 280px limit of the popup, so the examples with it show wrapping.
 */
const LONG = 'Everyone in the workspace can find this recording, unless it is shared with named people alone.'

export const stories: Stories = {
  // Right and bottom get an arrow, top and left don't, so one row shows both forms.
  Sides: () => (
    <Row gap="md">
      {(['top', 'right', 'bottom', 'left'] as const).map((side) => (
        <TooltipRoot key={side}>
          <TooltipTrigger render={<Button variant="outline">{side}</Button>} />
          <TooltipPopup side={side} arrow={side === 'right' || side === 'bottom'}>
            On the {side}
          </TooltipPopup>
        </TooltipRoot>
      ))}
    </Row>
  ),
  // Held open, so all four arrows can be compared without hovering. The wide gap leaves room for
  // the popups that open sideways between the buttons.
  Arrows: () => (
    <Row gap="xl7" justify="center" paddingBlock="xl4">
      {(['top', 'right', 'bottom', 'left'] as const).map((side) => (
        <TooltipRoot key={side} open>
          <TooltipTrigger render={<Button variant="outline" Icon={PlusIcon} aria-label={side} />} />
          <TooltipPopup side={side} arrow>
            {side}
          </TooltipPopup>
        </TooltipRoot>
      ))}
    </Row>
  ),
  'Around other content': () => (
    <Row gap="md" align="center">
      <Tooltip content={LONG}>
        <Text variant="body2">Rest here</Text>
      </Tooltip>
      <InfoTooltip content={LONG} />
      <Tooltip content="Only owners can invite people">
        <Button disabled>Invite</Button>
      </Tooltip>
    </Row>
  ),
}
