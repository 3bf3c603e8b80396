/** Fails when the operation takes longer, which itself goes on. */
export async function waitAtMost<Result>(limitMs: number, operation: Promise<Result>, reason: string): Promise<Result> {
  let timer: NodeJS.Timeout | undefined
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(reason)), limitMs)
  })
  try {
    return await Promise.race([operation, tooLate])
  } finally {
    clearTimeout(timer)
  }
}
