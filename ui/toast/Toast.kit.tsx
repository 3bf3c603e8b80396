/*
 * Shows one button for each sample toast; pressing it adds that toast through the manager, so the
 * story has to be drawn under a `ToastProvider`.
 */
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { useToastManager, type Toast } from './toastManager.ts'

/**
 * Each name serves as the button's label and as its React key, so it has to be unique.
 */
const TOASTS: Record<string, Toast> = {
  Plain: { title: 'Three tasks moved' },
  Success: { title: 'Link copied', type: 'success' },
  Failure: {
    title: "Couldn't update task",
    description:
      'Someone else changed this task in the meantime. Reload the page to see what they wrote, then try again.',
    type: 'danger',
  },
  'With an action': {
    title: 'Mai mentioned you',
    description: 'Weekly sync',
    timeout: 8000,
    actionProps: { children: 'View', onClick: () => {} },
  },
}

export const stories: Stories = {
  Toasts: () => {
    // A hook, so the story must be rendered as a component.
    const toasts = useToastManager()
    return (
      <Row gap="md" wrap>
        {Object.entries(TOASTS).map(([name, toast]) => (
          <Button key={name} variant="outline" onClick={() => toasts.add(toast)}>
            {name}
          </Button>
        ))}
      </Row>
    )
  },
}
