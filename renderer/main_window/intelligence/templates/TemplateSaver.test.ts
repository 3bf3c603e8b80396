/*
 * Checks the rules for saving templates without rendering a page: when the saver sends a request,
 * how the changes of two people are merged, what can be saved at all, and how templates are
 * grouped and sections reordered. The saver tests use requests that stay open until the test
 * answers them, so that a change can arrive in the middle of a save. The others call a function
 * and compare its result.
 */
import { expect, test, vi } from 'vitest'
import type { SummaryTemplate, SummaryTemplatePayload } from '~/api/index.ts'
import { reorderSections } from './reorderSections.ts'
import {
  buildSummaryTemplatePayload,
  groupTemplatesByCategory,
  mergeSummaryTemplates,
  summaryTemplateFormOf,
  summaryTemplatePayloadOf,
  type SummaryTemplateForm,
} from './summaryTemplateForm.ts'
import { TemplateSaver } from './TemplateSaver.ts'

const template: SummaryTemplate = {
  id: 'stand-up',
  workspace_id: 'senna',
  user_id: 'linh',
  user: { name: 'Linh', avatar_url: null },
  title: 'Stand-up ',
  visibility: 'workspace',
  category: null,
  language: 'en',
  is_recommended: false,
  capabilities: { can_update: true, can_delete: true, can_clone: true },
}
const sections = [{ title: 'Blocked', prompt: 'Who is blocked' }]
const filled = (title: string): SummaryTemplateForm => ({ ...summaryTemplateFormOf(template, sections), title })

/** Requests that are answered when the test says so. */
function startRequests() {
  // Answered in the order of sending. Calling `answer` with no request open throws.
  const answers: (() => void)[] = []
  const sent: [string, SummaryTemplatePayload][] = []
  // `action` is `create` for a new template and the template's id for an update.
  const request = (action: string, payload: SummaryTemplatePayload) => {
    sent.push([action, payload])
    // Every answer carries the id `new`, which is why an update after a creation is listed as
    // `new: ABC`.
    return new Promise<SummaryTemplate>((resolve) => answers.push(() => resolve({ ...template, id: 'new' })))
  }
  return {
    answer: async () => {
      answers.shift()!()
      // A timer runs after the promise callbacks that are waiting, so the saver has dealt with the
      // answer, and sent what comes next, before the test goes on.
      await new Promise((resolve) => setTimeout(resolve))
    },
    titles: () => sent.map(([action, { title }]) => `${action}: ${title}`),
    requests: {
      create: (payload: SummaryTemplatePayload) => request('create', payload),
      update: (id: string, payload: SummaryTemplatePayload) => request(id, payload),
      onFailure: vi.fn<() => void>(),
      onCreated: vi.fn<(created: SummaryTemplate) => void>(),
    },
  }
}

test('a new template is created once, and what was typed meanwhile follows', async () => {
  const saver = new TemplateSaver(filled('A'), null, [])
  const { requests, answer, titles } = startRequests()
  // Not awaited: the request is answered only further down, so waiting here would hang the test.
  void saver.save(requests)
  for (const title of ['AB', 'ABC']) {
    saver.change(filled(title))
    void saver.save(requests)
  }
  // The first answer ends the creation and lets the latest text follow as an update. `AB` is never
  // sent, since `ABC` had replaced it by then. `onCreated` waits for the second answer.
  await answer()
  expect(requests.onCreated).not.toHaveBeenCalled()
  await answer()
  expect(titles()).toEqual(['create: A', 'new: ABC'])
  expect(requests.onCreated).toHaveBeenCalledOnce()
})

test('only what has changed is sent, and nothing once the template is deleted', () => {
  const { requests, titles } = startRequests()
  // The form differs from the stored title by a trailing space only, which doesn't count as a
  // change.
  const saver = new TemplateSaver(filled('Stand-up '), { ...template, title: 'Stand-up' }, sections)
  void saver.save(requests)
  // An empty title can't be saved, so this change sends nothing either.
  saver.change(filled(''))
  void saver.save(requests)
  // This one could be saved; it is `stop` that keeps both `save` and `saveNow` from sending it.
  saver.change(filled('Daily'))
  saver.stop()
  void saver.save(requests)
  saver.saveNow(requests)
  expect(titles()).toEqual([])
})

test('saving leaves what a colleague has changed meanwhile, and a renamed section stays where it is', () => {
  const payloadOf = (changes: Partial<SummaryTemplate>, ...titles: string[]) =>
    summaryTemplatePayloadOf(
      { ...template, ...changes },
      titles.map((title) => ({ title, prompt: 'What' })),
    )
  // The state both people started from. The two equal sections make sure that duplicates aren't
  // merged into one.
  const from = payloadOf({}, 'Blocked', 'Next', 'Next')
  const own = payloadOf({ title: 'Daily' }, 'Blockers', 'Next', 'Next')
  // The colleague changed the language and added a section. The merge takes both, along with the
  // own title and the renamed first section.
  const stored = payloadOf({ language: 'vi' }, 'Blocked', 'Next', 'Next', 'Risks')
  expect(mergeSummaryTemplates(from, own, stored)).toEqual(
    payloadOf({ title: 'Daily', language: 'vi' }, 'Blockers', 'Next', 'Next', 'Risks'),
  )
})

test('of one section two people change the title and what it asks for', () => {
  const of = (...sections: [title: string, prompt: string][]) =>
    summaryTemplatePayloadOf(
      template,
      sections.map(([title, prompt]) => ({ title, prompt })),
    )
  const from = of(['Blocked', 'What'], ['Next', 'Who'])
  const renamed = of(['Blockers', 'What'], ['Next', 'Who'])
  const rewritten = of(['Blocked', 'What is in the way'], ['Next', 'Who'])
  const both = of(['Blockers', 'What is in the way'], ['Next', 'Who'])
  // Tried both ways round, since the result mustn't depend on whose change was stored first.
  expect(mergeSummaryTemplates(from, renamed, rewritten)).toEqual(both)
  expect(mergeSummaryTemplates(from, rewritten, renamed)).toEqual(both)
})

test.each([
  { name: 'blank sections are left out', add: [{ title: ' ', prompt: '' }], count: 1 },
  { name: 'a section without a prompt can’t be saved', add: [{ title: 'Half', prompt: ' ' }], count: null },
  { name: 'a prompt can be too long', add: [{ title: 'Long', prompt: 'x'.repeat(1501) }], count: null },
  { name: 'a title can be too long', title: 'x'.repeat(256), add: [], count: null },
])('$name', ({ title = ' Weekly ', add, count }) => {
  // The ids are just positions, enough to tell the sections of one form apart.
  const form = { ...filled(title), sections: [...sections, ...add].map((section, id) => ({ ...section, id: `${id}` })) }
  const payload = buildSummaryTemplatePayload(form)
  // A null payload and a null `count` both stay null here. Otherwise the padded title has to come
  // out trimmed: the blank section is dropped, which leaves `['Weekly', 1]`.
  expect(payload && [payload.title, payload.sections.length]).toEqual(count && ['Weekly', count])
})

test('unknown categories come last', () => {
  // The cast lets in a category that the type doesn't know. It ends up in the null group, which
  // therefore counts 2, and `team` comes before `legal` although it was passed later.
  const of = (category: string | null) => ({ ...template, category }) as SummaryTemplate
  const groups = groupTemplatesByCategory([of(null), of('gardening'), of('legal'), of('team')])
  expect(groups.map(({ category, templates }) => [category, templates.length])).toEqual([
    ['team', 1],
    ['legal', 1],
    [null, 2],
  ])
})

// Each case drops `a` from the order `abc`. Landing before `b` changes nothing, and neither `a`
// itself nor an unknown id will do as a neighbour, so those three give undefined.
test.each([
  { previousItemId: 'b', nextItemId: 'c', order: 'bac' },
  { previousItemId: 'c', nextItemId: null, order: 'bca' },
  { previousItemId: null, nextItemId: 'b', order: undefined },
  { previousItemId: null, nextItemId: 'a', order: undefined },
  { previousItemId: null, nextItemId: 'gone', order: undefined },
])('dropped between $previousItemId and $nextItemId', ({ order, ...place }) => {
  const rows = ['a', 'b', 'c'].map((id) => ({ id, title: '', prompt: '' }))
  // When there is no new order, `?.` skips the rest of the chain, `join` included, so the result
  // is undefined and not an empty text.
  expect(
    reorderSections(rows, { itemId: 'a', ...place })
      ?.map(({ id }) => id)
      .join(''),
  ).toBe(order)
})
