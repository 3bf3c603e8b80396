/*
 * Lays out list items as stories, each a caption with the component it shows. The first two
 * stories go through the variants, sizes and states with one shared `Example`; the third builds
 * its items by hand, to set other media and longer text. Texts are mostly too long for their line,
 * so that cutting and shrinking can be seen.
 */
import { DotsThreeIcon } from '@phosphor-icons/react/DotsThree'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import { StarIcon } from '@phosphor-icons/react/Star'
import { Avatar } from '../avatar/Avatar.tsx'
import { Badge } from '../badge/Badge.tsx'
import { Button } from '../button/Button.tsx'
import type { Stories } from '../kit/stories.ts'
import { Item, type ItemProps } from './Item.tsx'
import { ItemActions } from './ItemActions.tsx'
import { ItemContent } from './ItemContent.tsx'
import { ItemDescription } from './ItemDescription.tsx'
import { ItemGroup } from './ItemGroup.tsx'
import { ItemMedia } from './ItemMedia.tsx'
import { ItemTitle } from './ItemTitle.tsx'

/**
 * Longer than a narrow item is wide. The last story joins it three times, so that even two lines
 * can overflow.
 */
const LONG = 'Quarterly planning with the design, research and platform teams, first part of three, in the large room'

/**
 * `title` is taken out of the props, or it would reach the element as its HTML title. With
 * `render` the whole item is a link or a button, and the actions are left out, since buttons may
 * not stand inside either.
 */
function Example({ title = 'Weekly sync', ...props }: ItemProps & { title?: string }) {
  return (
    <Item {...props}>
      <ItemMedia>
        <FileTextIcon />
      </ItemMedia>
      <ItemContent>
        <ItemTitle>{title}</ItemTitle>
        <ItemDescription>{LONG}</ItemDescription>
      </ItemContent>
      {!props.render && (
        <ItemActions>
          <Button variant="ghost" size="xs" Icon={StarIcon} aria-label="Favourite" />
          <Button variant="ghost" size="xs" Icon={DotsThreeIcon} aria-label="More" />
        </ItemActions>
      )}
    </Item>
  )
}

export const stories: Stories = {
  Rows: () => (
    <ItemGroup>
      <Example size="sm" />
      <Example title={LONG} />
      <Example size="lg" selected title="Selected" />
      <Example render={<a href="#item" />} title="A link" />
    </ItemGroup>
  ),
  // `hoverable` is set on two of the four, so cards that answer to the pointer stand beside cards
  // that don't.
  Cards: () => (
    <ItemGroup>
      <Example variant="card" size="sm" />
      <Example variant="card" hoverable title={LONG} />
      <Example variant="card" size="lg" selected title="Selected" />
      <Example variant="card" hoverable render={<button type="button" />} title="A button" />
    </ItemGroup>
  ),
  'Media and lines': () => (
    <ItemGroup>
      <Item>
        <ItemMedia variant="avatar">
          <Avatar size="sm" name="Đặng Thu" autoColor />
        </ItemMedia>
        <ItemContent>
          <ItemTitle>
            Đặng Thu <Badge size="sm">Owner</Badge>
          </ItemTitle>
        </ItemContent>
      </Item>
      <Item>
        <ItemMedia variant="image">
          <FileTextIcon size={20} />
        </ItemMedia>
        <ItemContent>
          <ItemTitle numberOfLines={2}>{`${LONG}; ${LONG}; ${LONG}`}</ItemTitle>
          <ItemDescription numberOfLines={2}>{`${LONG}; ${LONG}; ${LONG}`}</ItemDescription>
        </ItemContent>
      </Item>
    </ItemGroup>
  ),
}
