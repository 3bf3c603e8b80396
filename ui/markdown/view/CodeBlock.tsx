import { highlightCode, type CodeTheme, type CodeToken } from './codeHighlighter.ts'
import { useLoaded } from './useLoaded.ts'

type CodeBlockProps = { code: string; language: string; theme?: CodeTheme }

/** Shows plain code at once and its colours as soon as the highlighter is there. */
export function CodeBlock({ code, language, theme }: CodeBlockProps) {
  const loaded = useLoaded(`${language}\n${code}`, async () => ({
    code,
    lines: language === '' ? null : await highlightCode(code, language, theme),
  }))
  // While a text still arrives, its last lines are newer than the colours.
  const lines = loaded?.lines && code.startsWith(loaded.code) ? loaded.lines : null
  return (
    <pre data-language={language || undefined}>
      <code>
        {lines ? (
          <>
            {lines.map((line, index) => (
              // oxlint-disable-next-line react/no-array-index-key -- lines have nothing else to be known by
              <CodeLine key={index} tokens={line} isLast={index === lines.length - 1} />
            ))}
            {code.slice(loaded!.code.length)}
          </>
        ) : (
          code
        )}
      </code>
    </pre>
  )
}

function CodeLine({ tokens, isLast }: { tokens: CodeToken[]; isLast: boolean }) {
  return (
    <>
      {tokens.map(({ content, color, italic }, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- as above
        <span key={index} style={{ color, fontStyle: italic ? 'italic' : undefined }}>
          {content}
        </span>
      ))}
      {!isLast && '\n'}
    </>
  )
}
