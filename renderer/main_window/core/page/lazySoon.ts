import { lazy, type ComponentType } from 'react'

const DELAY = 1500

/** For what a page needs only after a press: the page shows without it, and it is there before anyone can ask for it. */
export function lazySoon<Props>(load: () => Promise<ComponentType<Props>>) {
  let loaded: Promise<{ default: ComponentType<Props> }> | undefined
  const loadOnce = () => (loaded ??= load().then((component) => ({ default: component })))
  // A failure shows where the component is used.
  setTimeout(() => void loadOnce().catch(() => {}), DELAY)
  return lazy(loadOnce)
}
