/*
 * Shows a small card with an arrow above an anchor element, without interrupting what the user is
 * doing there. The caller owns the open state: the popover merely asks to be closed through
 * onClose, and stays until the open prop changes. The request comes from the X button directly, or
 * from the popover root for the reasons that are let through. While a transcript is being
 * corrected, a style hides the card without closing it.
 */
import type { ReactNode, RefObject } from 'react'
import { Popover as BasePopover } from '@base-ui/react/popover'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, layers, radii, shadows, spacing } from '~/ui/tokens.stylex'

export interface ChatHintPopoverProps {
  open: boolean
  /** What it points at. */
  anchor: RefObject<Element | null>
  /**
   * The caller must set open to false here, or the card stays.
   */
  onClose: () => void
  /**
   * Labels the X button. It is passed in because the card holds no text of its own.
   */
  dismissLabel: string
  media?: ReactNode
  title: ReactNode
  children: ReactNode
  /**
   * Stands below the text. Pressing it closes nothing by itself, so its own handler has to.
   */
  action?: ReactNode
}

/** It takes no focus, and a press elsewhere leaves it open: the user was doing something else. */
export function ChatHintPopover(props: ChatHintPopoverProps) {
  const { open, anchor, onClose, dismissLabel, media, title, children, action } = props
  return (
    <BasePopover.Root
      open={open}
      onOpenChange={(next, { reason }) => {
        // Two reasons to close are dropped, a press outside and the loss of focus. Others, such as
        // the Escape key, still reach onClose. As open is controlled, dropping a request is enough
        // to keep the card up.
        if (!next && reason !== 'outside-press' && reason !== 'focus-out') onClose()
      }}
    >
      <BasePopover.Portal>
        <BasePopover.Positioner
          anchor={anchor}
          side="top"
          align="end"
          sideOffset={8}
          {...stylex.props(styles.positioner)}
        >
          <BasePopover.Popup
            role="status"
            initialFocus={false}
            finalFocus={false}
            {...stylex.props(typographyStyles.body3, styles.popup)}
          >
            <BasePopover.Arrow {...stylex.props(styles.arrow)}>
              <svg width="20" height="10" viewBox="0 0 20 10" aria-hidden>
                <path d="M0 0 10 10 20 0Z" {...stylex.props(styles.shape)} />
              </svg>
            </BasePopover.Arrow>
            {media && <div {...stylex.props(styles.media)}>{media}</div>}
            <Row gap="sm" align="start">
              <Column fill="horizontal" gap="half">
                <Text variant="label2" color="textPrimary">
                  {title}
                </Text>
                <Text variant="body3" color="textSecondary">
                  {children}
                </Text>
              </Column>
              <IconButton Icon={XIcon} size="xs" label={dismissLabel} onClick={onClose} />
            </Row>
            {action}
          </BasePopover.Popup>
        </BasePopover.Positioner>
      </BasePopover.Portal>
    </BasePopover.Root>
  )
}

/**
 * The positioner hides by display alone, so the popover stays open and mounted meanwhile. As soon
 * as no element with data-edit-bar is left in the body, the card is back without any state having
 * changed.
 */
const styles = stylex.create({
  positioner: {
    zIndex: layers.zIndexFloating,
    // It would lie over the buttons of who corrects a transcript.
    display: { default: null, ':is(body:has([data-edit-bar]) *)': 'none' },
  },
  popup: {
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'stretch',
    gap: spacing.md,
    boxSizing: 'border-box',
    width: 304,
    padding: spacing.lg,
    outline: 'none',
    backgroundColor: colors.bgElevated,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.xl,
    boxShadow: shadows.shadowLg,
  },
  media: { overflow: 'hidden', borderRadius: radii.lg },
  arrow: { bottom: -9 },
  shape: { fill: colors.bgElevated, stroke: colors.border },
})
