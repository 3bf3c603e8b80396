import { createElement, lazy, useState, type ComponentType } from 'react'

const DELAY = 1500

/** For what a page needs only after a press: the page shows without it, and it is there before anyone can ask for it. */
export function lazySoon<Props extends object>(load: () => Promise<ComponentType<Props>>): ComponentType<Props> {
  let Loaded: ComponentType<Props> | undefined
  let loading: Promise<{ default: ComponentType<Props> }> | undefined
  const loadOnce = () => (loading ??= load().then((component) => ({ default: (Loaded = component) })))
  // A failure shows where the component is used.
  setTimeout(() => void loadOnce().catch(() => {}), DELAY)
  const Late = lazy(loadOnce)
  // `lazy` draws it some frames late also once its code is there, and a form would miss the first letters.
  return function Soon(props) {
    const [Component] = useState(() => Loaded ?? Late)
    return createElement(Component, props)
  }
}
