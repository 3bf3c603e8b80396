import { Hono } from 'hono'

/** Stands in for the service that crash reports go to. */
export class CrashReports {
  /** As they came: lines of JSON, of which the third is the event. */
  readonly received: string[] = []
  readonly routes = new Hono().post('/api/:project/envelope/', async (c) => {
    this.received.push(await c.req.text())
    return c.json({})
  })
}
