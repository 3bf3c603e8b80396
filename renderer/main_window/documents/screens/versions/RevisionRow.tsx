/*
 * Draws one saved version as a list item whose button shows its time above its authors. The parent
 * owns the selection; a press is only reported through `onSelect`.
 */
import { useLingui } from '@lingui/react/macro'
import type { FileRevision } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemDescription } from '~/ui/item/ItemDescription.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { RevisionTime } from './RevisionTime.tsx'

export interface RevisionRowProps {
  revision: FileRevision
  selected: boolean
  onSelect: () => void
}

export function RevisionRow({ revision, selected, onSelect }: RevisionRowProps) {
  const { t } = useLingui()
  // An author flagged `is_ai` appears under the assistant's label together with the user's name,
  // so one user can stand in the line twice.
  const authors = revision.authors.map(({ user: { name }, is_ai }) => (is_ai ? t`Tavrin AI for ${name}` : name))
  // `aria-current` is left out of unselected rows rather than set to false, because VersionsPane
  // finds the selected row by the mere presence of the attribute.
  return (
    <div role="listitem">
      <Item
        role={undefined}
        selected={selected}
        aria-current={selected || undefined}
        render={<button type="button" />}
        onClick={onSelect}
      >
        <ItemContent>
          <ItemTitle>
            <RevisionTime revision={revision} />
          </ItemTitle>
          <ItemDescription>{authors.join(', ')}</ItemDescription>
        </ItemContent>
      </Item>
    </div>
  )
}
