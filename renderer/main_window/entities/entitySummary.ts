/*
 * Reads an entity's summary and generates a new one, showing the text in the cache as it streams
 * in. The generation is a mutation under a key of its own, and the reading hook pauses while a
 * mutation with that key runs, so the two don't write over each other. Stream events are folded
 * into sections, drawn at most once a frame, and replaced by the full response at the end. A
 * generation that fails puts the previous summary back, unless a cut connection turns out to have
 * left a new one on the service.
 */
import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query'
import {
  api,
  isUnanswered,
  type ApiClient,
  type EntitySummary,
  type Id,
  type SummarySection,
  type SummaryStreamEvent,
} from '~/api/index.ts'
import { ANSWER_TIMEOUT_MS, POLL_INTERVAL_MS, queries, setCachedQuery } from '~/api/queries.ts'
import { readServerSentEvents } from '~/api/serverSentEvents.ts'
import { SilenceWatch } from '~/api/silence.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { hasLostAccess } from '../core/query/lostAccess.ts'
import type { QuerySettings } from '../core/query/settings.ts'
import { useApiQuery } from '../core/query/useOperation.ts'

/** Names a running generation of the entity's summary. */
export const entitySummaryMutationKey = (workspaceId: Id, entityId: Id) => ['entity-summary', workspaceId, entityId]

/**
 * Gives false for a finished summary and for none at all, which stops polling. findWritten also
 * uses it to ask whether the service is still writing.
 */
export function summaryRefetchInterval(summary: EntitySummary | undefined): number | false {
  const isUnfinished = summary?.summary_status === 'pending' || summary?.summary_status === 'processing'
  return isUnfinished && POLL_INTERVAL_MS
}

/** Not read while a summary is being generated, whose text stands in the cache as it grows. */
export function useEntitySummary(workspace_id: Id, entity_id: Id, settings?: QuerySettings<'fetchEntitySummary'>) {
  // Counts running mutations in the whole query client, so a generation started by another
  // component pauses this read as well.
  const running = useIsMutating({ mutationKey: entitySummaryMutationKey(workspace_id, entity_id), exact: true })
  return useApiQuery(
    'fetchEntitySummary',
    { path: { workspace_id, entity_id } },
    {
      ...settings,
      enabled: running === 0 && (settings?.enabled ?? true),
      refetchInterval: ({ state }) => !hasLostAccess(state.error) && summaryRefetchInterval(state.data),
    },
  )
}

interface EntityPath {
  workspace_id: Id
  entity_id: Id
}

/** Long enough for a summary that takes its time to begin. */
const SILENCE_MS = 60_000

/**
 * Yields the events as they arrive. The finally block also runs when the caller leaves its loop
 * early, by return or by an error, so the watch always ends.
 */
async function* readEntitySummaryStream(client: ApiClient, path: EntityPath, body: object) {
  const watch = new SilenceWatch(SILENCE_MS)
  try {
    const options = { client, path, body, parseAs: 'stream', signal: watch.signal, throwOnError: true } as const
    const { data } = await api.generateEntitySummary(options)
    for await (const event of readServerSentEvents(watch.listen(data))) {
      if (event.data) yield JSON.parse(event.data) as SummaryStreamEvent
    }
  } finally {
    watch.end()
  }
}

/**
 * The sections of a summary that is being written, of which at most the last is unfinished. Finished ones stay the same
 * objects, so that they aren't drawn again.
 */
export function addSummaryEvent(
  { sections, isOpen }: { sections: SummarySection[]; isOpen: boolean },
  event: Extract<SummaryStreamEvent, { type: 'delta' | 'section' }>,
): { sections: SummarySection[]; isOpen: boolean } {
  // An open last section is taken off here and added again below in its new form. With [A, B] and
  // B open, a delta gives [A, B plus the delta], where A is the same object.
  const finished = isOpen ? sections.slice(0, -1) : sections
  // Carries the whole section, so it replaces the open one instead of adding to it. The next delta
  // then starts a new section.
  if (event.type === 'section') {
    return { sections: [...finished, { title: event.title, content: event.content }], isOpen: false }
  }
  const open = isOpen ? sections.at(-1) : undefined
  const title = (open?.title ?? '') + (event.title_delta ?? '')
  const content = (open?.content ?? '') + (event.content_delta ?? '')
  return { sections: [...finished, { title, content }], isOpen: true }
}

/** Calls `show` with the latest value, at most once in each frame. */
function createFrameWriter<Value>(show: (value: Value) => void) {
  let frame = 0
  let latest: Value
  return {
    write(value: Value): void {
      latest = value
      // A frame of 0 means that none is waiting. Three writes before the next frame schedule one
      // call, which shows the third value.
      frame ||= requestAnimationFrame(() => {
        frame = 0
        show(latest)
      })
    },
    // Leaves the frame number set, so later writes schedule nothing. Each generation therefore
    // makes its own writer.
    stop: () => cancelAnimationFrame(frame),
  }
}

interface SummaryGenerationContext {
  previousSummary: EntitySummary
}

/** Generates the summary anew. `fallback` is what the caller shows, for when nothing is cached. */
export function useGenerateEntitySummary(workspace_id: Id, entity_id: Id, fallback: EntitySummary) {
  const client = useApiClient()
  const cache = useQueryClient()
  const path = { workspace_id, entity_id }
  const { queryKey } = queries.fetchEntitySummary({ client, path })
  const getSummary = () => cache.getQueryData<EntitySummary>(queryKey) ?? fallback
  const setSummary = (summary: EntitySummary) => setCachedQuery(cache, queryKey, summary)

  /** Whether the service has the new summary, or still writes it, though the line was cut before it said so. */
  async function findWritten(previous: EntitySummary['summary']): Promise<EntitySummary | undefined> {
    const signal = AbortSignal.timeout(ANSWER_TIMEOUT_MS)
    const { data } = await api.fetchEntitySummary({ client, path, signal })
    // With no previous summary, one with any generation_id counts as new.
    const isWritten = data?.summary && data.summary.generation_id !== previous?.generation_id
    return data && (isWritten || summaryRefetchInterval(data)) ? data : undefined
  }

  async function generate(body: object): Promise<EntitySummary> {
    // Must be read before showSections puts the growing text in its place: findWritten later
    // compares with this generation_id.
    const { summary, summary_template } = getSummary()
    const created_at = new Date().toISOString()
    const showSections = (summary_sections: SummarySection[]) =>
      setSummary({
        summary: {
          id: '',
          generation_id: '',
          created_at,
          summary_sections,
          summary_version: summary?.summary_version ?? 0,
          feedback: null,
        },
        summary_status: 'processing',
        summary_template,
      })

    const writer = createFrameWriter(showSections)
    let written = { sections: [] as SummarySection[], isOpen: false }
    // Clears the old text at once, before the first event arrives.
    showSections(written.sections)
    try {
      for await (const event of readEntitySummaryStream(client, path, body)) {
        if (event.type === 'error') throw new Error(event.message)
        if (event.type === 'response') {
          const { type: _, ...response } = event
          // Stopped first, or a waiting frame would put the partial sections over the finished
          // response.
          writer.stop()
          setSummary(response)
          return response
        }
        written = addSummaryEvent(written, event)
        writer.write(written.sections)
      }
      throw new Error('Entity summary stream ended before its response.')
    } catch (error) {
      writer.stop()
      const stored = isUnanswered(error) ? await findWritten(summary) : undefined
      if (!stored) throw error
      setSummary(stored)
      // Counts as success, so onError doesn't run. If the service is still writing, the polling of
      // useEntitySummary brings the rest.
      return stored
    }
  }

  return useMutation<EntitySummary, Error, object, SummaryGenerationContext>({
    mutationKey: entitySummaryMutationKey(workspace_id, entity_id),
    mutationFn: generate,
    async onMutate() {
      const previousSummary = getSummary()
      // A read still under way could otherwise land later and overwrite the streamed text.
      await cache.cancelQueries({ queryKey })
      return { previousSummary }
    },
    onError(_error, _variables, context) {
      // Removes the partial text. The context is undefined if onMutate itself failed, and then the
      // fallback has to do.
      setSummary(context?.previousSummary ?? fallback)
      void cache.invalidateQueries({ queryKey })
    },
  })
}
