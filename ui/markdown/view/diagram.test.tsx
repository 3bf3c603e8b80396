import { expect, test } from 'vitest'
import { drawDiagram } from './diagram.ts'

const draw = (text: string, withImages = false) => drawDiagram(text, { isDark: false, withImages })
const asked = () => performance.getEntriesByType('resource').filter(({ name }) => name.includes('/asked'))

// The test's own modules have filled it.
performance.setResourceTimingBufferSize(10_000)

test('a diagram asks for nothing and holds no form where images are only links', async () => {
  const address = `${location.origin}/asked.png`
  const image = `<img src='${address}'>`
  const place = document.body.appendChild(document.createElement('div'))
  for (const text of [
    `graph TD\nA["${image}Plan"]`,
    `graph TD\nA["<form action='${address}'><input><button>Go</button></form>Plan"]`,
    `graph TD\nA["<span style='background:url(${address})'>Plan</span>"]`,
    `graph TD\nA@{ img: "${address}", label: "Plan" }`,
    `%%{init: {"themeCSS": "* { background: url(${address}) }"}}%%\ngraph TD\nA[Plan]`,
    `%%{init: {"dompurifyConfig": {"ALLOWED_TAGS": ["img"], "ALLOWED_ATTR": ["src"]}}}%%\ngraph TD\nA["${image}"]`,
    `---\nconfig:\n  securityLevel: loose\n---\ngraph TD\nA["${image}"]`,
    `sequenceDiagram\nA->>B: ${image}`,
    `stateDiagram-v2\ns1: ${image}\n[*] --> s1`,
    `classDiagram\nclass A["${image}"]`,
    `mindmap\n  root["${image}"]`,
  ]) {
    place.innerHTML = await draw(text).catch(() => '')
    expect(place.querySelector('img, image, form, input, button')).toBeNull()
    await new Promise(requestAnimationFrame)
  }
  expect(asked()).toEqual([])
  place.innerHTML = await draw(`graph TD\nA["${image}"]`, true)
  await expect.poll(asked).not.toEqual([])
  place.remove()
})

test('images stay where they are shown, formulas everywhere, and a bad diagram spoils none after it', async () => {
  await expect(draw('%%{init: {"theme": "x", "fontFamily": 5}}%%\ngraph TD\nA[')).rejects.toThrow('not iterable')
  const svg = await draw("graph TD\nA[\"<img src='data:,' width='10'>Plan<form>x</form>\"]", true)
  expect(svg).toContain('<img')
  expect(svg).not.toContain('<form')
  expect(await draw('graph TD\nA["$$x^2$$"]')).toContain('<msup')
})

test('a formula in a diagram defines nothing', async () => {
  const growing = `\\def\\a{${'x'.repeat(1400)}}${'\\a'.repeat(1000)}`
  await expect(draw(`graph TD\nA["$$${growing}$$"]`)).rejects.toThrow('define nothing')
})
