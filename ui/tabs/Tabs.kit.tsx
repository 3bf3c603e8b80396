/*
 * Shows the tabs in both appearances with the same content, uncontrolled and starting at the
 * notes.
 */
import type { Stories } from '../kit/stories.ts'
import { Tab, Tabs, TabsList, TabsPanel, type TabsAppearance } from './Tabs.tsx'

/**
 * The disabled video tab has no panel, as it can't be chosen. The `value` of the other tabs must
 * match that of their panels.
 */
const Example = ({ appearance }: { appearance: TabsAppearance }) => (
  <Tabs defaultValue="notes">
    <TabsList appearance={appearance} aria-label="Recording">
      <Tab value="notes">Notes</Tab>
      <Tab value="transcript">Transcript</Tab>
      <Tab value="tasks">Suggested tasks</Tab>
      <Tab value="video" disabled>
        Video
      </Tab>
    </TabsList>
    <TabsPanel value="notes">What was decided, in short.</TabsPanel>
    <TabsPanel value="transcript">Every word that was said.</TabsPanel>
    <TabsPanel value="tasks">What somebody promised to do.</TabsPanel>
  </Tabs>
)

export const stories: Stories = {
  Underline: () => <Example appearance="underline" />,
  Pill: () => <Example appearance="pill" />,
}
