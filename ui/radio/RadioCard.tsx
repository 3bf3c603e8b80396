/*
 * Builds a large choice out of an `Item` rendered as a `label`, with a `Radio` inside. The browser
 * passes a press on the label to the radio, so the card needs no handler of its own. Everything
 * that isn't about the card's looks or texts goes to the radio, while `style` goes to the card.
 * The card reads its state back from the radio through `:has()`.
 */
import { useId, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import type { IconGlyph } from '../icon.ts'
import { Item } from '../item/Item.tsx'
import { ItemContent } from '../item/ItemContent.tsx'
import { ItemDescription } from '../item/ItemDescription.tsx'
import { ItemTitle } from '../item/ItemTitle.tsx'
import { colors, radii } from '../tokens.stylex'
import { Radio, type RadioProps } from './Radio.tsx'

/**
 * The `title` of HTML is a string shown as a tooltip; here it is visible content, so the inherited
 * one is taken out first.
 */
export type RadioCardProps = Omit<RadioProps, 'title'> & {
  title: ReactNode
  description?: ReactNode
  Icon?: IconGlyph
}

/** A radio with its explanation. A press anywhere on the card chooses it. */
export function RadioCard({ title, description, Icon, style, ...radio }: RadioCardProps) {
  // Two cards with the same texts still need different ids, or both radios would be named by the
  // first card.
  const id = useId()
  const titleId = `${id}-title`
  // The label encloses title and description, so without these ids both would run together into
  // the radio's name. The description is only pointed to when there is one.
  const descriptionId = `${id}-description`
  return (
    // As a list item the card would hide from assistive technology that it is a choice.
    <Item
      variant="card"
      size="lg"
      orientation="vertical"
      role={undefined}
      // oxlint-disable-next-line jsx-a11y/label-has-associated-control -- the children of the card go into it
      render={<label />}
      style={[styles.card, style]}
    >
      <span {...stylex.props(styles.top)}>
        {Icon && (
          <span aria-hidden="true" {...stylex.props(styles.tile)}>
            <Icon {...stylex.props(styles.glyph)} />
          </span>
        )}
        <Radio
          {...radio}
          aria-labelledby={titleId}
          aria-describedby={description ? descriptionId : undefined}
          style={styles.radio}
        />
      </span>
      <ItemContent>
        <ItemTitle id={titleId}>{title}</ItemTitle>
        {description && (
          <ItemDescription id={descriptionId} numberOfLines={3}>
            {description}
          </ItemDescription>
        )}
      </ItemContent>
    </Item>
  )
}

/**
 * The attribute sits on the radio within, not on the card.
 */
const disabled = ':has([data-disabled])'

/**
 * With a `flexBasis` of 0 cards in a row share the width evenly, however long their texts are. The
 * automatic margin keeps the radio at the end also without an icon, where `space-between` would
 * put a lone child at the start.
 */
const styles = stylex.create({
  card: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    alignSelf: 'stretch',
    borderColor: { default: colors.borderSubtle, ':has([data-checked])': colors.borderStrong },
    opacity: { default: 1, [disabled]: 0.55 },
    cursor: { default: 'pointer', [disabled]: 'not-allowed' },
  },
  top: { display: 'flex', alignItems: 'flex-start', justifyContent: 'space-between' },
  tile: {
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: 36,
    height: 36,
    borderRadius: radii.lg,
    backgroundColor: colors.bgMuted,
    color: colors.textSecondary,
  },
  glyph: { width: 20, height: 20 },
  // The card is faded as a whole already.
  radio: { marginInlineStart: 'auto', opacity: 1 },
})
