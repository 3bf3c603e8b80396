import { mkdir, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { getPath } from './paths.ts'

function fileName(response: Response): string {
  const disposition = response.headers.get('content-disposition') ?? ''
  const encoded = /filename\*=UTF-8''([^;]+)/i.exec(disposition)?.[1]
  const plain = /filename="?([^";]+)/i.exec(disposition)?.[1]
  const name = encoded ? decodeURIComponent(encoded) : (plain ?? path.basename(new URL(response.url).pathname))
  return path.basename(name) || 'download'
}

/** Saves an address in the downloads folder, next to what has its name already. */
export async function saveDownload(url: string, headers: Record<string, string>): Promise<void> {
  const response = await fetch(url, { headers })
  if (!response.ok) return
  const folder = getPath('downloads')
  await mkdir(folder, { recursive: true })
  const { name, ext } = path.parse(fileName(response))
  const content = Buffer.from(await response.arrayBuffer())
  for (let copy = 0; ; copy++) {
    const file = path.join(folder, `${name}${copy ? ` (${copy})` : ''}${ext}`)
    const saved = await writeFile(file, content, { flag: 'wx' }).then(
      () => true,
      (error: NodeJS.ErrnoException) => {
        if (error.code !== 'EEXIST') throw error
        return false
      },
    )
    if (saved) return
  }
}
