import { useContext, type Context } from 'react'

/** The context's value; outside its provider this fails with a message that names hook and provider. */
export function useRequiredContext<Value>(context: Context<Value | null>, hook: string, provider: string): Value {
  const value = useContext(context)
  if (value === null) throw new Error(`${hook} must be used within ${provider}`)
  return value
}
