/*
 * Serves an entity's summary and streams the making of a new one. A request to generate is checked
 * in full before the generator is handed back, so a refusal is thrown at once and not in
 * mid-stream. The stream then sends title, pieces of content and the whole section for each
 * section in turn, and ends with the stored result.
 */
import type { SummaryStreamEvent } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import type { ServerEvent } from '../events.ts'
import { pause } from '../later.ts'
import { replaceSummary, summarize } from '../invented/summarize.ts'
import { viewSummary } from '../views/intelligence.ts'
import { findStored } from './entities.ts'
import type { Handlers } from './handler.ts'
import { business } from './refusal.ts'

const DELTA_LENGTH = 24
const DELTA_PAUSE = 30

export const summaryHandlers = {
  fetchEntitySummary: (call) => viewSummary(call, findStored(call)),

  generateEntitySummary(call) {
    const stored = findStored(call, 'can_update')
    const { type, row } = stored
    if (type !== 'recording') throw business('entity_summary_unsupported')
    if (row.is_live) throw business('summary_unavailable_while_recording_live')
    if (row.transcription_status !== 'processed') throw business('summary_not_ready')

    async function* write(): AsyncGenerator<ServerEvent> {
      const send = (data: SummaryStreamEvent): ServerEvent => ({ data })
      const sections = summarize(row as RecordingRow, call.data.summaryTemplates)
      for (const { title, content } of sections) {
        yield send({ type: 'delta', title_delta: title })
        // Content of 50 characters goes out as pieces of 24, 24 and 2.
        for (let place = 0; place < content.length; place += DELTA_LENGTH) {
          await pause(DELTA_PAUSE)
          yield send({ type: 'delta', content_delta: content.slice(place, place + DELTA_LENGTH) })
        }
        yield send({ type: 'section', title, content })
      }
      // Runs once every section has gone out, so a stream given up midway replaces nothing.
      replaceSummary(row as RecordingRow, sections)
      yield send({ type: 'response', ...viewSummary(call, stored) })
    }
    return write()
  },
} satisfies Handlers
