/** In small letters and without marks, as the service's searches compare: "tie", on the way to "tiêu đề", finds that too. */
export const plainLetters = (text: string): string =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('đ', 'd')
