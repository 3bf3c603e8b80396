import { startService } from './index.ts'

const folder = process.argv[2]
if (!folder) throw new Error('Name the folder where the service keeps its data.')
const service = await startService({ port: Number(process.env.PORT ?? 47443), folder })
console.log(`The service answers at ${service.url}`)
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void service.close().then(() => process.exit(0)))
}
