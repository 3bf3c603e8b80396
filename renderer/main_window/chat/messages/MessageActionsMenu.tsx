/*
 * Wraps an element in a context menu whose entries follow from the handlers that are passed: a
 * handler left out means no entry. Actions is a component of its own, so it can use the
 * translation hook, and it hands the finished list to the menu function it was given.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { ActionContextMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'

interface MessageActions {
  onEdit?: () => void
  onRetry?: () => void
  onCopy?: () => void
  /** An answer is on its way: the message can only be copied. */
  disabled: boolean
}

export interface MessageActionsMenuProps extends MessageActions {
  /** What opens the menu. */
  render: ReactElement
}

/** What can be done with a message, at the pointer. */
export const MessageActionsMenu = ({ render, ...actions }: MessageActionsMenuProps) => (
  <ActionContextMenu actions={(menu) => <Actions menu={menu} {...actions} />}>{render}</ActionContextMenu>
)

function Actions({ menu, onEdit, onRetry, onCopy, disabled }: MessageActions & { menu: RenderMenu }) {
  const { t } = useLingui()
  const actions: MenuAction[] = []
  // The order of these lines is the order of the entries. While disabled is set, retry and edit
  // stay visible but can't be chosen; copy doesn't take the flag.
  if (onRetry) actions.push({ key: 'retry', label: t`Retry`, Icon: ArrowClockwiseIcon, disabled, onClick: onRetry })
  if (onEdit) actions.push({ key: 'edit', label: t`Edit`, Icon: PencilSimpleIcon, disabled, onClick: onEdit })
  if (onCopy) actions.push({ key: 'copy', label: t`Copy`, Icon: CopyIcon, onClick: onCopy })
  // With no handler at all, one disabled entry says so, and the list is never empty.
  if (actions.length === 0) actions.push({ key: 'none', label: t`No actions available`, disabled: true })
  return menu(actions)
}
