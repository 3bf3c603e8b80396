import { useEffect, useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Desktop, MeetingPrompt } from '~/bridge/index.ts'
import { announce } from '~/ui/announcer/announce.ts'
import { region } from '~/ui/app-layout/regions.ts'
import { colors, layers, radii, sizes, spacing } from '~/ui/tokens.stylex'
import { useMeetingPrompts } from '../../core/desktop/contexts.ts'
import { useMirroredState } from '../../core/desktop/mirroredState.ts'
import { MeetingPromptCard } from './MeetingPromptCard.tsx'
import { promptActions } from './promptActions.ts'

type Bridge = Desktop['meetingPrompts']

/**
 * The window that shows the prompts never has the focus, so that it takes no key from what somebody writes elsewhere. By
 * keyboard they are answered here. They show only to who comes to them, since the others see them there.
 */
export function MeetingPromptsRegion() {
  const bridge = useMeetingPrompts()
  return bridge && <Prompts bridge={bridge} />
}

function Prompts({ bridge }: { bridge: Bridge }) {
  const { t } = useLingui()
  const prompts = useMirroredState(bridge) ?? []
  const [entered, setEntered] = useState<string | null>(null)
  const focused = prompts.some(({ id }) => id === entered) ? entered : null
  useEffect(() => {
    bridge.setFocusedPrompt(focused)
    if (focused === null) return undefined
    // A window that is closed says nothing of its focus, and the countdown would never go on.
    const leave = () => bridge.setFocusedPrompt(null)
    window.addEventListener('pagehide', leave)
    return () => window.removeEventListener('pagehide', leave)
  }, [bridge, focused])
  if (prompts.length === 0) return null
  return (
    <section {...region} aria-label={t`Meeting prompts`} {...stylex.props(styles.region)}>
      {prompts.map((prompt) => (
        <Prompt
          key={prompt.id}
          {...{ bridge, prompt }}
          onFocus={() => setEntered(prompt.id)}
          onBlur={() => setEntered(null)}
        />
      ))}
    </section>
  )
}

const ignore = () => {}

interface PromptProps {
  bridge: Bridge
  prompt: MeetingPrompt
  onFocus: () => void
  onBlur: () => void
}

function Prompt({ bridge, prompt, ...focus }: PromptProps) {
  const card = useRef<HTMLDivElement>(null)
  useEffect(() => announce(card.current!.innerText), [])
  return (
    <div ref={card} {...focus}>
      <MeetingPromptCard
        prompt={prompt}
        // The window that shows it to all counts.
        paused
        {...promptActions(bridge, prompt)}
        onPointerEnter={ignore}
        onPointerLeave={ignore}
      />
    </div>
  )
}

const styles = stylex.create({
  region: {
    position: 'fixed',
    bottom: `calc(${sizes.footerHeight} + ${spacing.lg})`,
    insetInlineStart: '50%',
    transform: 'translateX(-50%)',
    zIndex: layers.zIndexPopover,
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.md,
    width: 'min(376px, 100vw - 32px)',
    borderRadius: radii.xl,
    opacity: { default: 0, ':focus-within': 1 },
    pointerEvents: { default: 'none', ':focus-within': 'auto' },
    outline: { default: 'none', ':focus-visible': `2px solid ${colors.focusRing}` },
  },
})
