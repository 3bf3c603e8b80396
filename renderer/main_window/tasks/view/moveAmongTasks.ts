import type { KeyboardEvent } from 'react'
import type { Task } from '~/api/index.ts'
import { isPlain, LOADING } from '~/ui/focus/keyPlaces.ts'

/** For the row or card of each task. Who may not change a task gets to it all the same. */
export const taskStop = ({ id, title }: Task) => ({
  role: 'listitem',
  tabIndex: 0,
  'data-task': id,
  'aria-label': title,
})

/** A task, or what stands for those of a lane that is being read. */
const TASK = `[data-task], ${LOADING}`

const tasksIn = (element: Element) => [...element.querySelectorAll<HTMLElement>(TASK)]

const centreOf = (element: Element) => {
  const { top, height } = element.getBoundingClientRect()
  return top + height / 2
}

/** The task at the same height in the next column that has any. */
function findBeside(task: HTMLElement, column: Element, step: 1 | -1): HTMLElement | undefined {
  const columns = [...column.parentElement!.children]
  const distance = (other: Element) => Math.abs(centreOf(other) - centreOf(task))
  for (let index = columns.indexOf(column) + step; columns[index]; index += step) {
    const [nearest] = tasksIn(columns[index]!).sort((a, b) => distance(a) - distance(b))
    if (nearest) return nearest
  }
  return undefined
}

/** From a list that has the focus in place of a task, which has left it. */
function findByList(list: HTMLElement, view: Element, key: string): HTMLElement | undefined {
  const tasks = tasksIn(list.closest('section') ?? view)
  const isBehind = (task: Element) => (list.compareDocumentPosition(task) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  const before = tasks.findIndex(({ dataset }) => dataset.task === list.dataset.after)
  const place = before < 0 ? tasks.findIndex(isBehind) : before + 1
  return key === 'ArrowDown' ? tasks[place] : key === 'ArrowUp' ? tasks[place - 1] : undefined
}

function findByArrow(task: HTMLElement, view: Element, key: string): HTMLElement | undefined {
  const column = task.closest('section')
  const tasks = tasksIn(column ?? view)
  const index = tasks.indexOf(task)
  if (key === 'ArrowDown') return tasks[index + 1]
  if (key === 'ArrowUp') return tasks[index - 1]
  if (!column || (key !== 'ArrowRight' && key !== 'ArrowLeft')) return undefined
  return findBeside(task, column, key === 'ArrowRight' ? 1 : -1)
}

/**
 * Up and down lead from task to task wherever in one the focus is, also on to the next list, and on a board to the right and
 * left from column to column. For all else each list has `moveAmongItems`.
 */
export function moveAmongTasks(event: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget: view, shiftKey } = event
  const target = event.target as HTMLElement
  // What is pressed in a popup of a task rises to here too.
  if (!view.contains(target) || !isPlain(event) || shiftKey) return
  const task = target.closest<HTMLElement>(TASK)
  const next = task ? findByArrow(task, view, key) : target.matches('[data-after]') && findByList(target, view, key)
  if (!next) return
  next.focus()
  event.preventDefault()
  event.stopPropagation()
}
