/*
 * Shows the ways to copy: plain text through the hook, and markdown and a link through functions
 * called directly. Each reports by toast, but only the first button also changes its icon, because
 * only the hook keeps a `copied` state.
 */
import { CheckIcon } from '@phosphor-icons/react/Check'
import { CopyIcon } from '@phosphor-icons/react/Copy'
import { useLingui } from '@lingui/react'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { useToastManager } from '../toast/toastManager.ts'
import { copyLink, copyMarkdown } from './clipboard.ts'
import { useCopy } from './useCopy.ts'

function CopyButtons() {
  const { copy, copied } = useCopy()
  // The copy functions aren't hooks and can't read a context, so the component hands them the
  // translation and the toasts.
  const { _: translate } = useLingui()
  const toasts = useToastManager()
  return (
    <Row gap="md">
      <Button variant="outline" Icon={copied ? CheckIcon : CopyIcon} onClick={() => copy('dana@tavrin.example')}>
        Copy email
      </Button>
      <Button variant="outline" onClick={() => copyMarkdown('# Notes\n\n- **Ship** it', translate, toasts)}>
        Copy notes
      </Button>
      <Button variant="outline" onClick={() => copyLink('acme/tasks/1', translate, toasts)}>
        Copy link
      </Button>
    </Row>
  )
}

export const stories: Stories = { 'Copy buttons': CopyButtons }
