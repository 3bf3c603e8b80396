import { StrictMode } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import type { Analytics } from './analytics.ts'
import { AnalyticsContext, useCaptureOnRender } from './useAnalytics.ts'

function Slide({ index }: { index: number }) {
  // From index 2 on there are no properties, which means no event although the index has changed.
  useCaptureOnRender('app:feature_tour_view', () => (index < 2 ? { slide_index: index } : undefined), [index])
  return null
}

test('an event goes out once for each change, also in strict mode', async () => {
  const capture = vi.fn<Analytics['capture']>()
  const slide = (index: number) => (
    <StrictMode>
      <AnalyticsContext value={{ capture } as unknown as Analytics}>
        <Slide index={index} />
      </AnalyticsContext>
    </StrictMode>
  )
  const { rerender } = await render(slide(0))
  // Index 0 is rendered twice without a change and index 2 yields nothing, so four renders leave
  // two events.
  for (const index of [0, 1, 2]) await rerender(slide(index))
  expect(capture.mock.calls.map(([, properties]) => properties)).toEqual([{ slide_index: 0 }, { slide_index: 1 }])
})
