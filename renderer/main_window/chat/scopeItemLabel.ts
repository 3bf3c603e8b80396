import type { ThreadScopeItem } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { entityItemTitle } from '../core/vocabulary/labels.ts'

/** The name of the item that a chat is about. */
export function scopeItemLabel(item: ThreadScopeItem, translate: Translate): string {
  switch (item.type) {
    case 'entity':
      return entityItemTitle(item.data, translate)
    case 'project':
      return item.data.name
    case 'task':
      return `${item.data.key} · ${item.data.title}`
  }
}
