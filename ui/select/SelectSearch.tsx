import { Combobox } from '@base-ui/react/combobox'
import { liveComposition } from '../popover/liveComposition.ts'
import { PopupSearch, type PopupSearchProps } from '../popover/PopupSearch.tsx'
import { useSelect } from './selectContext.ts'

export type SelectSearchProps = PopupSearchProps & { value: string }

/** The search at the top of the list. The caller keeps its text and filters the options by it. */
export function SelectSearch(props: SelectSearchProps) {
  const { searchable } = useSelect()
  const search = <PopupSearch aria-label={props.placeholder} {...props} />
  // The combobox brings its own value, which runs ahead of ours while a word is being composed, and its own focus.
  const { value: _text, ...others } = props
  return searchable ? (
    <Combobox.Input
      {...liveComposition}
      render={<PopupSearch aria-label={props.placeholder} {...others} autoFocus={false} />}
    />
  ) : (
    search
  )
}
