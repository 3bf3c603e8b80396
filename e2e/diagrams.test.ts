/*
 * Puts diagrams that try to load an address into a document, opens it in the client and counts the
 * connections that reach a local server. An oversized diagram comes first and an ordinary one
 * last, so the last one appearing shows that the others were dealt with and didn't block the
 * window.
 */
import { once } from 'node:events'
import { createServer, type AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { startClient } from './harness/index.ts'

/** Takes connections and answers none, so that it needs no certificate. */
async function startReceiver() {
  const receiver = { connections: 0, address: '' }
  const server = createServer((socket) => {
    // Counted as soon as the connection opens, before any encryption, so a request that fails
    // later is still noticed.
    receiver.connections += 1
    socket.destroy()
  })
  // Port 0 lets the system pick a free one, so the address can be put together only after the
  // server listens.
  await once(server.listen(0, '127.0.0.1'), 'listening')
  onTestFinished(() => void server.close())
  receiver.address = `https://127.0.0.1:${(server.address() as AddressInfo).port}/asked?secret=1`
  return receiver
}

const withSettings = (settings: object, diagram = 'graph TD\nA-->B') =>
  `%%{init: ${JSON.stringify(settings)}}%%\n${diagram}`

/**
 * The labels take turns among these three by index: 0 goes into the flowchart, 1 into the
 * sequence, 2 into the mind map, 3 into the flowchart again. Adding a label in the middle
 * therefore moves those after it to another kind. The flowchart's own label is in double quotes,
 * so those inside have to be escaped.
 */
const LABELLED = [
  (label: string) => `graph TD\nA["${label.replaceAll('"', '#quot;')}"]`,
  (label: string) => `sequenceDiagram\nA->>B: ${label}`,
  (label: string) => `mindmap\n  root["${label}"]`,
]

/** Diagrams that have whoever reads them ask an address. */
function askingDiagrams(address: string): string[] {
  const css = `* { background: url(${address}) !important }`
  const labels = [
    `<img src='${address}'>`,
    `<img srcset='${address} 2x'>`,
    `<video src='${address}' poster='${address}' autoplay></video>`,
    `<iframe src='${address}'></iframe>`,
    `<object data='${address}'></object>`,
    `<input type='image' src='${address}'>`,
    `<link rel='stylesheet' href='${address}'><link rel='preconnect' href='${address}'>`,
    `<meta http-equiv='refresh' content='0;url=${address}'>`,
    `<span style='cursor:url(${address}),auto;mask:url(${address})'>x</span>`,
    `<svg><image href='${address}'/><use href='${address}#a'/></svg>`,
    `<form action='${address}'><button autofocus>x</button></form>`,
    `<img src=x onerror='location="${address}"'>`,
    `<style>${css}</style>`,
  ]
  return [
    `sequenceDiagram\nrect url(${address})\nA->>B: x\nend`,
    `sequenceDiagram\nbox url(${address}) T\nparticipant A\nend\nA->>A: x`,
    `graph TD\nA-->B\nclassDef x fill:url(${address}),background:u\\72l(${address})\nclass A x`,
    `graph TD\nA-->B\nstyle A background:image-set("${address}" 1x)\nlinkStyle 0 marker-end:url(${address})`,
    `graph TD\nA@{ img: "${address}", label: "Plan", w: 60, h: 60 }`,
    `graph TD\nA["$$\\includegraphics{${address}}$$"]`,
    `C4Context\nPerson(a, "x", "y", $sprite="${address}")\nUpdateElementStyle(a, $bgColor="url(${address})")`,
    withSettings({ themeCSS: css }),
    withSettings({ themeCSS: `@import url(${address});` }),
    withSettings({ themeCSS: `@font-face { font-family: a; src: url(${address}) } * { font-family: a !important }` }),
    withSettings({ fontFamily: `x; } ${css} x {` }),
    withSettings({ theme: 'base', themeVariables: { primaryColor: `red; background: url(${address})` } }),
    withSettings({ securityLevel: 'loose', secure: [], dompurifyConfig: { ADD_TAGS: ['link', 'iframe'] } }),
    ...labels.map((label, index) => LABELLED[index % LABELLED.length]!(label)),
  ]
}

test(
  'diagrams of others ask no address and stop no window, and an ordinary one is drawn',
  { timeout: 120_000 },
  async () => {
    const [client, receiver] = await Promise.all([startClient(), startReceiver()])
    // The huge count asks for far more cells than could be laid out, which would hold up
    // everything after it if it were drawn.
    const endless = 'block-beta\nspace:99999999 a'
    const diagrams = [endless, ...askingDiagrams(receiver.address), 'graph TD\nLast']
    const file = client.service.data.files.find(({ id }) => id === 'doc-handbook')!
    file.text = diagrams.map((text) => `\`\`\`mermaid\n${text}\n\`\`\``).join('\n\n')
    const page = await client.signIn()
    await client.openLink('com.tavrinhq.desktop://senna/files/doc-handbook')
    // They are drawn in their order.
    await page
      .getByRole('textbox', { name: 'Handbook' })
      .getByRole('img', { name: 'graph TD Last' })
      .waitFor({ timeout: 100_000 })
    expect(receiver.connections).toBe(0)

    // The counterpart to the zero above: an ordinary image does reach the server from this page,
    // so the silence wasn't due to an address that can't be reached.
    await page.evaluate((address) => void (new Image().src = address), receiver.address)
    await expect.poll(() => receiver.connections).toBeGreaterThan(0)
  },
)
