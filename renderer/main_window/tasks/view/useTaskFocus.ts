import { useEffect, useRef } from 'react'
import { isInView } from '~/ui/focus/lostPlace.ts'
import { tasksIn } from './moveAmongTasks.ts'

/** Where the last task with the focus stood, also on an earlier visit: it may have moved or gone since. */
let lastPlace = { address: '', x: 0, y: 0 }

function centreOf(task: Element) {
  const { x, y, width, height } = task.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

/** How far all that it stands in is scrolled. */
function scrollOf(task: Element): number {
  let sum = 0
  for (let each = task.parentElement; each; each = each.parentElement) sum += each.scrollTop + each.scrollLeft
  return sum
}

/** Observes the task that has the focus: a sorted list takes it to another place when it is changed, and the user along. */
function keepInView(): IntersectionObserver {
  let scrolledTo = 0
  return new IntersectionObserver(([entry]) => {
    const { isIntersecting, target } = entry!
    const hasMoved = !isIntersecting && scrollOf(target) === scrolledTo
    if (hasMoved && target.contains(document.activeElement)) target.scrollIntoView({ block: 'nearest' })
    scrolledTo = scrollOf(target)
  })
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
    const sight = keepInView()

    const remember = ({ target }: FocusEvent) => {
      const task = (target as Element).closest<HTMLElement>('[data-task]')
      if (!task) return
      lastPlace = { address: location.href, ...centreOf(task) }
      sight.disconnect()
      sight.observe(task)
    }

    const handleKey = (event: KeyboardEvent) => {
      const { key, target } = event
      if (event.defaultPrevented || event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return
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
    window.addEventListener('keydown', handleKey, { signal })
    return () => {
      listening.abort()
      sight.disconnect()
    }
  }, [])

  return view
}
