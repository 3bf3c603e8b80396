/** So near to the end the reader follows what is new. */
const AT_BOTTOM_THRESHOLD = 80
/** Where a question comes to stand below the top. */
const ANCHOR_TOP_OFFSET = 64

interface ListElements {
  viewport: HTMLElement
  content: HTMLElement
  /** Gives a question at the end room to come to the top. */
  spacer: HTMLElement
}

/**
 * Scrolls a list of messages. It opens at its end and stays there until the reader scrolls, however late its pictures and
 * formulas are drawn. A new question moves to the top, with room for its answer below it. Apart from that the list never
 * moves by itself, and what arrives leaves the reader in place.
 */
export class MessageScroller {
  #elements: ListElements | undefined
  #anchor: Element | undefined
  #lastRegistered: Element | undefined
  #keepsEnd = true
  #lastTop = 0
  #lastHeight = 0
  readonly #onAtBottom: (atBottom: boolean) => void

  constructor(onAtBottom: (atBottom: boolean) => void) {
    this.#onAtBottom = onAtBottom
  }

  /** The function that it returns ends it. */
  mount(elements: ListElements): () => void {
    this.#elements = elements
    const observer = new ResizeObserver(() => this.#adjust())
    observer.observe(elements.content)
    observer.observe(elements.viewport)
    this.#adjust()
    return () => {
      observer.disconnect()
      this.#elements = undefined
    }
  }

  readonly onScroll = (): void => {
    if (!this.#elements) return
    const { scrollTop } = this.#elements.viewport
    if (scrollTop < this.#lastTop && this.#distance() > 1) this.#keepsEnd = false
    this.#lastTop = scrollTop
    this.#tellEdge()
  }

  readonly scrollToEnd = (): void =>
    this.#elements?.viewport.scrollTo({ top: this.#elements.viewport.scrollHeight, behavior: scrollBehavior() })

  /** `wasShown` tells of a question that had to wait: it comes to the top only for a reader who follows the end. */
  registerAnchor(element: Element, wasShown: boolean): void {
    if (element === this.#lastRegistered) return
    this.#lastRegistered = element
    // What a thread opens with leaves it at its end.
    if (!this.#elements || (wasShown && this.#distance() >= AT_BOTTOM_THRESHOLD)) return
    const { viewport } = this.#elements
    this.#anchor = element
    this.#keepsEnd = false
    this.#resizeSpacer()
    const top = element.getBoundingClientRect().top - viewport.getBoundingClientRect().top + viewport.scrollTop
    viewport.scrollTo({ top: Math.max(0, top - ANCHOR_TOP_OFFSET), behavior: scrollBehavior() })
  }

  /** How much there is below what is in view. */
  #distance(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.#elements!.viewport
    return scrollHeight - scrollTop - clientHeight
  }

  #tellEdge(): void {
    this.#onAtBottom(this.#distance() < AT_BOTTOM_THRESHOLD)
  }

  #adjust(): void {
    if (!this.#elements) return
    const { viewport } = this.#elements
    this.#resizeSpacer()
    // A composer that grows takes its room from the list, and would cover the end.
    const shrunkBy = this.#lastHeight - viewport.clientHeight
    const followsEnd = shrunkBy > 0 && this.#distance() <= shrunkBy + 1
    if (this.#keepsEnd || followsEnd) viewport.scrollTop = viewport.scrollHeight
    this.#lastHeight = viewport.clientHeight
    this.#lastTop = viewport.scrollTop
    this.#tellEdge()
  }

  #resizeSpacer(): void {
    const { viewport, content, spacer } = this.#elements!
    let height = 0
    if (this.#anchor?.isConnected) {
      const below = content.getBoundingClientRect().bottom - this.#anchor.getBoundingClientRect().top
      height = Math.max(0, viewport.clientHeight - ANCHOR_TOP_OFFSET - below)
    }
    if (height === 0) this.#anchor = undefined
    spacer.style.height = `${height}px`
  }
}

const scrollBehavior = (): ScrollBehavior =>
  matchMedia('(prefers-reduced-motion: reduce)').matches ? 'auto' : 'smooth'
