import { startService } from './index.ts'

/** `tsx service/main.ts FOLDER [PORT]`: the port is the one that local builds of the client call. */
const [folder, port = '47443'] = process.argv.slice(2)
if (!folder) throw new Error('Name the folder where the service keeps its data.')

const service = await startService({ port: Number(port), folder })
console.log(`The service answers at ${service.url}`)
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void service.close().then(() => process.exit(0)))
}
