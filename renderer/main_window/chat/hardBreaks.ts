const FENCE = /^ {0,3}(`{3,}|~{3,})(.*)$/

/** Changes the prose of a markdown text and leaves fenced code as it is. */
export function mapOutsideCodeFences(text: string, transform: (prose: string) => string): string {
  let result = ''
  let prose = ''
  let fence: string | null = null
  const endProse = () => {
    result += transform(prose)
    prose = ''
  }

  for (const line of text.replace(/\r\n?/g, '\n').match(/[^\n]*\n|[^\n]+$/g) ?? []) {
    const content = line.replace(/\n$/, '')
    const [, marks = '', rest = ''] = FENCE.exec(content) ?? []
    if (fence === null) {
      if (marks === '' || (marks.startsWith('`') && rest.includes('`'))) {
        prose += line
        continue
      }
      fence = marks
      endProse()
      result += line
    } else if (marks.startsWith(fence) && /^[ \t]*$/.test(rest)) {
      fence = null
      result += content.trimEnd()
      // The end of the fence's line is a line end of the prose behind it.
      if (line !== content) prose = '\n'
    } else result += line
  }
  endProse()
  return result
}

/** Typed text as markdown: each line end outside code becomes a hard break. */
export const withHardBreaks = (text: string): string =>
  mapOutsideCodeFences(text, (prose) => prose.replace(/[ \t]*\n/g, '  \n'))

/** Markdown as it would be typed. A paragraph break becomes one line end. */
export const withoutHardBreaks = (markdown: string): string =>
  mapOutsideCodeFences(markdown, (prose) => {
    const lines = prose.split('\n')
    const last = lines.pop() ?? ''
    let result = ''
    let plainEnds = 0
    const endLines = () => {
      result += '\n'.repeat(Math.ceil(plainEnds / 2))
      plainEnds = 0
    }
    for (const line of lines) {
      if (line !== '') endLines()
      const text = line.replace(/(?: {2,}|\\)$/, '')
      result += text
      if (text === line) plainEnds += 1
      else result += '\n'
    }
    endLines()
    return result + last
  })
