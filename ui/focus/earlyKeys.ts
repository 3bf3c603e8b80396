/**
 * Accepts a key and returns without doing anything with it.
 */
export const pressOnceReady = (_key: string) => {}
