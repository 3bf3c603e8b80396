/** So near to the end the reader follows what is new. */
const AT_BOTTOM_THRESHOLD = 80
/** Where a question comes to stand below the top. */
const ANCHOR_TOP_OFFSET = 64

/**
 * Scrolls a list of messages. It opens at its end and stays there until the reader scrolls, however late its pictures and
 * formulas are drawn. A new question moves to the top, with room for its answer below it. Apart from that the list never
 * moves by itself, and what arrives leaves the reader in place.
 */
export class MessageScroller {
  #viewport: HTMLElement | undefined
  #content: HTMLElement | undefined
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
  mount(viewport: HTMLElement, content: HTMLElement): () => void {
    this.#viewport = viewport
    this.#content = content
    const observer = new ResizeObserver(() => this.#adjust())
    observer.observe(viewport)
    observer.observe(content)
    this.#adjust()
    viewport.scrollTop = viewport.scrollHeight
    return () => {
      observer.disconnect()
      this.#viewport = this.#content = undefined
    }
  }

  readonly onScroll = (): void => {
    if (!this.#viewport) return
    const { scrollTop } = this.#viewport
    if (scrollTop < this.#lastTop && this.#distance() > 1) this.#keepsEnd = false
    this.#lastTop = scrollTop
    this.#tellEdge()
  }

  readonly scrollToEnd = (): void => this.#scrollTo(this.#viewport?.scrollHeight ?? 0)

  /** `wasShown` tells of a question that had to wait: it comes to the top only for a reader who follows the end. */
  registerAnchor(element: Element, wasShown: boolean): void {
    if (element === this.#lastRegistered) return
    this.#lastRegistered = element
    // A thread that opens with a question under way opens at its end too, but doesn't follow the answer.
    if (!this.#viewport) this.#keepsEnd = false
    if (!this.#viewport || (wasShown && this.#distance() >= AT_BOTTOM_THRESHOLD)) return
    this.#anchor = element
    this.#keepsEnd = false
    this.#makeRoom()
    const top = element.getBoundingClientRect().top - this.#viewport.getBoundingClientRect().top
    this.#scrollTo(Math.max(0, this.#viewport.scrollTop + top - ANCHOR_TOP_OFFSET))
  }

  /** A question that couldn't be sent is gone, and needs no room. */
  releaseAnchor(element: Element): void {
    if (element === this.#lastRegistered) this.#lastRegistered = undefined
    if (element !== this.#anchor || !this.#viewport) return
    this.#anchor = undefined
    this.#makeRoom()
  }

  #scrollTo(top: number): void {
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches
    this.#viewport?.scrollTo({ top, behavior: isCalm ? 'auto' : 'smooth' })
  }

  /** How much there is below what is in view. */
  #distance(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.#viewport!
    return scrollHeight - scrollTop - clientHeight
  }

  #tellEdge(): void {
    this.#onAtBottom(this.#distance() < AT_BOTTOM_THRESHOLD)
  }

  #adjust(): void {
    const viewport = this.#viewport
    if (!viewport) return
    this.#makeRoom()
    // A composer that grows takes its room from the list, and would cover the end.
    const shrunkBy = this.#lastHeight - viewport.clientHeight
    const followsEnd = shrunkBy > 0 && this.#distance() <= shrunkBy + 1
    if (this.#keepsEnd || followsEnd) viewport.scrollTop = viewport.scrollHeight
    this.#lastHeight = viewport.clientHeight
    this.#lastTop = viewport.scrollTop
    this.#tellEdge()
  }

  /**
   * Makes the content high enough for its question to stand at the top. The answer then grows into that room without a
   * change of size, and once it needs more the question is let go.
   */
  #makeRoom(): void {
    const content = this.#content!
    const room = this.#anchor?.isConnected
      ? Math.round(
          this.#anchor.getBoundingClientRect().top -
            content.getBoundingClientRect().top +
            this.#viewport!.clientHeight -
            ANCHOR_TOP_OFFSET,
        )
      : 0
    content.style.minHeight = `${room}px`
    if (content.offsetHeight > room) {
      this.#anchor = undefined
      content.style.minHeight = ''
    }
  }
}
