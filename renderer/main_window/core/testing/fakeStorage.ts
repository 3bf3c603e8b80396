import { vi } from 'vitest'

/** A file on its way to the service's storage, whose course the test decides. */
export interface SentFile {
  url: string
  method: string
  headers: Record<string, string>
  body: unknown
  aborted: boolean
  /** Without a total the browser doesn't know the length. */
  progress(loaded: number, total?: number): void
  answer(status: number): void
  loseLine(): void
}

/** Takes the place of the page's `XMLHttpRequest`. End with `vi.unstubAllGlobals()`. */
export function createFakeStorage(): SentFile[] {
  const sent: SentFile[] = []

  class FakeRequest extends EventTarget {
    upload = new EventTarget()
    status = 0
    #file: SentFile = {
      url: '',
      method: '',
      headers: {},
      body: undefined,
      aborted: false,
      progress: (loaded, total) => {
        const lengthComputable = total !== undefined
        this.upload.dispatchEvent(new ProgressEvent('progress', { lengthComputable, loaded, total }))
      },
      answer: (status) => {
        this.status = status
        this.dispatchEvent(new ProgressEvent('load'))
      },
      loseLine: () => void this.dispatchEvent(new ProgressEvent('error')),
    }

    open(method: string, url: string) {
      Object.assign(this.#file, { method, url })
    }
    setRequestHeader(name: string, value: string) {
      this.#file.headers[name] = value
    }
    send(body: unknown) {
      this.#file.body = body
      sent.push(this.#file)
    }
    abort() {
      this.#file.aborted = true
      this.dispatchEvent(new ProgressEvent('abort'))
    }
  }

  vi.stubGlobal('XMLHttpRequest', FakeRequest)
  return sent
}
