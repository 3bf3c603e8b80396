// `npm start`: opens the client against the local service. What follows its name goes to the client.
import { installMissing } from './install.mjs'

try {
  await installMissing()
  const { tsImport } = await import('tsx/esm/api')
  const { start } = await tsImport('./start/start.ts', import.meta.url)
  process.exitCode = await start(process.argv.slice(2))
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  process.exitCode = 1
}
