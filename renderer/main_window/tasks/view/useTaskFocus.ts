import { useEffect, useRef } from 'react'
import { isInView } from '~/ui/focus/controls.ts'
import { isUsed } from '~/ui/focus/keyPlaces.ts'
import { tasksIn } from './moveAmongTasks.ts'

/** Where the last task with the focus stood, also on an earlier visit: it may have moved or gone since. */
let lastPlace = { address: '', x: 0, y: 0 }

function centreOf(task: Element) {
  const { x, y, width, height } = task.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

/** The task in view that stands where the last one did, or the first. */
function findTask(lanes: Element): HTMLElement | undefined {
  const place = lastPlace.address === location.href ? lastPlace : { x: 0, y: 0 }
  const distance = (task: Element) => Math.hypot(centreOf(task).x - place.x, centreOf(task).y - place.y)
  const tasks = tasksIn(lanes).filter(isInView)
  return tasks.sort((a, b) => distance(a) - distance(b))[0]
}

/** What has the focus when nothing has, and what may have it on the way here. None of them needs these keys itself. */
const AROUND =
  ':is(body, main, [data-scroller], [data-active], button:not([role])):not([role$=dialog] *, [role=complementary] *)'

/** The keyboard finds its way to the tasks of a view by itself. Put the ref on the element around them. */
export function useTaskFocus() {
  const view = useRef<HTMLDivElement>(null)

  useEffect(() => {
    const lanes = view.current!

    const remember = ({ target }: FocusEvent) => {
      const task = (target as Element).closest<HTMLElement>('[data-task]')
      if (task) lastPlace = { address: location.href, ...centreOf(task) }
    }

    const handleKey = (event: KeyboardEvent) => {
      const { key, target } = event
      if (isUsed(event) || event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return
      const isAround = target instanceof Element && target.matches(AROUND)
      if (isAround && (key === 'ArrowDown' || key === 'ArrowUp')) {
        findTask(lanes)?.focus()
      } else if (key.toLowerCase() === 'c' && (isAround || lanes.contains(target as Node))) {
        document.querySelector<HTMLElement>('[data-key="C"]')?.click()
      } else return
      event.preventDefault()
    }

    const listening = new AbortController()
    const { signal } = listening
    lanes.addEventListener('focusin', remember, { signal })
    // Before the window, which leads into any list.
    document.addEventListener('keydown', handleKey, { signal })
    return () => listening.abort()
  }, [])

  return view
}
