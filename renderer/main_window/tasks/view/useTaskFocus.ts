import { useEffect, useRef } from 'react'

/** Where the last task with the focus stood, also on an earlier visit: it may have moved or gone since. */
let lastPlace = { address: '', x: 0, y: 0 }

function centreOf(task: Element) {
  const { x, y, width, height } = task.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

function isInView(task: Element): boolean {
  const { x, y } = centreOf(task)
  return task.contains(document.elementFromPoint(x, y))
}

/** The task in view that stands where the last one did, or the first. */
function findTask(lanes: Element): HTMLElement | undefined {
  const place = lastPlace.address === location.href ? lastPlace : { x: 0, y: 0 }
  const distance = (task: Element) => Math.hypot(centreOf(task).x - place.x, centreOf(task).y - place.y)
  const tasks = [...lanes.querySelectorAll<HTMLElement>('[data-task]')].filter(isInView)
  return tasks.sort((a, b) => distance(a) - distance(b))[0]
}

/** What has the focus when nothing has, and what may have it on the way here. None of them needs these keys itself. */
const AROUND = ':is(body, main, [data-active], button:not([role])):not([role$=dialog] *, [role=complementary] *)'

/**
 * The keyboard finds its way to the tasks of a view by itself, and doesn't lose it when one moves to another lane. Put the
 * ref on the element around them.
 */
export function useTaskFocus() {
  const view = useRef<HTMLDivElement>(null)

  useEffect(() => {
    const lanes = view.current!
    let focusedId: string | undefined

    const remember = ({ target }: FocusEvent) => {
      const task = (target as Element).closest<HTMLElement>('[data-task]')
      if (!task) return
      focusedId = task.dataset.task
      lastPlace = { address: location.href, ...centreOf(task) }
    }
    const forget = () => (focusedId = undefined)
    const followTask = () => {
      if (!focusedId || document.activeElement !== document.body) return
      const task = lanes.querySelector<HTMLElement>(`[data-task="${CSS.escape(focusedId)}"]`)
      // Further away it would take the user from what they are looking at.
      if (task && isInView(task)) task.focus({ preventScroll: true })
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

    const moves = new MutationObserver(followTask)
    moves.observe(lanes, { childList: true, subtree: true })
    lanes.addEventListener('focusin', remember)
    window.addEventListener('pointerdown', forget, true)
    window.addEventListener('keydown', handleKey)
    return () => {
      moves.disconnect()
      lanes.removeEventListener('focusin', remember)
      window.removeEventListener('pointerdown', forget, true)
      window.removeEventListener('keydown', handleKey)
    }
  }, [])

  return view
}
