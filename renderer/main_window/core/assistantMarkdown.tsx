import type { ComponentPropsWithRef } from 'react'
import type { MarkdownComponents } from '~/ui/markdown/MarkdownView.tsx'
import { isWebAddress } from './webAddress.ts'

function isOwnAddress(address: string): boolean {
  const { API_URL } = import.meta.env
  return URL.canParse(address) && address.startsWith(`${API_URL.replace(/\/$/, '')}/`)
}

/** A link in place of an image that isn't the service's own. */
function AssistantImage({ src, alt, title }: ComponentPropsWithRef<'img'>) {
  const address = typeof src === 'string' ? src : ''
  if (isOwnAddress(address)) return <img src={address} alt={alt} title={title} />
  const name = alt || address
  if (!isWebAddress(address)) return name
  return (
    <a href={address} target="_blank" rel="noreferrer">
      {name}
    </a>
  )
}

/**
 * For every text that the assistant has written. What it has read can make it write the address of an image with the
 * workspace's data in it, and showing that image would send them there.
 */
export const ASSISTANT_MARKDOWN: MarkdownComponents = {
  img: ({ node: _, ...props }) => <AssistantImage {...props} />,
}
