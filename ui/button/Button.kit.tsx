/*
 * Shows the button as named stories: variants in their states, sizes, and shapes. The two lists at
 * the top drive the grids, while the shapes are written out one by one.
 */
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import { SparkleIcon } from '@phosphor-icons/react/Sparkle'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import type { Stories } from '../kit/stories.ts'
import { Button, type ButtonSize, type ButtonVariant } from './Button.tsx'

/**
 * The type rejects a name that doesn't exist, but a variant missing from the list goes unnoticed.
 */
const VARIANTS: ButtonVariant[] = [
  'primary',
  'secondary',
  'outline',
  'ai',
  'ghost',
  'ghost-primary',
  'chip',
  'destructive',
  'link',
]
const SIZES: ButtonSize[] = ['xs', 'sm', 'md', 'lg']

export const stories: Stories = {
  // Nine rows of five buttons: plain, with icons, icon alone, disabled and loading. The one with
  // an icon alone has no text, so it needs an aria-label for its name.
  Variants: () => (
    <Column gap="md">
      {VARIANTS.map((variant) => (
        <Row key={variant} gap="md" align="center" wrap>
          <Button variant={variant}>{variant}</Button>
          <Button variant={variant} Icon={variant === 'ai' ? SparkleIcon : PlusIcon} IconEnd={CaretDownIcon}>
            With icons
          </Button>
          <Button variant={variant} Icon={PlusIcon} aria-label="Add" />
          <Button variant={variant} disabled>
            Disabled
          </Button>
          <Button variant={variant} loading IconEnd={CaretDownIcon}>
            Saving
          </Button>
        </Row>
      ))}
    </Column>
  ),
  // The last button of each size has neither icon nor children: loading alone makes it square, as
  // Button counts the spinner like an icon.
  Sizes: () => (
    <Row gap="md" align="center" wrap>
      {SIZES.map((size) => (
        <Row key={size} gap="xs">
          <Button size={size} variant="outline" Icon={PlusIcon}>
            {size}
          </Button>
          <Button size={size} variant="outline" Icon={PlusIcon} aria-label="Add" />
          <Button size={size} variant="outline" loading aria-label="Saving" />
        </Row>
      ))}
    </Row>
  ),
  // A link passes nativeButton as false along with render, which also makes Button give it the
  // link role.
  Shapes: () => (
    <Column gap="md">
      <Row gap="md">
        <Button rounded Icon={PlusIcon} aria-label="Add" />
        <Button rounded variant="secondary">
          Rounded
        </Button>
        <Button variant="ghost" inset="none" Icon={PlusIcon}>
          No inset
        </Button>
        <Button variant="outline" nativeButton={false} render={<a href="#there" />}>
          A link
        </Button>
      </Row>
      <Button fullWidth variant="outline">
        Full width, with a label that is much too long for a narrow window and ends in an ellipsis
      </Button>
    </Column>
  ),
}
