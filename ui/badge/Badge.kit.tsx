/*
 * Shows badges as named stories: a grid of the variants in each appearance, and a row with sizes,
 * icons and the loading state.
 */
import { CheckIcon } from '@phosphor-icons/react/Check'
import { XIcon } from '@phosphor-icons/react/X'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { Badge } from './Badge.tsx'

/**
 * The const assertion keeps the literal names that the variant prop asks for. The list is written
 * by hand, so a new variant shows up only once it is added here.
 */
const VARIANTS = ['neutral', 'brand', 'success', 'warning', 'danger', 'info', 'ai'] as const

export const stories: Stories = {
  // Three rows of seven badges, 21 in all.
  Variants: () => (
    <Column gap="md">
      {(['subtle', 'solid', 'outline'] as const).map((appearance) => (
        <Row key={appearance} gap="md" wrap>
          {VARIANTS.map((variant) => (
            <Badge key={variant} variant={variant} appearance={appearance}>
              {variant}
            </Badge>
          ))}
        </Row>
      ))}
    </Column>
  ),
  'Sizes and icons': () => (
    <Row gap="md" align="center" wrap>
      <Badge size="sm">3</Badge>
      <Badge size="sm" variant="danger" appearance="solid">
        12
      </Badge>
      <Badge Icon={CheckIcon} variant="success">
        Done
      </Badge>
      <Badge IconEnd={XIcon}>Design</Badge>
      <Badge loading Icon={CheckIcon} variant="info">
        Transcribing
      </Badge>
    </Row>
  ),
}
