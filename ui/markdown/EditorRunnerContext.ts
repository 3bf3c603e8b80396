import { createContext } from 'react'
import type { Editor } from '@milkdown/core'

/** The editor that the toolbars work on, once it is built. */
export const EditorRunnerContext = createContext<Editor | null>(null)
