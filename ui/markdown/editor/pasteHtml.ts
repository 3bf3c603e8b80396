import { Plugin } from '@milkdown/prose/state'
import { $prose } from '@milkdown/utils'

const BLOCKS = 'p, div, br, ul, ol, li, h1, h2, h3, h4, h5, h6, blockquote, pre, table, thead, tbody, tfoot, tr, td, th'

/** Few cells may span thousands of places, and so large tables would hold up the page. */
const MAX_EMPTY = 5000

/**
 * Markdown knows only simple tables, and of others text would be lost: gives a table one header row, one cell for each
 * place, and one line to each cell. Of the places without one, there is room for so many; answers how many are left.
 */
function simplifyTable(table: HTMLTableElement, room: number): number {
  if (table.caption) table.insertAdjacentHTML('beforebegin', `<p>${table.caption.innerHTML}</p>`)
  const [cell, ...otherCells] = [...table.rows].flatMap(({ cells }) => [...cells])
  if (otherCells.length === 0) {
    table.replaceWith(...(cell?.childNodes ?? []))
    return room
  }
  const rows: string[][] = [...table.rows].map(() => [])
  for (const [top, { cells }] of [...table.rows].entries()) {
    for (const cell of cells) {
      for (const block of cell.querySelectorAll(BLOCKS)) block.replaceWith(' ', ...block.childNodes, ' ')
      let column = 0
      while (rows[top]![column] !== undefined) column++
      const fits = (column + cell.colSpan) * rows.length <= room + otherCells.length + 1
      const { rowSpan, colSpan } = fits ? cell : { rowSpan: 1, colSpan: 1 }
      for (const row of rows.slice(top, top + rowSpan)) {
        for (let beside = 0; beside < colSpan; beside++) row[column + beside] = ''
      }
      rows[top]![column] = cell.innerHTML
    }
  }
  const width = Math.max(...rows.map(({ length }) => length))
  const left = room - (width * rows.length - otherCells.length - 1)
  if (left < 0) {
    table.outerHTML = rows.map((row) => `<p>${row.join(' ')}</p>`).join('')
    return room
  }
  // There is always one below the header.
  if (rows.length === 1) rows.push([])
  table.innerHTML = rows
    .map((row, index) => {
      const name = index === 0 ? 'th' : 'td'
      const cells = Array.from({ length: width }, (_, column) => `<${name}>${row[column] ?? ''}</${name}>`)
      return `<tr>${cells.join('')}</tr>`
    })
    .join('')
  return left
}

/** Word writes the items of lists as paragraphs that begin with a drawn bullet or number. */
function readWordLists(body: HTMLElement) {
  let lists: HTMLElement[] = []
  for (const paragraph of body.querySelectorAll('[style*=mso-list]:not(span)')) {
    const level = Number(/mso-list:[^;]* level(\d)/.exec(paragraph.getAttribute('style')!)?.[1] ?? 0)
    if (level === 0) continue
    const marker = paragraph.querySelector('[style*="mso-list:Ignore"]')
    marker?.remove()
    const [, number] = /^\W*(\w+)[.)]/.exec(marker?.textContent ?? '') ?? []
    const name = number ? 'ol' : 'ul'
    lists = lists.slice(0, paragraph.previousElementSibling === lists[0] ? level : 0)
    if (lists.length === level && lists.at(-1)!.localName !== name) lists.pop()
    if (lists.length < level) {
      const list = body.ownerDocument.createElement(name)
      if (Number(number) > 1) list.setAttribute('start', number!)
      if (lists.length > 0) lists.at(-1)!.lastElementChild!.append(list)
      else paragraph.before(list)
      lists.push(list)
    }
    const item = body.ownerDocument.createElement('li')
    item.append(...paragraph.childNodes)
    lists.at(-1)!.append(item)
    paragraph.remove()
  }
}

const SIGNS = '0123456789+-=()n'
const RAISED = { selector: 'sup, [style*=super]', signs: '⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁼⁽⁾ⁿ' }
const LOWERED = { selector: 'sub, [style*="align:sub"], [style*="align: sub"]', signs: '₀₁₂₃₄₅₆₇₈₉₊₋₌₍₎ₙ' }

/** Markdown can't raise or lower a number, and "10⁶" on one line would be another one. */
function writeNumbersInPlace(body: HTMLElement) {
  for (const { selector, signs } of [RAISED, LOWERED]) {
    for (const part of body.querySelectorAll(`:is(${selector}):not(:has(*)), :is(${selector}) :not(:has(*))`)) {
      const text = part.textContent!.trim().replace('−', '-')
      if (/^[\d+=()n-]+$/.test(text)) part.textContent = text.replace(/./g, (sign) => signs[SIGNS.indexOf(sign)]!)
    }
  }
}

/** A path leads to the same page in here and in the web app; what is shared with others only the latter has. */
const OWN_ORIGIN = new RegExp(
  `^(?:${location.origin}|${new URL(import.meta.env.WORKSPACE_APP_URL).origin})(?=/(?!share/))`,
)

const EMOJI = /^(?:\p{RGI_Emoji}|:\S+:)$/v

/** What other programs and our own views write in ways of their own, as a text has it. */
function simplify(body: HTMLElement) {
  readWordLists(body)
  for (const blank of body.querySelectorAll('o\\:p')) if (blank.textContent!.trim() === '') blank.remove()
  for (const paragraph of body.querySelectorAll('.MsoNormal:empty')) paragraph.remove()
  for (const diagram of body.querySelectorAll<HTMLImageElement>('.md-diagram > img')) {
    const code = body.ownerDocument.createElement('pre')
    code.dataset.language = 'mermaid'
    code.textContent = diagram.alt
    diagram.replaceWith(code)
  }
  for (const image of body.querySelectorAll('img')) {
    if (image.getAttribute('aria-roledescription') === 'checkbox') image.remove()
    else if (EMOJI.test(image.alt)) image.replaceWith(image.alt)
  }
  for (const span of body.querySelectorAll('span')) {
    if (span.style.display !== 'block') continue
    const block = body.ownerDocument.createElement(span.hasChildNodes() ? 'div' : 'br')
    block.append(...span.childNodes)
    span.replaceWith(block)
  }
  writeNumbersInPlace(body)
  for (const link of body.querySelectorAll('a[href]')) {
    link.setAttribute('href', link.getAttribute('href')!.replace(OWN_ORIGIN, ''))
  }
  let room = MAX_EMPTY
  for (const table of body.querySelectorAll('table')) if (table.isConnected) room = simplifyTable(table, room)
}

/** Neither the service nor a reader can do anything with them. */
const withoutControls = (text: string) =>
  text
    .replaceAll('\v', '\n')
    .replace(/[^\P{Cc}\t\n\r]/gu, '')
    .toWellFormed()

export const pasteHtml = $prose(
  () =>
    new Plugin({
      props: {
        transformPastedText: withoutControls,
        transformPastedHTML(html) {
          if (html.includes('data-pm-slice')) return html
          const { body } = new DOMParser().parseFromString(withoutControls(html), 'text/html')
          simplify(body)
          return body.innerHTML
        },
      },
    }),
)
