/*
 * Puts a rendered card into each element that the controller lists, so the cards follow the files
 * as they come, change and go.
 */
import { useSyncExternalStore, type ReactNode } from 'react'
import { createPortal } from 'react-dom'
import type { EmbeddedFile } from '../editorProps.ts'
import type { BlockController } from './BlockController.ts'

type FilePortalsProps = { controller: BlockController; renderFile: (file: EmbeddedFile) => ReactNode }

/** Draws the card of every file in the text. */
export function FilePortals({ controller, renderFile }: FilePortalsProps) {
  // `getFiles` has to return the same array until the files change, or React would keep rendering.
  const files = useSyncExternalStore(controller.subscribe, controller.getFiles)
  return files.map(({ element, url, name }) => createPortal(renderFile({ url, name }), element))
}
