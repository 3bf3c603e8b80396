import { DropdownMenuTrigger } from '../menu/DropdownMenu.tsx'
import { PageMenuButton, type PageMenuLabel } from './PageMenuButton.tsx'

export type PageMenuTriggerProps = PageMenuLabel

/** Opens the menu of a page's or a row's actions, inside its `DropdownMenu`. */
export function PageMenuTrigger(props: PageMenuTriggerProps) {
  return <DropdownMenuTrigger render={<PageMenuButton {...props} />} />
}
