import { plainFileName } from '~/api/fileNames.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { FileTypeIcon } from '../../../attachments/FileTypeIcon.tsx'

/** A file in the text, which opens in a window of its own. */
export const DocFileCard = ({ name, href }: { name: string; href: string }) => (
  // eslint-disable-next-line jsx-a11y/anchor-has-content
  <Item variant="card" size="sm" hoverable role="link" render={<a href={href} target="_blank" rel="noreferrer" />}>
    <ItemMedia>
      <FileTypeIcon name={name} size={20} />
    </ItemMedia>
    <ItemContent>
      <ItemTitle>{plainFileName(name)}</ItemTitle>
    </ItemContent>
  </Item>
)
