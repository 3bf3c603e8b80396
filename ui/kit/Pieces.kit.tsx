/*
 * Shows small components that need little around them, from labels and spinners to scroll areas
 * and a preview card. Only the progress story has state and a timer; the others are fixed markup.
 * Sizes that matter for a story, such as a scroll area smaller than its content, are set in the
 * styles at the end.
 */
import { useEffect, useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Label } from '../label/Label.tsx'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { Separator } from '../layout/Separator.tsx'
import { MetaDot } from '../meta-dot/MetaDot.tsx'
import { PreviewCard, PreviewCardPopup, PreviewCardTrigger } from '../preview-card/PreviewCard.tsx'
import { Progress } from '../progress/Progress.tsx'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { Skeleton } from '../skeleton/Skeleton.tsx'
import { Spinner } from '../spinner/Spinner.tsx'
import { Text } from '../text/Text.tsx'
import { colors } from '../tokens.stylex'
import type { Stories } from './stories.ts'

export const stories: Stories = {
  'Label, meta dot, separator, spinner': () => (
    <Column gap="md">
      <Label required>Company name</Label>
      <Row gap="sm">
        <Text variant="body2">12 min</Text>
        <MetaDot>
          <Text variant="body2">4 guests</Text>
        </MetaDot>
      </Row>
      <Separator />
      <Row gap="md">
        <Spinner />
        <Separator orientation="vertical" />
        <Spinner width={24} height={24} />
      </Row>
    </Column>
  ),
  // The first is narrower and has its own height, like a title above two lines of text.
  Skeleton: () => (
    <Column gap="md">
      <Skeleton style={styles.title} />
      <Skeleton />
      <Skeleton />
    </Column>
  ),
  // One bar moves, one has `null` instead of a value, and one stands still in the danger tone.
  Progress: () => {
    // Starts at 10 and grows by 15 each second: 10, 25 and so on to 100, then 0. The next round
    // goes from 90 to 105, which is why the value is limited to 100 where it is passed on.
    const [value, setValue] = useState(10)
    // The updater gets the current value, so the effect can run once and needn't restart the timer
    // at each step. Without the cleanup the timer would go on after the story is gone.
    useEffect(() => {
      const timer = setInterval(() => setValue((now) => (now >= 100 ? 0 : now + 15)), 1000)
      return () => clearInterval(timer)
    }, [])
    return (
      <Column gap="md">
        <Progress value={Math.min(value, 100)} aria-label="Upload" />
        <Progress value={null} aria-label="Waiting" />
        <Progress value={70} tone="danger" aria-label="Storage" />
      </Column>
    )
  },
  'Scroll area': () => (
    <Row gap="xl">
      <ScrollArea style={styles.area} fadeY>
        {Array.from({ length: 20 }, (_, index) => (
          <Text key={index} as="p" variant="body2" truncate>
            Line {index + 1}: a line that is longer than its scroll area is wide
          </Text>
        ))}
      </ScrollArea>
      <ScrollArea style={styles.area}>
        <div {...stylex.props(styles.large)} />
      </ScrollArea>
      <ScrollArea style={styles.area} fillViewport>
        <Column fill="vertical" justify="center" align="center">
          <Text variant="body2">In the middle</Text>
        </Column>
      </ScrollArea>
    </Row>
  ),
  'Preview card': () => (
    <PreviewCard>
      <PreviewCardTrigger href="#recording">A link to a recording</PreviewCardTrigger>
      <PreviewCardPopup>
        <Text as="p" variant="label2">
          Weekly sync
        </Text>
        <Text as="p" variant="body3" color="textSecondary">
          The team agrees on the release date and on who writes the announcement.
        </Text>
      </PreviewCardPopup>
    </PreviewCard>
  ),
}

/**
 * `large` is bigger than `area` in both directions, so it scrolls both ways; its stripes, repeated
 * every 40 pixels, make the movement visible. The twenty lines of text are cut to the width and
 * scroll only down.
 */
const styles = stylex.create({
  title: { width: '40%', height: 20 },
  area: { width: 220, height: 160, borderWidth: 1, borderStyle: 'solid', borderColor: colors.border },
  large: {
    width: 600,
    height: 600,
    backgroundImage: `repeating-linear-gradient(45deg, ${colors.bgMuted} 0 20px, transparent 20px 40px)`,
  },
})
