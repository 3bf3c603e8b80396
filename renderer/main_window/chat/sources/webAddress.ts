/** Whether a source can be a link. Other schemes open nothing, or something that nobody chose. */
export const isWebAddress = (source: string | null | undefined): source is string =>
  /^https?:\/\//i.test(source ?? '') && URL.canParse(source ?? '')
