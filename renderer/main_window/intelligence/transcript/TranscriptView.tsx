import type { TranscriptCaption, TranscriptChange, TranscriptSpeaker } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { groupCaptions } from './captionGroups.ts'

export interface TranscriptViewProps {
  captions: readonly TranscriptCaption[]
  /** Only for those who may edit, as `onTranscriptUpdate`. */
  speakers?: readonly TranscriptSpeaker[]
  /** More names that the speakers may have. */
  suggestedNames?: readonly string[]
  /** Saves the changes. The editor stays open when it fails, and the caller tells the user why. */
  onTranscriptUpdate?: (changes: TranscriptChange[]) => Promise<void>
  /** The player's position in seconds. */
  currentTime?: number
  onSeek?: (seconds: number) => void
  /** The recording is still growing. */
  live?: boolean
}

export function TranscriptView({ captions }: TranscriptViewProps) {
  return (
    <ScrollArea>
      <Column gap="xl">
        {groupCaptions(captions).map(({ segments, speaker_name, text }) => (
          <Column key={segments[0]!.id}>
            <Text variant="label2">{speaker_name}</Text>
            <Text>{text}</Text>
          </Column>
        ))}
      </Column>
    </ScrollArea>
  )
}
