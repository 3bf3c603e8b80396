/** What everything on a recording's page knows of its player. The commands stay the same functions. */
export interface RecordingPlayerState {
  /** There is something to play. */
  ready: boolean
  paused: boolean
  /** Seconds. */
  currentTime: number
  /** Seconds; 0 while it isn't known. */
  duration: number
  playbackRate: number
  isFullscreen: boolean
  /** What fills the screen in fullscreen. Popups have to stand in it then. */
  container: HTMLElement | null
  registerElement: (element: HTMLMediaElement | null) => void
  registerContainer: (element: HTMLElement | null) => void
  /** Plays on from there. */
  seek: (seconds: number) => void
  seekBy: (delta: number) => void
  togglePlay: () => void
  toggleFullscreen: () => void
  setPlaybackRate: (rate: number) => void
}

const MEDIA_EVENTS = ['timeupdate', 'durationchange', 'play', 'pause', 'ratechange'] as const

const NO_MEDIA = { paused: true, currentTime: 0, duration: 0, playbackRate: 1 }

const readMedia = ({ paused, currentTime, duration, playbackRate }: HTMLMediaElement) => ({
  paused,
  currentTime,
  duration: Number.isFinite(duration) ? duration : 0,
  playbackRate,
})

/** Plays this address from there on, as fast as the one before. */
export function loadMedia(element: HTMLMediaElement, source: string, position: number): void {
  element.defaultPlaybackRate = element.playbackRate
  element.src = source
  // Remembered until there is something to move in.
  element.currentTime = position
}

/** Follows the page's media element, and gives orders to it. */
export class RecordingPlayer {
  element: HTMLMediaElement | null = null
  #listeners = new Set<() => void>()
  #elementEvents = new AbortController()
  #containerEvents = new AbortController()

  #state: RecordingPlayerState = {
    ready: false,
    ...NO_MEDIA,
    isFullscreen: false,
    container: null,
    registerElement: (element) => this.#follow(element),
    registerContainer: (container) => this.#watchFullscreen(container),
    seek: (seconds) => {
      if (!this.element) return
      this.#moveTo(seconds)
      this.#play()
    },
    seekBy: (delta) => {
      if (this.element) this.#moveTo(Math.max(0, this.element.currentTime + delta))
    },
    togglePlay: () => {
      if (this.element?.paused || this.element?.error) this.#play()
      else this.element?.pause()
    },
    toggleFullscreen: () => {
      const { container } = this.#state
      if (!container) return
      const change =
        document.fullscreenElement === container ? document.exitFullscreen() : container.requestFullscreen()
      change.catch(() => undefined)
    },
    setPlaybackRate: (rate) => {
      if (this.element) this.element.playbackRate = rate
    },
  }

  getState = (): RecordingPlayerState => this.#state

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  #set(changes: Partial<RecordingPlayerState>): void {
    this.#state = { ...this.#state, ...changes }
    for (const listener of this.#listeners) listener()
  }

  #play(): void {
    const { element } = this
    // What has failed may be there by now.
    if (element?.error) loadMedia(element, element.src, element.currentTime)
    // Refused when a pause or another address overtakes it: nobody has to be told.
    element?.play().catch(() => undefined)
  }

  #moveTo(seconds: number): void {
    const { element } = this
    if (!element) return
    element.currentTime = seconds
    // The event comes once the picture is there; until then the old position would show again.
    this.#set({ currentTime: element.currentTime })
  }

  #follow(element: HTMLMediaElement | null): void {
    this.#elementEvents.abort()
    this.#elementEvents = new AbortController()
    const { signal } = this.#elementEvents
    this.element = element
    this.#set({ ready: element !== null, ...(element ? readMedia(element) : NO_MEDIA) })
    if (!element) return

    const read = () => this.#set(readMedia(element))
    for (const type of MEDIA_EVENTS) element.addEventListener(type, read, { signal })
    const pauseForOthers = ({ target }: Event) => target !== element && element.pause()
    document.addEventListener('play', pauseForOthers, { signal, capture: true })
  }

  #watchFullscreen(container: HTMLElement | null): void {
    this.#containerEvents.abort()
    this.#containerEvents = new AbortController()
    const { signal } = this.#containerEvents
    this.#set({ container })
    const read = () => this.#set({ isFullscreen: container !== null && document.fullscreenElement === container })
    if (container) document.addEventListener('fullscreenchange', read, { signal })
  }
}
