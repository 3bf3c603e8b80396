/** Runs something after a while. A process doesn't stay for it; in a page there is nothing to unref. */
export function later(milliseconds: number, run: () => void): void {
  const timer: unknown = setTimeout(run, milliseconds)
  if (typeof timer === 'object') (timer as NodeJS.Timeout).unref()
}

export const pause = (milliseconds: number) => new Promise<void>((resolve) => void setTimeout(resolve, milliseconds))
