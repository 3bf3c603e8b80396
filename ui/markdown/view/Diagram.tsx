import { useSyncExternalStore } from 'react'
import { CodeBlock } from './CodeBlock.tsx'
import { drawDiagram } from './diagram.ts'
import { isDarkScheme, onSchemeChange } from './scheme.ts'
import { useLoaded } from './useLoaded.ts'

/** Draws the diagram; while its text can't be read, that is shown instead. */
export function Diagram({ text, withImages }: { text: string; withImages: boolean }) {
  const isDark = useSyncExternalStore(onSchemeChange, isDarkScheme)
  const svg = useLoaded(`${isDark}${withImages}${text}`, () => drawDiagram(text, { isDark, withImages }))
  if (svg === null) return <CodeBlock code={text} language="" />
  // Drawn in mermaid's strict mode, which cleans the texts in it.
  return <div className="md-diagram" dangerouslySetInnerHTML={{ __html: svg }} />
}
