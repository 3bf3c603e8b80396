/*
 * Draws the page on which the components can be looked at: a list of families at the side, a row
 * of choices on top, and the stories of what is chosen. The four choices are kept in state and in
 * the address alike. Two effects pass the scheme and language on to the document, while width and
 * family only change what is rendered.
 */
import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react'
import * as stylex from '@stylexjs/stylex'
import { Button } from '../button/Button.tsx'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { typographyStyles } from '../scales.ts'
import { Text } from '../text/Text.tsx'
import { colors, radii, spacing } from '../tokens.stylex'
import { families } from './stories.ts'

/**
 * The first of each list is also the initial value below. Widths are text, as the address holds
 * them, and become numbers only when the style is made.
 */
const CHOICES = {
  scheme: ['system', 'light', 'dark'],
  width: ['full', '900', '600', '360'],
  language: ['en', 'vi'],
} as const

/** What is shown stands in the address, so a reload keeps it and a component can be linked to. */
function useAddressState<Value extends string>(name: string, initial: Value) {
  // Read from the address once, on the first render: `?width=600` gives "600". `initial` stands in
  // only if the parameter is missing, not if it is empty.
  const [value, setValue] = useState(() => (new URLSearchParams(location.search).get(name) as Value | null) ?? initial)
  const change = (next: Value) => {
    // Starts from the current address, so the other choices in it are kept.
    const address = new URL(location.href)
    address.searchParams.set(name, next)
    // Replaces the entry instead of adding one, so the Back button leaves the page and doesn't
    // step through choices.
    history.replaceState(null, '', address)
    setValue(next)
  }
  return [value, change] as const
}

export function KitPage() {
  const { i18n } = useLingui()
  const [family, setFamily] = useAddressState<string>('family', 'all')
  const [scheme, setScheme] = useAddressState<string>('scheme', 'system')
  const [width, setWidth] = useAddressState<string>('width', 'full')
  const [language, setLanguage] = useAddressState<string>('language', 'en')

  // An empty value removes the inline style, and the scheme from the style sheets applies again.
  useEffect(() => {
    document.documentElement.style.colorScheme = scheme === 'system' ? '' : scheme
  }, [scheme])
  // The document's `lang` goes with the catalogue, so the browser and screen readers treat the
  // text as that language.
  useEffect(() => {
    i18n.activate(language)
    document.documentElement.lang = language
  }, [i18n, language])

  // "all" is kept for the whole list; a family of that name couldn't be shown alone. A name that
  // no family has shows nothing.
  const shown = families.filter(({ name }) => family === 'all' || name === family)
  // Each story is rendered as a component and not called as a function, so it can use hooks and
  // keeps its own state. That state is lost when another family is chosen and the story is
  // unmounted.
  return (
    <div {...stylex.props(typographyStyles.body2, styles.page)}>
      <Column role="navigation" aria-label="Components" gap="half" style={styles.nav}>
        {['all', ...families.map(({ name }) => name)].map((name) => (
          <Choice key={name} name={name} chosen={family === name} onChoose={setFamily} />
        ))}
      </Column>
      <Column fill="horizontal" gap="xl3" style={styles.main}>
        <Row gap="xl" wrap>
          <Choices names={CHOICES.scheme} value={scheme} onChoose={setScheme} />
          <Choices names={CHOICES.width} value={width} onChoose={setWidth} />
          <Choices names={CHOICES.language} value={language} onChoose={setLanguage} />
        </Row>
        <Column gap="xl4" style={width !== 'full' && styles.width(Number(width))}>
          {shown.map(({ name, stories }) => (
            <Column key={name} gap="lg">
              <Text as="h2" variant="heading3">
                {name}
              </Text>
              {Object.entries(stories).map(([caption, Story]) => (
                <Column key={caption} gap="md" style={styles.story}>
                  <Text as="h3" variant="caption" color="textTertiary">
                    {caption}
                  </Text>
                  <div>
                    <Story />
                  </div>
                </Column>
              ))}
            </Column>
          ))}
        </Column>
      </Column>
    </div>
  )
}

type ChoiceProps = { name: string; chosen: boolean; onChoose: (name: string) => void }

/**
 * The name is both the label and the value handed back, so renaming a choice also changes what
 * stands in the address.
 */
function Choice({ name, chosen, onChoose }: ChoiceProps) {
  return (
    <Button
      size="xs"
      variant={chosen ? 'secondary' : 'ghost'}
      aria-pressed={chosen}
      onClick={() => onChoose(name)}
      style={styles.choice}
    >
      {name}
    </Button>
  )
}

type ChoicesProps = { names: readonly string[]; value: string; onChoose: (name: string) => void }

function Choices({ names, value, onChoose }: ChoicesProps) {
  return (
    <Row gap="half">
      {names.map((name) => (
        <Choice key={name} name={name} chosen={name === value} onChoose={onChoose} />
      ))}
    </Row>
  )
}

const styles = stylex.create({
  page: { display: 'flex', minHeight: '100vh', backgroundColor: colors.bgBase, color: colors.textPrimary },
  nav: {
    position: 'sticky',
    top: 0,
    alignSelf: 'flex-start',
    flexShrink: 0,
    width: 160,
    maxHeight: '100vh',
    overflowY: 'auto',
    padding: spacing.xl,
  },
  choice: { justifyContent: 'flex-start' },
  main: { padding: spacing.xl },
  story: {
    padding: spacing.xl,
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.borderSubtle,
    borderRadius: radii.lg,
  },
  // Takes a number of pixels. "full" must not come here, since `Number('full')` is NaN; the caller
  // checks for it first.
  width: (pixels: number) => ({ width: pixels }),
})
