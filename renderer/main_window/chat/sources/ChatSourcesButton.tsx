/*
 * Puts a button under which the numbered sources of an answer open in a drawer. The drawer's place
 * comes from `ChatDrawerContainerContext`, and each source becomes a row that is a link as a
 * whole. The rows follow the order of `refs` and are keyed by number, so a number must not occur
 * twice.
 */
import { use } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { sourceHostname, type CitationRef } from '../citations.ts'
import {
  ChatDrawer,
  ChatDrawerBody,
  ChatDrawerContainerContext,
  ChatDrawerHeader,
  ChatDrawerPopup,
  ChatDrawerTitle,
  ChatDrawerTrigger,
} from '../ChatDrawer.tsx'

/** Lists all pages that an answer rests on. */
export function ChatSourcesButton({ refs }: { refs: readonly CitationRef[] }) {
  const { t } = useLingui()
  // With a container the drawer stays inside it and isn't modal, so the rest of the page can still
  // be used. With null it isn't contained and becomes modal.
  const container = use(ChatDrawerContainerContext)
  return (
    <ChatDrawer modal={container === null}>
      <ChatDrawerTrigger
        render={
          <Button variant="ghost" size="xs" Icon={GlobeIcon}>
            {t`Sources`}
          </Button>
        }
      />
      <ChatDrawerPopup container={container} contained={container !== null}>
        <ChatDrawerHeader>
          <ChatDrawerTitle>
            <Trans>Sources</Trans>
          </ChatDrawerTitle>
        </ChatDrawerHeader>
        <ChatDrawerBody>
          {refs.map((ref) => (
            <SourceListRow key={ref.number} citationRef={ref} />
          ))}
        </ChatDrawerBody>
      </ChatDrawerPopup>
    </ChatDrawer>
  )
}

/**
 * The link is passed as `render`, so the row's content ends up inside the anchor.
 */
function SourceListRow({ citationRef: { number, source, title } }: { citationRef: CitationRef }) {
  // Stands under the title, and also in its place when the title is missing or empty, so such a
  // row shows the host twice.
  const host = sourceHostname(source)
  return (
    // oxlint-disable-next-line jsx-a11y/anchor-has-content -- the row's content
    <Item size="lg" role="link" render={<a href={source} target="_blank" rel="noreferrer" />}>
      <Text variant="label3" color="textTertiary" style={styles.number}>
        {number}
      </Text>
      <Column fill="horizontal">
        <Text variant="label2" truncate>
          {title || host}
        </Text>
        <Text variant="body3" color="textTertiary" truncate>
          {host}
        </Text>
      </Column>
    </Item>
  )
}

/**
 * A fixed width and equally wide digits let the titles start at the same place behind 9 and 10.
 */
const styles = stylex.create({ number: { flexShrink: 0, width: 20, fontVariantNumeric: 'tabular-nums' } })
