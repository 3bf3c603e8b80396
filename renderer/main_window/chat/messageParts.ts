/*
 * Builds up the parts of a message from the deltas and tool updates that stream in. A delta finds
 * its part by stream index and either begins it through createMessagePart or extends it through
 * mergeMessagePartDelta, while a tool update finds its step by tool_call_id in the same list. The
 * functions don't change the lists and parts they are given, but return new ones. Deltas have to
 * be applied in the order of their arrival, since their text and data are appended.
 */
import type { Citation, MessagePart, MessagePartDelta, ToolUpdate } from '~/api/index.ts'

/** A part of a message that is still arriving, at its place in the stream. Steps with tools have none. */
export interface IndexedPart {
  index: number | null
  part: MessagePart
}

export function appendCitation(
  citations: Citation[] | undefined,
  citation: Partial<Citation> | null | undefined,
): Citation[] | undefined {
  // Without a source there is nothing to cite: the list comes back as it is, which may be
  // undefined rather than empty.
  if (!citation?.source) return citations
  const { source, title, cited_text, start_index, end_index, signature } = citation
  return [...(citations ?? []), { source, title, cited_text, start_index, end_index, signature }]
}

/** The part that a first delta begins. */
export function createMessagePart(delta: MessagePartDelta): MessagePart {
  switch (delta.type) {
    case 'text':
      return { type: 'text', text: delta.text ?? '', citations: appendCitation(undefined, delta.citation) }
    case 'reasoning': {
      const { type, text, signature, id, label } = delta
      return { type, text: text ?? '', signature, id, label }
    }
    case 'image': {
      const { type, data, mime_type, width, height, id, url } = delta
      return { type, data: data ?? '', mime_type: mime_type ?? '', width, height, id, url }
    }
    case 'audio': {
      const { type, data, format, channels, sample_rate, transcript, id } = delta
      return { type, data: data ?? '', format: format ?? 'wav', channels, sample_rate, transcript, id }
    }
  }
}

/** A delta of another type leaves the part as it is. */
export function mergeMessagePartDelta(part: MessagePart, delta: MessagePartDelta): MessagePart {
  if (part.type === 'text' && delta.type === 'text') {
    const citations = appendCitation(part.citations, delta.citation)
    // The citations are spread in only when there is a list, so a delta without one neither drops
    // nor empties what the part has.
    return { ...part, text: part.text + (delta.text ?? ''), ...(citations && { citations }) }
  }
  if (part.type === 'reasoning' && delta.type === 'reasoning') {
    // Text grows by appending, while a signature or id stays until a new one comes. The label has
    // no such fallback: a delta without one clears it.
    return {
      ...part,
      text: part.text + (delta.text ?? ''),
      signature: delta.signature ?? part.signature,
      id: delta.id ?? part.id,
      label: delta.label,
    }
  }
  if (part.type === 'image' && delta.type === 'image') {
    return {
      ...part,
      data: part.data + (delta.data ?? ''),
      mime_type: delta.mime_type ?? part.mime_type,
      width: delta.width ?? part.width,
      height: delta.height ?? part.height,
      id: delta.id ?? part.id,
      url: delta.url ?? part.url,
    }
  }
  if (part.type === 'audio' && delta.type === 'audio') {
    return {
      ...part,
      data: part.data + (delta.data ?? ''),
      format: delta.format ?? part.format,
      channels: delta.channels ?? part.channels,
      sample_rate: delta.sample_rate ?? part.sample_rate,
      transcript: (part.transcript ?? '') + (delta.transcript ?? ''),
      id: delta.id ?? part.id,
    }
  }
  return part
}

/**
 * With no entry at index 1, a text delta 'Hel' for 1 is appended to the end of the list, and a
 * later 'lo' for 1 makes it 'Hello'. The list isn't sorted by index. A step has the index null,
 * which equals no number, so no delta can reach it.
 */
export function applyMessagePartDelta(
  parts: IndexedPart[],
  { index, part: delta }: { index: number; part: MessagePartDelta },
): IndexedPart[] {
  if (!parts.some((entry) => entry.index === index)) return [...parts, { index, part: createMessagePart(delta) }]
  return parts.map((entry) =>
    entry.index === index ? { index, part: mergeMessagePartDelta(entry.part, delta) } : entry,
  )
}

/** An update of a step that never began is dropped. */
export function upsertToolPart(parts: IndexedPart[], update: ToolUpdate): IndexedPart[] {
  const { tool_call_id, call, label, result } = update
  const isStep = ({ part }: IndexedPart) => part.type === 'tool' && part.tool_call_id === tool_call_id
  if (parts.some(isStep)) {
    // isStep gives a plain boolean, so the type is tested here once more to let the compiler
    // narrow the part to a tool's. An update that brings only a result keeps the earlier call, and
    // the other way round.
    return parts.map((entry) =>
      entry.part.type === 'tool' && isStep(entry)
        ? {
            ...entry,
            part: { ...entry.part, call: call ?? entry.part.call, label, result: result ?? entry.part.result },
          }
        : entry,
    )
  }
  return call ? [...parts, { index: null, part: { type: 'tool', tool_call_id, call, label, result } }] : parts
}

/** Reads as one text, quoted sources included. */
export const messagePlainText = (parts: MessagePart[]): string =>
  parts
    .map((part) => {
      // Reasoning, steps, pictures and sound give an empty string, which the filter removes, so
      // they leave no blank lines. A text 'A', a reasoning part and a source holding 'B' and 'C'
      // read 'A', 'B' and 'C', each a paragraph.
      if (part.type === 'text') return part.text
      return part.type === 'source' ? messagePlainText(part.content) : ''
    })
    .filter(Boolean)
    .join('\n\n')
