import path from 'node:path'

const root = path.resolve(import.meta.dirname, '../..')
const pages = 'renderer/main_window'

/** Who may import whom, apart from its own folder. Imports run one way: nothing here is ever added back upwards. */
const allowed = {
  api: [],
  ui: [],
  bridge: ['api', 'packages'],
  host: ['bridge', 'api', 'packages'],
  packages: [],
  runtime: [],
  service: ['api'],
  [`${pages}/core`]: ['bridge', 'api', 'ui'],
}

/** Every other folder of the pages is a product area, and may use the others. */
const area = ['bridge', 'api', 'ui', pages]

/** What only routes load: an area's screens, and the frame around them. */
const screensOf = (file) => new RegExp(`^${pages}/(?:shell|\\w+/screens)(?=/)`).exec(file)?.[0]

const within = (file, folder) => file === folder || file.startsWith(`${folder}/`)

function folderOf(file) {
  const [top, , feature, inner] = file.split('/')
  if (!within(file, pages)) return top
  // The entries and the route tree stand in the pages' own folder and put everything together.
  return inner === undefined ? pages : `${pages}/${feature}`
}

function resolve(source, from) {
  if (source.startsWith('~/')) return source.slice(2)
  if (source.startsWith('.')) return path.relative(root, path.resolve(path.dirname(from), source)).replaceAll('\\', '/')
  return null
}

/** Where the importing piece, or the one that it wants, would belong. */
function rightPlace(from, to) {
  if (from === 'ui') return `a piece that needs it stands in ${within(to, pages) ? to : `${pages}/core`}/`
  if (from === `${pages}/core`) return `a piece that needs it stands in ${to}/`
  return 'what both need stands in api/ or bridge/'
}

function refusal(file, target) {
  const from = folderOf(file)
  const to = folderOf(target)
  if (from === pages || !target.includes('/')) return null
  const screens = screensOf(target)
  if (screens && !within(file, screens)) {
    const place = screens === `${pages}/shell` ? 'the area that it is about' : path.dirname(screens)
    return `Only routes load what is in ${screens}/: a piece that others need too stands in ${place}`
  }
  if (from === to || (allowed[from] ?? (from.startsWith(pages) ? area : [to])).some((folder) => within(to, folder)))
    return null
  return `${from}/ may not import ${to}/: ${rightPlace(from, to)}`
}

/** Keeps imports in their directions; see `allowed`. */
export const importDirections = {
  create(context) {
    const filename = context.filename ?? context.getFilename()
    const file = path.relative(root, filename).replaceAll('\\', '/')
    const check = (node) => {
      const source = node.source?.value
      if (typeof source !== 'string') return
      const target = resolve(source, filename)
      const message = target === null ? null : refusal(file, target)
      if (message) context.report({ node: node.source, message })
      if (source.startsWith('node:') && within(file, 'renderer')) {
        context.report({ node: node.source, message: 'Pages have nothing of Node: ask the host through the bridge' })
      }
    }
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    }
  },
}
