/** A piece of a document: its heading, and the text below it. */
export interface Section {
  title: string
  text: string
}

const LINE_LENGTH = 88
/**
 * Lines start 14 points apart below 790, so the 52nd stands at 790 - 52 × 14 = 62, still above the
 * page's lower edge.
 */
const LINES_PER_PAGE = 52

/** The fonts that every reader has know no Vietnamese letters. */
const toPlainLetters = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[đĐ]/g, (letter) => (letter === 'đ' ? 'd' : 'D'))
    .replace(/[’‘]/g, "'")
    .replace(/[^\x20-\x7e]/g, '-')

/**
 * Breaks after a blank where it can, and cuts a longer word every 88 characters. An empty line
 * matches nothing and is kept as an empty string.
 */
const wrap = (text: string): string[] =>
  text
    .split('\n')
    .flatMap((line) => line.match(new RegExp(`.{1,${LINE_LENGTH}}(?:\\s|$)|.{${LINE_LENGTH}}`, 'g')) ?? [''])

function drawPage(lines: string[]): string {
  // The quote operator moves down one line and then draws. Backslashes and brackets are escaped
  // because brackets enclose the string.
  const texts = lines.map((line) => `(${toPlainLetters(line).replace(/[\\()]/g, '\\$&')}) '`)
  const stream = `BT /F1 10 Tf 14 TL 56 790 Td\n${texts.join('\n')}\nET`
  // The length is meant in bytes; it equals the count of characters because the letters were
  // reduced to ASCII.
  return `<< /Length ${stream.length} >>\nstream\n${stream}\nendstream`
}

/** A document of plain lines. */
export function createPdf(title: string, sections: Section[]): string {
  const lines = [title, '', ...sections.flatMap((section) => [section.title, ...wrap(section.text), ''])]
  const pages = Array.from({ length: Math.ceil(lines.length / LINES_PER_PAGE) }, (_, index) =>
    lines.slice(index * LINES_PER_PAGE, (index + 1) * LINES_PER_PAGE),
  )
  // Objects 1 to 3 are the catalog, the page list and the font. Each page then takes two numbers,
  // itself and its content: 4 and 5, then 6 and 7.
  const firstPage = 4
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${firstPage + 2 * index} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...pages.flatMap((page, index) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 3 0 R >> >> /Contents ${firstPage + 2 * index + 1} 0 R >>`,
      drawPage(page),
    ]),
  ]
  let file = '%PDF-1.4\n'
  const offsets = objects.map((object, index) => {
    // Taken before the object is added, so it points at the object's first byte.
    const offset = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    // An entry must be exactly 20 bytes, which is why a blank stands before the line end.
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  // `file` doesn't include the table yet, so its length is where the table begins.
  return `${file}${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
}
