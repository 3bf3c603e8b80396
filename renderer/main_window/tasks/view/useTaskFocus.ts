import { useLayoutEffect, useRef, type FocusEvent } from 'react'
import type { Task } from '~/api/index.ts'
import { isInView } from '~/ui/focus/controls.ts'

/**
 * For a list of tasks, whose letters change the one that has the focus. When that leaves the list the focus goes with it, if
 * it can be seen at its new place, or else to the list: never to a task that nobody has come to.
 */
export function useTaskFocus(tasks: readonly Task[]) {
  const list = useRef<HTMLDivElement>(null)
  const focused = useRef<string>(undefined)
  const last = useRef(tasks)
  useLayoutEffect(() => {
    const place = last.current.findIndex(({ id }) => id === focused.current)
    const before = last.current[place - 1]
    last.current = tasks
    if (place < 0 || tasks.some(({ id }) => id === focused.current) || document.activeElement !== document.body) return
    const moved = document.querySelector<HTMLElement>(`[data-task="${focused.current}"]`)
    if (moved && isInView(moved)) return moved.focus({ preventScroll: true })
    // Where the arrow keys lead on.
    list.current!.dataset.after = before?.id ?? ''
    list.current!.focus({ preventScroll: true })
  }, [tasks])
  return {
    ref: list,
    tabIndex: -1,
    onFocus: ({ target }: FocusEvent) =>
      void (focused.current = target.closest<HTMLElement>('[data-task]')?.dataset.task),
    onBlur: () => void (focused.current = undefined),
  }
}
