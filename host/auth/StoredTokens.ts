export interface StoredTokens {
  accessToken: string
  refreshToken: string
  /** When the access token expires, in milliseconds since the epoch. */
  expiresAt: number
}

export function isStoredTokens(value: unknown): value is StoredTokens {
  if (typeof value !== 'object' || value === null) return false
  const { accessToken, refreshToken, expiresAt } = value as Partial<StoredTokens>
  return typeof accessToken === 'string' && typeof refreshToken === 'string' && typeof expiresAt === 'number'
}
