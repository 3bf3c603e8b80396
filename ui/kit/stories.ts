import type { ComponentType } from 'react'

/**
 * Each family shows its components in a file `<Component>.kit.tsx` beside the source:
 *
 *     export const stories: Stories = {
 *       Sizes: () => <Button size="sm">Small</Button>,
 *     }
 *
 * A story is a component, so it may hold state. Its name is the caption under which the page shows it.
 */
export type Stories = Record<string, ComponentType>

const files = import.meta.glob<Stories>('../**/*.kit.tsx', { eager: true, import: 'stories' })

export const families = Object.entries(files)
  .map(([file, stories]) => ({ name: file.replace(/^.*\/|\.kit\.tsx$/g, ''), stories }))
  .sort((a, b) => a.name.localeCompare(b.name))
