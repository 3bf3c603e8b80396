import { history, isHistoryTransaction, redoDepth, undoDepth } from '@milkdown/prose/history'
import { Plugin, PluginKey, type EditorState, type Transaction } from '@milkdown/prose/state'
import type { Mappable } from '@milkdown/prose/transform'
import { $prose } from '@milkdown/utils'

/** A stretch of the document that others have written. */
interface Range {
  from: number
  to: number
}

const key = new PluginKey<readonly Range[]>('tavrinhq-md-others')

/**
 * Undo takes back only what is still the user's own. Where others have gone on writing in it, it ends: their words would
 * go with it, and from the service, too.
 */
export const ownUndo = $prose(
  () =>
    new Plugin<readonly Range[]>({
      key,
      state: {
        init: () => [],
        apply(tr, ranges, before) {
          if (!tr.docChanged) return ranges
          // What stood there before the user's first change is part of none.
          if (undoDepth(before) + redoDepth(before) === 0) return []
          const kept = mapRanges(ranges, tr.mapping)
          const written = writtenRanges(tr)
          const cause = (tr.getMeta('appendedTransaction') as Transaction | undefined) ?? tr
          return cause.getMeta('addToHistory') === false ? [...kept, ...written] : written.reduce(cutOut, kept)
        },
      },
      filterTransaction: (tr, state) => !isHistoryTransaction(tr) || !removesText(tr, key.getState(state)!),
    }),
)

const { key: historyKey, state: historyField } = history().spec

/**
 * For when changes have been taken out of the document: undo would take them back once more. Taking the history out and in
 * again, which is the public way, would begin all plugins anew, and whoever writes would lose the focus.
 */
export const forgetUndo = (state: EditorState): Transaction =>
  state.tr.setMeta(historyKey!, { historyState: historyField!.init({}, state) })

const mapRanges = (ranges: readonly Range[], mapping: Mappable): Range[] =>
  ranges
    .map(({ from, to }) => ({ from: mapping.map(from, 1), to: mapping.map(to, -1) }))
    .filter(({ from, to }) => from < to)

function writtenRanges({ mapping }: Transaction): Range[] {
  return mapping.maps.flatMap((map, index) => {
    const written: Range[] = []
    map.forEach((_start, _end, from, to) => written.push({ from, to }))
    const later = mapping.slice(index + 1)
    return written
      .map(({ from, to }) => ({ from: later.map(from, -1), to: later.map(to, 1) }))
      .filter(({ from, to }) => from < to)
  })
}

const cutOut = (ranges: readonly Range[], { from, to }: Range): Range[] =>
  ranges.flatMap((range) =>
    [
      { from: range.from, to: Math.min(range.to, from) },
      { from: Math.max(range.from, to), to: range.to },
    ].filter((part) => part.from < part.to),
  )

function removesText({ mapping, docs }: Transaction, ranges: readonly Range[]): boolean {
  let present = ranges
  return mapping.maps.some((map, index) => {
    let removes = false
    map.forEach((start, end) => {
      removes ||= present.some(({ from, to }) => {
        const [first, last] = [Math.max(start, from), Math.min(end, to)]
        return first < last && docs[index]!.textBetween(first, last, '', '\ufffc') !== ''
      })
    })
    present = mapRanges(present, map)
    return removes
  })
}
