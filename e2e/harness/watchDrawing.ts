import type { Page } from 'playwright-core'

export interface Drawn {
  /** Elements outside the page itself that were drawn again. */
  frame: number
  /** Those of them that belong to no entry whose mark has come or gone. */
  needless: string[]
}

declare global {
  var drawnElements: Set<Element>
}

/** Reloads the page and from then on notes which elements React draws again. */
export async function watchDrawing(page: Page): Promise<void> {
  await page.addInitScript(noteDrawnElements)
  await page.reload()
}

/** What an action has drawn again around the page's own content. */
export async function drawnBy(page: Page, action: () => Promise<void>): Promise<Drawn> {
  await page.evaluate(() => {
    for (const marked of document.querySelectorAll('nav [data-active]')) marked.setAttribute('data-was-active', '')
    drawnElements.clear()
  })
  await action()
  return page.evaluate(() => {
    const around = [...drawnElements].filter((element) => element.closest('body') && !element.closest('main'))
    const changed = 'li:has(> :is([data-active], [data-was-active]))'
    const needless = around
      .filter((element) => !element.closest(changed))
      .map((element) => element.outerHTML.slice(0, 80))
    for (const marked of document.querySelectorAll('[data-was-active]')) marked.removeAttribute('data-was-active')
    return { frame: around.length, needless }
  })
}

interface Fiber {
  child: Fiber | null
  sibling: Fiber | null
  alternate: Fiber | null
  memoizedProps: unknown
  stateNode: unknown
}

/** Takes the place of React's developer tools, which hear of every commit also in a build for users. */
function noteDrawnElements(): void {
  const drawn = new Set<Element>()
  const compare = (next: Fiber, previous: Fiber): void => {
    if (next.stateNode instanceof Element && next.memoizedProps !== previous.memoizedProps) drawn.add(next.stateNode)
    // The same children mean that nothing below was looked at.
    if (next.child === previous.child) return
    for (let child = next.child; child; child = child.sibling) if (child.alternate) compare(child, child.alternate)
  }
  const hook = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberUnmount() {},
    onCommitFiberRoot(_: number, { current }: { current: Fiber }) {
      if (current.alternate) compare(current, current.alternate)
    },
  }
  Object.assign(globalThis, { drawnElements: drawn, __REACT_DEVTOOLS_GLOBAL_HOOK__: hook })
}
