import path from 'node:path'
import type { Plugin } from 'vite'

const pages = path.resolve(import.meta.dirname, '../renderer/main_window')

/** What a start goes through on its way to the home page, in that order. */
const STEPS = {
  start: ['index.tsx'],
  workspace: ['shell/WorkspaceRoute.tsx'],
  frame: ['shell/WorkspaceFrame.tsx', 'shell/home/HomePage.tsx'],
}

/** Small windows that share some of it, and should load no more than that. */
const WINDOWS = {
  overlay: ['overlay.tsx'],
  bar: [...STEPS.start, ...STEPS.workspace, 'live/screens/RecordingBarScreen.tsx'],
}

/**
 * Puts the script of a start into a few files: one for each step, without what the small windows need as well. The
 * bundler would make hundreds of small ones, and the page would ask for them all before anyone can type.
 */
export function pageChunks(): Plugin {
  const chunks = new Map<string, string>()
  return {
    name: 'tavrin:page-chunks',
    applyToEnvironment: ({ name }) => name === 'client',
    buildEnd() {
      const importsOf = (files: string[]) => {
        const found = new Set<string>()
        const add = (id: string) => {
          if (found.has(id)) return
          found.add(id)
          this.getModuleInfo(id)?.importedIds.forEach(add)
        }
        files.forEach((file) => add(path.join(pages, file)))
        return found
      }
      const windows = Object.entries(WINDOWS).map(([name, files]) => ({ name, modules: importsOf(files) }))
      chunks.clear()
      for (const [step, files] of Object.entries(STEPS))
        for (const id of importsOf(files)) {
          const sharing = windows.filter(({ modules }) => modules.has(id)).map(({ name }) => name)
          if (!chunks.has(id)) chunks.set(id, [step, ...sharing].join('-'))
        }
    },
    outputOptions: (options) => ({
      ...options,
      codeSplitting: {
        includeDependenciesRecursively: false,
        groups: [{ name: (id) => chunks.get(id) ?? null }],
      },
    }),
  }
}
