/*
 * Shows the slider in a column of fixed width, once with its value held by the caller and once
 * disabled.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Text } from '../text/Text.tsx'
import { Slider } from './Slider.tsx'

/**
 * Keeps the running value apart from the committed one: dragged from 30 to 80, it reads "At 80,
 * playing from 30" until the thumb is let go.
 */
function Seek() {
  const [value, setValue] = useState(30)
  const [committed, setCommitted] = useState(30)
  return (
    <>
      <Slider
        aria-label="Seek"
        min={0}
        max={120}
        value={value}
        onValueChange={setValue}
        onValueCommitted={setCommitted}
      />
      <Text color="textTertiary">{`At ${value}, playing from ${committed}`}</Text>
    </>
  )
}

export const stories: Stories = {
  Sliders: () => (
    <Column gap="md" style={styles.wide}>
      <Seek />
      <Slider aria-label="Disabled" defaultValue={40} disabled />
    </Column>
  ),
}

const styles = stylex.create({ wide: { width: 320 } })
