/** Suggests a short code for a team by its name: its initials, filled up with what follows. */
export function deriveTeamKey(name: string): string {
  const words = name.match(/[A-Za-z]+/g) ?? []
  const initials = words.map((word) => word[0]).join('')
  const rest = initials.length < 3 ? words.join('').slice(initials.length) : ''
  return (initials + rest).slice(0, 3).toUpperCase()
}

export const normalizeTeamKeyInput = (text: string): string => text.toUpperCase().replace(/[^A-Z]/g, '')
