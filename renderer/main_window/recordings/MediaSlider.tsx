import { Slider, type SliderProps } from '~/ui/slider/Slider.tsx'
import { formatTimestamp } from '../intelligence/timestamps.ts'

/** Seeks in a recording: one position, in seconds. */
export const MediaSlider = (props: SliderProps<number>) => (
  <Slider<number> {...props} describe={(seconds) => formatTimestamp(seconds)} />
)
