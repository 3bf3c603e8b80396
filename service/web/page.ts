/*
 * Wraps a title and a piece of markup in a whole HTML document, with its styles inline so that no
 * stylesheet has to be served. `html` escapes plain strings such as the title, while `body` is
 * markup already and goes in as it is.
 */
import { html, raw } from 'hono/html'

/**
 * The `6rem` in the width of `main` are its own padding and that of `body`, left and right. On a
 * screen of 320px, with 15px to the rem, that leaves 230px, and 230 + 60 + 30 fills the screen
 * without scrolling sideways.
 */
const STYLE = `
  :root { color-scheme: light dark; font: 15px/1.5 system-ui, sans-serif; }
  body { margin: 0; padding: 2rem 1rem; box-sizing: border-box; min-height: 100vh; display: grid; place-items: center;
    background: light-dark(#f6f6f7, #161618); color: light-dark(#1c1c1f, #ececee); }
  main { width: min(22rem, calc(100vw - 6rem)); padding: 2rem; border-radius: 12px;
    background: light-dark(#fff, #202023); box-shadow: 0 1px 3px #0003; }
  h1 { margin: 0; font-size: 1.3rem; }
  form { display: grid; gap: .5rem; }
  label { display: grid; gap: .25rem; }
  input, button { font: inherit; color: inherit; padding: .55rem .75rem; border-radius: 8px;
    border: 1px solid light-dark(#d5d5da, #3b3b40); background: transparent; min-width: 0; }
  button { cursor: pointer; }
  button:hover { background: light-dark(#f0f0f2, #2b2b2f); }
  .account { display: grid; text-align: start; overflow-wrap: anywhere; }
  .account span, .hint { color: light-dark(#65656d, #a0a0a8); font-size: .9rem; }
  .hint { margin: 0; }
  .primary, .primary:hover { background: #3757d6; border-color: #3757d6; color: #fff; }
  .quiet { border-color: transparent; }
  [role=alert] { margin: 0; color: light-dark(#b3261e, #ff8a80); }
`

type Markup = ReturnType<typeof html>

/** A small page of the service in the browser. */
export const page = ({ title, language = 'en' }: { title: string; language?: string }, body: Markup) => html`
  <!doctype html>
  <html lang="${language}">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        ${raw(STYLE)}
      </style>
    </head>
    <body>
      <main>
        <h1>${title}</h1>
        ${body}
      </main>
    </body>
  </html>
`
