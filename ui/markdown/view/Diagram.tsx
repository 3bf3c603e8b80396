import { useSyncExternalStore } from 'react'
import { CodeBlock } from './CodeBlock.tsx'
import { drawDiagram } from './diagram.ts'
import { isDarkScheme, onSchemeChange } from './scheme.ts'
import { useLoaded } from './useLoaded.ts'

/** Draws the diagram; while its text can't be read, that is shown instead. */
export function Diagram({ text }: { text: string }) {
  const isDark = useSyncExternalStore(onSchemeChange, isDarkScheme)
  const drawing = useLoaded(`${isDark}${text}`, (signal) => drawDiagram(text, isDark, signal))
  if (drawing === null) return <CodeBlock code={text} language="" />
  return (
    <div className="md-diagram">
      <img {...drawing} alt={text} />
    </div>
  )
}
