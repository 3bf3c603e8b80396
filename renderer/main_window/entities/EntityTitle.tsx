import { useLingui } from '@lingui/react/macro'
import { Text } from '~/ui/text/Text.tsx'
import { UNTITLED_LABEL } from '../core/vocabulary/labels.ts'

/** The title of a record, or a muted "Untitled" where it has none. */
export function EntityTitle({ entity }: { entity: { title: string } }) {
  const { t } = useLingui()
  return entity.title === '' ? <Text color="textTertiary">{t(UNTITLED_LABEL)}</Text> : entity.title
}
