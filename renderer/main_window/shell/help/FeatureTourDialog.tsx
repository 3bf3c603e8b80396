/*
 * Shows a feature tour as a dialog of slides, each with a picture, a title and a Markdown text.
 * The caller owns whether it is open, while the slide index lives inside and drives the picture,
 * the dots, the buttons and the analytics event. Buttons and arrow keys both move that index,
 * within the bounds of the slides.
 */
import { useState, type KeyboardEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Button } from '~/ui/button/Button.tsx'
import { Dialog, DialogBody, DialogFooter, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { MarkdownView, type MarkdownComponents } from '~/ui/markdown/MarkdownView.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { useCaptureOnRender } from '../../core/analytics/useAnalytics.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import type { FeatureTourSection } from './featureTours.ts'
import { TourPicture } from './TourPicture.tsx'

interface FeatureTourDialogProps {
  tour: FeatureTourSection
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function FeatureTourDialog({ tour, open, onOpenChange }: FeatureTourDialogProps) {
  // The slides are mounted only while the dialog is open, so each opening starts at the first one.
  // The key does the same when the tour changes.
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      {open && <FeatureTourSlides key={tour.id} tour={tour} onClose={() => onOpenChange(false)} />}
    </Dialog>
  )
}

/**
 * Defined once outside the component, since a new function in each render would be a new component
 * type to React and remount the links.
 */
const LINKS: MarkdownComponents = { a: ({ href = '', children }) => <AppLink href={href}>{children}</AppLink> }

function FeatureTourSlides({ tour, onClose }: { tour: FeatureTourSection; onClose: () => void }) {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  const [index, setIndex] = useState(0)
  const { slides } = tour
  // A tour needs at least one slide: with an empty list this is undefined, and reading its image
  // throws.
  const slide = slides[index]!
  const isLast = index === slides.length - 1
  // The index is reported from zero: the last of five slides sends slide_index 4 and slide_count
  // 5.
  useCaptureOnRender(
    'app:feature_tour_view',
    () => ({ tour_key: tour.id, slide_index: index, slide_count: slides.length }),
    [tour.id, index],
  )

  // On the whole dialog: on the first slide the button that had the focus goes.
  const turn = ({ key }: KeyboardEvent) => {
    // On the last slide the right arrow does nothing, whereas the button there closes the tour.
    if (key === 'ArrowRight' && !isLast) setIndex(index + 1)
    if (key === 'ArrowLeft' && index > 0) setIndex(index - 1)
  }
  // The placeholder is replaced after translation and before the Markdown is parsed, so it works
  // within link targets too: /[workspace]/chat becomes /acme/chat. The dots use the image as their
  // key, so no two slides of a tour may share one.
  return (
    <DialogPopup onKeyDown={turn} style={styles.popup}>
      <TourPicture name={slide.image} />
      <DialogHeader>
        <DialogTitle>{t(slide.title)}</DialogTitle>
      </DialogHeader>
      {/* Whoever follows a link wants to see where it leads. */}
      <DialogBody onClick={({ target }) => (target as Element).closest('a') && onClose()}>
        <MarkdownView variant="prose" components={LINKS}>
          {t(slide.description).replaceAll('[workspace]', url_key)}
        </MarkdownView>
      </DialogBody>
      <DialogFooter>
        <span role="presentation" {...stylex.props(styles.dots)}>
          {slides.map(({ image }, place) => (
            <span key={image} {...stylex.props(styles.dot, place === index && styles.current)} />
          ))}
        </span>
        {index > 0 && (
          <Button variant="ghost" onClick={() => setIndex(index - 1)}>
            {t`Back`}
          </Button>
        )}
        <Button onClick={isLast ? onClose : () => setIndex(index + 1)}>{isLast ? t`Done` : t`Next`}</Button>
      </DialogFooter>
    </DialogPopup>
  )
}

/**
 * The automatic margin after the dots pushes the buttons to the far end of the footer.
 */
const styles = stylex.create({
  popup: { width: 560, maxWidth: `calc(100vw - ${spacing.xl4})`, overflow: 'hidden' },
  dots: { display: 'flex', alignItems: 'center', gap: spacing.sm, marginInlineEnd: 'auto' },
  dot: { width: 7, height: 7, borderRadius: radii.full, backgroundColor: colors.bgActive },
  current: { backgroundColor: colors.brand },
})
