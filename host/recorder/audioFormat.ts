/** The capture's mixed audio, as it is spooled and sent. */
export const SAMPLE_RATE = 24_000
export const FRAME_BYTES = 2

export const wholeFrames = (bytes: number): number => bytes - (bytes % FRAME_BYTES)
