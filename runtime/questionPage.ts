/*
 * Builds a question's page as one HTML string with its words, an optional line to edit, its
 * buttons and a script. A click or a key calls a global `answer` with JSON, so whoever opens the
 * page has to provide that function. A menu leaves out the words and also answers with the cancel
 * button when it loses focus.
 */
import type { Question } from './parent.ts'

const STYLES = `
  :root { color-scheme: light dark; font: 14px/1.5 system-ui; accent-color: canvastext }
  body { margin: 0; padding: 20px; display: flex; flex-direction: column; gap: 12px }
  p { margin: 0; white-space: pre-line; opacity: 0.75 }
  input, button { font: inherit; border-radius: 6px; border: 1px solid #8886; padding: 6px 12px; background: #8881 }
  button:hover, button:focus { background: #8884; outline: none }
  div { display: flex; justify-content: end; gap: 8px }
  .menu { padding: 4px } .menu div { flex-direction: column; gap: 0 } .menu button:not(:hover, :focus) { background: none }
  .menu button { border: 0; text-align: start }
`

/**
 * `<` becomes `&#60;`. Quotes are replaced too, because the result also stands inside attribute
 * values.
 */
const escape = (text: string) => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`)

/** A page that calls `answer` with the button pressed and the line's text. */
export function questionPage({ message, detail, buttons, defaultId, cancelId, text, menuAt }: Question): string {
  // Gives script source, not a result. Without an input `text` is undefined and JSON drops it, so
  // button 1 sends `{"button":1}`.
  const press = (button: number) =>
    `answer(JSON.stringify({ button: ${button}, text: document.querySelector('input')?.value }))`
  // The number sent is the label's position in `buttons`, the same count that `defaultId` and
  // `cancelId` use.
  const list = buttons
    .map((label, index) => `<button onclick="${escape(press(index))}">${escape(label)}</button>`)
    .join('')
  const words = `<strong>${escape(message)}</strong>${detail ? `<p>${escape(detail)}</p>` : ''}`
  return `<!doctype html>
    <title>${escape(message)}</title>
    <style>${STYLES}</style>
    <body class="${menuAt ? 'menu' : ''}">
      ${menuAt ? '' : words}
      ${text === undefined ? '' : `<input value="${escape(text)}">`}
      <div>${list}</div>
      <script>
        const line = document.querySelector('input')
        if (line) line.select()
        else document.querySelectorAll('button')[${defaultId}].focus()
        onkeydown = ({ key, target }) => {
          if (key === 'Escape') ${press(cancelId)}
          if (key === 'Enter' && target === line) ${press(defaultId)}
        }
        ${menuAt ? `onblur = () => ${press(cancelId)}` : ''}
      </script>`
}
