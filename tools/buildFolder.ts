import path from 'node:path'

/** Where the build goes. Runs that build at the same time each need a folder of their own. */
export const buildFolder = path.resolve(import.meta.dirname, '../dist', process.env.TAVRIN_BUILD ?? '')
