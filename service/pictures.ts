/*
 * Draws SVG pictures on request from the kind and name in the path. A hash of the name picks
 * colours and shapes, so the same path gives the same picture each time and no image has to be
 * stored. The route chooses a drawing and wraps the shapes it returns in an `svg` element of that
 * drawing's width.
 */
import { Hono } from 'hono'

/** A number of 0 up to `range` that always comes out the same for a name. */
function pickFor(name: string, salt: string, range: number): number {
  let hash = 7
  // The remainder at each step keeps the product small enough for exact integers. For the combined
  // text `a` the hash is 7 * 31 + 97 = 314, which gives 2 for a range of 4. The salt lets one name
  // get separate picks for hair, skin and so on.
  for (const character of salt + name) hash = (hash * 31 + character.codePointAt(0)!) % 1_000_003
  return hash % range
}

const SKIN = ['#f2d3b8', '#e3b48c', '#c98f63', '#9a6440', '#6d4329']
const HAIR = ['#1f1a17', '#3c2a20', '#b5762f', '#8d8d92']

function drawPerson(name: string, x = 0): string {
  const color = (salt: string, lightness: number) => `hsl(${pickFor(name, salt, 360)} 45% ${lightness}%)`
  const hair = HAIR[pickFor(name, 'hair', HAIR.length)]
  const skin = SKIN[pickFor(name, 'skin', SKIN.length)]
  const long = pickFor(name, 'long', 2)
    ? `<rect x="${x + 27}" y="38" width="46" height="44" rx="14" fill="${hair}"/>`
    : ''
  // Later shapes cover earlier ones: long hair lies behind the shirt and face, the fringe on top.
  return `<rect x="${x}" width="100" height="100" fill="${color('wall', 82)}"/>${long}
    <path d="M${x + 12} 100c2-24 18-30 38-30s36 6 38 30z" fill="${color('shirt', 45)}"/>
    <rect x="${x + 42}" y="56" width="16" height="20" rx="8" fill="${skin}"/>
    <circle cx="${x + 50}" cy="44" r="20" fill="${skin}"/>
    <path d="M${x + 29} 44a21 21 0 0 1 42 0c-6-2-9-8-11-11-6 6-20 9-31 11z" fill="${hair}"/>`
}

function drawCompany(name: string): string {
  const hue = pickFor(name, 'hue', 360)
  const shapes = [
    '<circle cx="38" cy="50" r="20"/><circle cx="62" cy="50" r="20" opacity=".6"/>',
    '<path d="M50 22 76 74H24z"/><circle cx="50" cy="58" r="9" opacity=".5"/>',
    '<rect x="26" y="26" width="22" height="48" rx="6"/><rect x="52" y="40" width="22" height="34" rx="6" opacity=".6"/>',
  ]
  // The range must stay equal to the number of shapes above.
  return `<rect width="100" height="100" fill="hsl(${hue} 55% 40%)"/><g fill="#fff">${shapes[pickFor(name, 'shape', 3)]}</g>`
}

const DRAWINGS: Record<string, { width: number; draw(name: string): string }> = {
  person: { width: 100, draw: (name) => drawPerson(name) },
  company: { width: 100, draw: drawCompany },
  /** Two people side by side, as a recorded video call shows them. */
  meeting: { width: 200, draw: (name) => drawPerson(`${name}-left`) + drawPerson(`${name}-right`, 100) },
}

/** Drawn portraits, logos and stills, which the demo data refers to. */
export const pictureRoutes = () =>
  new Hono().get('/media/:kind/:name', (c) => {
    const drawing = DRAWINGS[c.req.param('kind')]
    if (!drawing) return c.notFound()
    // The ending is optional: `ada.svg` and `ada` give the same picture.
    const name = c.req.param('name').replace(/\.svg$/, '')
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${drawing.width} 100">${drawing.draw(name)}</svg>`
    return c.body(svg, 200, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'private, max-age=3600' })
  })
