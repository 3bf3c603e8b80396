/*
 * Fixes the order, names and icons of the live panels, from which both the tabs and the accepted
 * URL values are derived.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { ArticleIcon } from '@phosphor-icons/react/Article'
import { ChatTextIcon } from '@phosphor-icons/react/ChatText'
import { LightbulbIcon } from '@phosphor-icons/react/Lightbulb'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import type { IconGlyph } from '~/ui/icon.ts'

/**
 * `as const` keeps the four literals, so `LivePanel` is a union of them.
 */
export const LIVE_PANEL_ORDER = ['insights', 'summary', 'transcript', 'ask'] as const
export type LivePanel = (typeof LIVE_PANEL_ORDER)[number]

/**
 * A panel added to the order doesn't compile until it has an entry here.
 */
export const LIVE_PANELS: Record<LivePanel, { label: MessageDescriptor; Icon: IconGlyph }> = {
  insights: { label: msg`Insights`, Icon: LightbulbIcon },
  summary: { label: msg`Summary`, Icon: ArticleIcon },
  transcript: { label: msg`Transcript`, Icon: ChatTextIcon },
  ask: { label: msg`Ask Tavrin`, Icon: SparkleIcon },
}
