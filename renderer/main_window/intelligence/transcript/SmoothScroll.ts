const MIN_GUARD_MS = 1200
const MAX_GUARD_MS = 5000
const GUARD_MS_PER_PX = 1.5
/** How near it counts as arrived, in px. */
const ARRIVED = 4
/** Farther than so many screens nobody follows with their eyes: the rest is jumped over. */
const MAX_SCREENS = 2

/** Scrolls a list smoothly to a place, also where the way there was never drawn and turns out longer. */
export class SmoothScroll {
  /** Where it is going, and by whose will. */
  #target: { top: number; findTop: () => number; isOwn: boolean } | null = null
  #guard: ReturnType<typeof setTimeout> | undefined
  readonly #viewport: HTMLElement

  constructor(viewport: HTMLElement) {
    this.#viewport = viewport
    viewport.addEventListener('scrollend', this.#end)
  }

  /** The list scrolls by itself, and not because the user asked for it. */
  get isOwn(): boolean {
    return this.#target?.isOwn ?? false
  }

  /** `findTop` is asked again on arrival. */
  to(findTop: () => number, isOwn: boolean): void {
    const top = findTop()
    const distance = top - this.#viewport.scrollTop
    this.drop()
    this.#target = { top, findTop, isOwn }
    // The place may be out of reach, and then nothing tells of the end.
    const guard = Math.min(MAX_GUARD_MS, Math.max(MIN_GUARD_MS, Math.abs(distance) * GUARD_MS_PER_PX))
    this.#guard = setTimeout(() => this.drop(), guard)
    const most = MAX_SCREENS * this.#viewport.clientHeight
    if (Math.abs(distance) > most) this.#viewport.scrollTop = top - Math.sign(distance) * most
    this.#viewport.scrollTo({ top, behavior: 'smooth' })
  }

  /** From now on every scroll is the user's. */
  drop(): void {
    clearTimeout(this.#guard)
    this.#target = null
  }

  dispose(): void {
    this.#viewport.removeEventListener('scrollend', this.#end)
    this.drop()
  }

  #end = (): void => {
    if (!this.#target) return
    const { top, findTop, isOwn } = this.#target
    if (Math.abs(findTop() - top) > ARRIVED) this.to(findTop, isOwn)
    else if (Math.abs(this.#viewport.scrollTop - top) <= ARRIVED) this.drop()
  }
}
