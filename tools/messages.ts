import { readdirSync, readFileSync } from 'node:fs'
import path from 'node:path'
import { transformAsync } from '@babel/core'
import lingui from '@lingui/babel-plugin-lingui-macro'
import { makeConfig } from '@lingui/conf'
import { compileMessageOrThrow } from '@lingui/message-utils/compileMessage'
import { generateMessageId } from '@lingui/message-utils/generateMessageId'
import type { Plugin } from 'vite'

/** Vietnamese texts by their English source, one file for each area of the product. */
export const messageFolder = path.resolve(import.meta.dirname, '../locales/vi')
/** Separates a message's English source from its context in the files, as in the text that its id is made from. */
export const CONTEXT_SEPARATOR = '\u001f'

export const linguiConfig = makeConfig({ locales: ['en', 'vi'], sourceLocale: 'en' }, { skipValidation: true })

export type MessageArea = 'host' | 'pages'

export function messageFiles(area: MessageArea): string[] {
  return readdirSync(messageFolder)
    .filter((name) => name.endsWith('.json') && (name === 'host.json') === (area === 'host'))
    .map((name) => path.join(messageFolder, name))
}

export function readMessages(file: string): Record<string, string> {
  return JSON.parse(readFileSync(file, 'utf8'))
}

/** The catalogues of an area: English comes from the keys, Vietnamese from the values, or is missing yet. */
function compileCatalogues(area: MessageArea) {
  const en: Record<string, unknown> = {}
  const vi: Record<string, unknown> = {}
  for (const file of messageFiles(area)) {
    for (const [source, vietnamese] of Object.entries(readMessages(file))) {
      const [english = '', context = ''] = source.split(CONTEXT_SEPARATOR)
      const id = generateMessageId(english, context)
      en[id] = compileMessageOrThrow(english)
      vi[id] = compileMessageOrThrow(vietnamese || english)
    }
  }
  return { en, vi }
}

/** Serves `virtual:catalogues/host` and `virtual:catalogues/pages`. */
export function messageCatalogues(): Plugin {
  const prefix = 'virtual:catalogues/'
  return {
    name: 'tavrin:message-catalogues',
    resolveId: { filter: { id: /^virtual:catalogues\// }, handler: (id) => `\0${id}` },
    load: {
      filter: { id: /^\0virtual:catalogues\// },
      handler(id) {
        const area = id.slice(1 + prefix.length) as MessageArea
        for (const file of messageFiles(area)) this.addWatchFile(file)
        return `export const MESSAGE_CATALOGS = JSON.parse(${JSON.stringify(JSON.stringify(compileCatalogues(area)))})`
      },
    },
  }
}

/** Turns the message macros into descriptors; other files pass untouched. */
export function messageMacros(): Plugin {
  return {
    name: 'tavrin:message-macros',
    enforce: 'pre',
    transform: {
      filter: { id: /\.tsx?$/, code: /@lingui\/(core|react)\/macro/ },
      async handler(code, id) {
        const result = await transformAsync(code, {
          filename: id,
          babelrc: false,
          configFile: false,
          sourceMaps: true,
          parserOpts: { plugins: id.endsWith('.tsx') ? ['typescript', 'jsx'] : ['typescript'] },
          plugins: [[lingui, { linguiConfig }]],
        })
        return result?.code ? { code: result.code, map: result.map } : null
      },
    },
  }
}
