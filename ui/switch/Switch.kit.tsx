/*
 * Shows the switch in both sizes and all its states, plus one that acts out a save.
 */
import { useState } from 'react'
import type { Stories } from '../kit/stories.ts'
import { Row } from '../layout/Row.tsx'
import { Switch } from './Switch.tsx'

/** Takes a moment to save. */
function Saving() {
  const [checked, setChecked] = useState(false)
  const [loading, setLoading] = useState(false)
  // The new value shows at once and loading starts with it, as a real save might do. The switch
  // ignores presses while loading, so a second timer can't start before the first has ended after
  // 1.5 seconds.
  const save = (next: boolean) => {
    setChecked(next)
    setLoading(true)
    setTimeout(() => setLoading(false), 1500)
  }
  return <Switch aria-label="Saved after a moment" {...{ checked, loading }} onCheckedChange={save} />
}

/**
 * The fixed samples are uncontrolled: `defaultChecked` sets the start, and those neither loading
 * nor disabled can be toggled.
 */
export const stories: Stories = {
  States: () => (
    <Row gap="xl">
      {(['sm', 'md'] as const).map((size) => (
        <Row key={size} gap="md" align="center">
          <Switch size={size} aria-label="Off" />
          <Switch size={size} aria-label="On" defaultChecked />
          <Switch size={size} aria-label="Off, loading" loading />
          <Switch size={size} aria-label="On, loading" loading defaultChecked />
          <Switch size={size} aria-label="Off, disabled" disabled />
          <Switch size={size} aria-label="On, disabled" disabled defaultChecked />
        </Row>
      ))}
      <Saving />
    </Row>
  ),
}
