import { SmoothScroll } from './SmoothScroll.ts'

/** Keeps what is being said in view, until the user looks elsewhere. */
export class TranscriptFollow {
  /** Follows the newest line instead of the player. */
  #live = false
  /** Somebody edits: nothing moves under their hands. */
  #paused = false
  #enabled = true
  #listeners = new Set<() => void>()
  #viewport: HTMLElement | null = null
  #list: HTMLElement | null = null
  #scroll: SmoothScroll | undefined
  #currentNode: HTMLElement | undefined

  isEnabled = (): boolean => this.#enabled

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  setEnabled = (enabled: boolean): void => {
    if (this.#enabled === enabled) return
    this.#enabled = enabled
    for (const listener of this.#listeners) listener()
    this.#follow()
  }

  /** For a button that goes by it: the keyboard is then where the list goes. */
  resume = (): void => {
    this.setEnabled(true)
    const node = this.#live ? this.#list?.lastElementChild : this.#currentNode
    node?.querySelector<HTMLElement>('[tabindex]')?.focus({ preventScroll: true })
  }

  setMode({ live, paused }: { live: boolean; paused: boolean }): void {
    if (this.#live === live && this.#paused === paused) return
    this.#live = live
    this.#paused = paused
    // The paragraph that is being played tells of itself.
    if (live) this.#follow()
  }

  /** To the element that scrolls, and the list in it, whose growth a live transcript follows. */
  connect(viewport: HTMLElement, list: HTMLElement): () => void {
    const scroll = new SmoothScroll(viewport)
    const sizes = new ResizeObserver(() => this.#live && this.#follow())
    this.#viewport = viewport
    this.#list = list
    this.#scroll = scroll
    sizes.observe(list)
    this.#follow()
    return () => {
      sizes.disconnect()
      scroll.dispose()
    }
  }

  /** The paragraph that is now being played. */
  onNodeCurrent = (node: HTMLElement): void => {
    this.#currentNode = node
    if (!this.#viewport || this.#live) return
    const [own, frame] = [node.getBoundingClientRect(), this.#viewport.getBoundingClientRect()]
    if (own.top < frame.top || own.bottom > frame.bottom) this.#follow()
  }

  onScroll = (): void => {
    if (!this.#paused && !this.#scroll?.isOwn) this.setEnabled(false)
  }

  /** The user moves the list, even while it moves by itself. */
  onScrollIntent = (): void => {
    this.#scroll?.drop()
    this.setEnabled(false)
  }

  /** Brings something into the middle that the user asked for. */
  showInMiddle(element: HTMLElement): void {
    this.#scroll?.to(() => this.#topOf(element) - (this.#viewport!.clientHeight - element.offsetHeight) / 2, false)
  }

  #follow(): void {
    if (!this.#enabled || this.#paused) return
    const [viewport, node] = [this.#viewport, this.#currentNode]
    if (!viewport) return
    if (this.#live) this.#scroll?.to(() => viewport.scrollHeight - viewport.clientHeight, true)
    else if (node) this.#scroll?.to(() => this.#topOf(node), true)
  }

  #topOf(element: HTMLElement): number {
    const viewport = this.#viewport!
    return element.getBoundingClientRect().top - viewport.getBoundingClientRect().top + viewport.scrollTop
  }
}
