import type { BaseUIEvent } from '@base-ui/react/types'

const takeAsItComes = (event: BaseUIEvent<React.CompositionEvent<HTMLInputElement>>) => event.preventBaseUIHandler()

/**
 * Makes a search take each letter as it comes. The headless fields hold the text back until a composition ends, but
 * Vietnamese words are composed from their first letter to their last, and the list would stand still all the while.
 */
export const liveComposition = { onCompositionStart: takeAsItComes, onCompositionEnd: takeAsItComes }
