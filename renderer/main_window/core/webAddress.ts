/**
 * Whether a text can be a link. Others write it, and it may be "Room 4", or an address that opens something which nobody
 * chose.
 */
export const isWebAddress = (text: string | null | undefined): text is string =>
  /^https?:\/\//i.test(text ?? '') && URL.canParse(text ?? '')
