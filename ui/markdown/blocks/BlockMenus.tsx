/*
 * Watches three parts of the block controller's state and draws a menu for each one that is set:
 * the slash menu, the table menu and the tone menu of a callout. The add button and the block
 * actions menu go through a portal into the controller's handle element, so React draws them while
 * the controller holds the element they sit in. Choices go back through controller methods or
 * editor actions, and the menus are drawn again when the controller's state changes.
 */
import { useLayoutEffect, useMemo, useSyncExternalStore } from 'react'
import type { Editor } from '@milkdown/core'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { createPortal } from 'react-dom'
import { Button } from '../../button/Button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
} from '../../menu/DropdownMenu.tsx'
import { CALLOUT_TONES, type BlockLabels } from '../blockLabels.ts'
import type { BlockMenuItem, UploadAttachment } from '../editorProps.ts'
import { BlockActionsMenu } from './BlockActionsMenu.tsx'
import type { BlockController, CalloutMenuRequest } from './BlockController.ts'
import { BLOCK_ITEMS, labelled, uploadBlockItems } from './blockItems.ts'
import { SlashMenu } from './SlashMenu.tsx'
import { TableMenu } from './TableMenu.tsx'

type BlockMenusProps = {
  editor: Editor
  controller: BlockController
  labels: BlockLabels
  upload?: UploadAttachment
  extraItems?: BlockMenuItem[]
}

/** The menus of an editable block editor. */
export function BlockMenus({ editor, controller, labels, upload, extraItems }: BlockMenusProps) {
  const menu = useSyncExternalStore(controller.subscribe, controller.getMenu)
  const table = useSyncExternalStore(controller.subscribe, controller.getTable)
  const calloutMenu = useSyncExternalStore(controller.subscribe, controller.getCalloutMenu)
  // Node views read `controller.labels` when they draw their buttons, so new labels are handed
  // over before the browser paints.
  useLayoutEffect(() => {
    controller.setLabels(labels)
  }, [controller, labels])
  // The order here is the order in the menu: the fixed blocks, then the upload items if `upload`
  // is given, then the caller's own.
  const items = useMemo(
    () => [
      ...labelled(BLOCK_ITEMS, labels),
      ...(upload ? labelled(uploadBlockItems(upload), labels) : []),
      ...(extraItems ?? []),
    ],
    [labels, upload, extraItems],
  )
  return (
    <>
      {menu && <SlashMenu {...{ editor, controller, menu, items }} label={labels.blockMenu} />}
      {table && <TableMenu {...{ editor, table, labels }} />}
      {calloutMenu && (
        <ToneMenu request={calloutMenu} labels={labels} onClose={() => controller.setCalloutMenu(null)} />
      )}
      {createPortal(
        <>
          <Button
            variant="ghost"
            size="xs"
            Icon={PlusIcon}
            aria-label={labels.addBlock}
            onClick={controller.addBlock}
          />
          <BlockActionsMenu {...{ editor, controller, labels }} />
        </>,
        controller.handle.element,
      )}
    </>
  )
}

type ToneMenuProps = { request: CalloutMenuRequest; labels: BlockLabels; onClose: () => void }

/**
 * It is open for as long as it is mounted. Closing it means clearing the request in the
 * controller, which unmounts it.
 */
function ToneMenu({ request, labels, onClose }: ToneMenuProps) {
  return (
    <DropdownMenu open onOpenChange={(open) => !open && onClose()}>
      <DropdownMenuContent anchor={request.anchor}>
        <DropdownMenuRadioGroup
          value={request.tone}
          onValueChange={(tone) => {
            request.setTone(tone)
            onClose()
          }}
        >
          {CALLOUT_TONES.map((tone) => (
            <DropdownMenuRadioItem key={tone} value={tone}>
              {labels.tones[tone]}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
