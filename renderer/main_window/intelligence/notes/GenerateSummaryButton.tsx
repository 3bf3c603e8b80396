/*
 * Starts a generation through the notes context without special options, and shows as loading
 * while one runs for the entity, even if it was started elsewhere.
 */
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Button } from '~/ui/button/Button.tsx'
import { useEntityNotes } from './entityNotes.ts'

export function GenerateSummaryButton({ label }: { label: string }) {
  const { isGeneratingSummary, generateSummary } = useEntityNotes()
  return (
    <Button
      variant="secondary"
      size="sm"
      Icon={SparkleIcon}
      loading={isGeneratingSummary}
      onClick={() => void generateSummary({})}
    >
      {label}
    </Button>
  )
}
