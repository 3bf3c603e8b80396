import type { KeyboardEvent } from 'react'
import type { Task } from '~/api/index.ts'

/** For the row or card of each task. Who may not change a task gets to it all the same. */
export const taskStop = ({ id, title }: Task) => ({
  role: 'listitem',
  tabIndex: 0,
  'data-task': id,
  'aria-label': title,
})

const tasksIn = (element: Element) => [...element.querySelectorAll<HTMLElement>('[data-task]')]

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

function findNext(task: HTMLElement, view: Element, key: string): HTMLElement | undefined {
  const column = task.closest('section')
  const tasks = tasksIn(column ?? view)
  const index = tasks.indexOf(task)
  if (key === 'ArrowDown') return tasks[index + 1]
  if (key === 'ArrowUp') return tasks[index - 1]
  if (key === 'ArrowRight' && column) return findBeside(task, column, 1)
  if (key === 'ArrowLeft' && column) return findBeside(task, column, -1)
  return undefined
}

/** Arrow keys lead from task to task wherever in one the focus is, and Enter opens the task that has it. */
export function moveAmongTasks(event: KeyboardEvent<HTMLElement>): void {
  const { key, target, currentTarget } = event
  if (event.ctrlKey || event.metaKey || event.altKey || event.shiftKey) return
  const task = target instanceof Element ? target.closest<HTMLElement>('[data-task]') : null
  // While a task is being dragged by keyboard the keys are for that.
  if (!task || task.matches('[data-dragging]')) return

  const next = findNext(task, currentTarget, key)
  if (next) next.focus()
  else if (key === 'Enter' && target === task) task.querySelector('a')?.click()
  else return
  event.preventDefault()
  event.stopPropagation()
}
