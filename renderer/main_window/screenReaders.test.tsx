import axe from 'axe-core'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { RouteParams } from './core/navigation/routeParams.ts'
import { captureAllHands } from './live/testCapture.ts'
import { renderApp } from './testApp.tsx'

const PARAMS: RouteParams = {
  workspace: 'senna',
  key: 'labs-welcomes-marcus',
  recording_id: 'all-hands',
  thread_id: 'thread-task',
  company_id: 'an-binh',
  contact_id: 'greta',
  file_id: 'doc-portal-brief',
  meeting_prep_id: 'prep-design-review',
  project_id: 'portal',
  task_id: 'pd-1',
  team: 'none',
}

/** Those that show something else there. */
const MORE_VIEWS = [
  'recordings/portal-kickoff',
  'live/portal-kickoff',
  'tasks?view=board',
  'projects/portal/tasks?view=timeline',
]

axe.configure({
  // What divides two parts of the window belongs to neither, and a list that opens over them only to its button.
  checks: [
    {
      id: 'region',
      options: {
        regionMatcher: 'dialog, [role=dialog], [role=alertdialog], svg, [role=separator], [role=menu], [role=listbox]',
      },
    },
  ],
})

const OPTIONS: axe.RunOptions = {
  rules: {
    'color-contrast': { enabled: false },
    // The browser itself lets the keyboard scroll what has nothing else to stop at.
    'scrollable-region-focusable': { enabled: false },
  },
  resultTypes: ['violations'],
  preload: false,
}

/** Such as those that lack the cell of a new column. */
function findUnevenRows(): string[] {
  return [...document.querySelectorAll('[role=table]')].flatMap((table) => {
    const cellCounts = [...table.querySelectorAll('[role=row]')].map(({ children }) => children.length)
    const isEven = new Set(cellCounts).size <= 1
    return isEven ? [] : `The rows of a table have ${cellCounts.join(', ')} cells: ${table.textContent.slice(0, 80)}`
  })
}

let known: Element | null = null

async function findFaults(): Promise<string[]> {
  // The frame stays, and half of what is drawn is in its sidebar.
  const sidebar = document.querySelector('nav[aria-label=Workspace]')
  const { violations } = await axe.run({ exclude: sidebar && sidebar === known ? [sidebar] : [] }, OPTIONS)
  known = sidebar
  const faults = violations.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html}`))
  return [...faults, ...findUnevenRows()]
}

test('a screen reader finds its way on every screen', { timeout: 600_000 }, async () => {
  // Low, so that long lists draw few of their rows.
  await page.viewport(1280, 400)
  const { service, host } = await captureAllHands()
  const { router } = await renderApp({ client: service.client, path: '/senna', host })
  // The start screen leads on to the home page.
  const routes = Object.values(router.routesByPath).filter(
    ({ options, fullPath }) => options.component && fullPath !== '/',
  )
  const paths = routes.map(({ fullPath }) =>
    fullPath.replace(/\$(\w*)/g, (_, name) => PARAMS[name as keyof RouteParams] ?? 'nowhere'),
  )
  /** By fault, where it is. */
  const faults: Record<string, string[]> = {}
  for (const path of [...paths, ...MORE_VIEWS.map((view) => `/senna/${view}`)]) {
    await router.navigate({ href: path })
    await service.answered()
    for (const fault of await findFaults()) (faults[fault] ??= []).push(path)
  }
  expect(faults).toEqual({})
})
