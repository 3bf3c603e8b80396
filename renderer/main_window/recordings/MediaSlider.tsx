import { Slider, type SliderProps } from '~/ui/slider/Slider.tsx'

/** Seeks in a recording: one position, in seconds. */
export const MediaSlider = (props: SliderProps<number>) => <Slider<number> {...props} />
