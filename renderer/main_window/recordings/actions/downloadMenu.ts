/*
 * Turns a recording into the Download entry of its menu, or into nothing when there is nothing to
 * fetch. The kinds are first narrowed to those available now, and each one left becomes an entry
 * with an address from the URL builders. Video and audio are plain links, while transcript and
 * summary open a further choice between Word and PDF. The result is data for the menu to draw; no
 * download starts here.
 */
import { msg } from '@lingui/core/macro'
import { DownloadSimpleIcon } from '@phosphor-icons/react/DownloadSimple'
import { FileAudioIcon } from '@phosphor-icons/react/FileAudio'
import { FileDocIcon } from '@phosphor-icons/react/FileDoc'
import { FilePdfIcon } from '@phosphor-icons/react/FilePdf'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import { FileVideoIcon } from '@phosphor-icons/react/FileVideo'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import type { Recording } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import type { MenuAction } from '~/ui/menu/MenuActions.tsx'
import {
  entitySummaryDownloadUrl,
  isDownloadAvailable,
  recordingAudioDownloadUrl,
  recordingTranscriptDownloadUrl,
  recordingVideoDownloadUrl,
  type DownloadFormat,
  type RecordingDownloadKind,
} from './downloads.ts'

/**
 * The submenu shows the kinds in this order, since filter and map both keep it.
 */
const KINDS: readonly RecordingDownloadKind[] = ['video', 'audio', 'transcript', 'summary']

const formatItems = (addressOf: (format: DownloadFormat) => string): MenuAction[] => [
  { key: 'word', label: 'Word', Icon: FileDocIcon, href: addressOf('word') },
  { key: 'pdf', label: 'PDF', Icon: FilePdfIcon, href: addressOf('pdf') },
]

/**
 * Doesn't check whether the kind is available, so callers have to filter first. A new kind needs a
 * case here as well as in isDownloadAvailable.
 */
function kindItem(recording: Recording, t: Translate, kind: RecordingDownloadKind): MenuAction {
  switch (kind) {
    case 'video':
      return { key: kind, label: t(msg`Video`), Icon: FileVideoIcon, href: recordingVideoDownloadUrl(recording) }
    case 'audio':
      return { key: kind, label: t(msg`Audio`), Icon: FileAudioIcon, href: recordingAudioDownloadUrl(recording) }
    case 'transcript': {
      const items = formatItems((format) => recordingTranscriptDownloadUrl(recording, format))
      return { key: kind, label: t(msg`Transcript`), Icon: FileTextIcon, items }
    }
    case 'summary': {
      const { id, workspace_id } = recording
      const items = formatItems((format) => entitySummaryDownloadUrl(workspace_id, id, format))
      return { key: kind, label: t(msg`Summary`), Icon: SparkleIcon, items }
    }
  }
}

/** What there is to download of a recording: one link by itself, or a submenu. */
export function buildDownloadMenuItem(recording: Recording, t: Translate): MenuAction | undefined {
  const items = KINDS.filter((kind) => isDownloadAvailable(recording, kind)).map((kind) => kindItem(recording, t, kind))
  const [first] = items
  if (!first) return undefined
  const download = { key: 'download', label: t(msg`Download`), Icon: DownloadSimpleIcon }
  // Only a lone entry with its own address folds into Download: a recording with just its audio
  // ready gives one direct link. A lone transcript has items and no href, so it stays a submenu,
  // with Word and PDF one level further down.
  return items.length === 1 && first.href !== undefined ? { ...download, href: first.href } : { ...download, items }
}
