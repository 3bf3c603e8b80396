import { useState } from 'react'

/**
 * What the host keeps, as it was last chosen here until the host has answered: the next press must find it as the one before
 * has left it.
 */
export function useHostChoice<Value>(kept: Value, keep: (next: Value) => Promise<unknown>) {
  const [chosen, setChosen] = useState<{ value: Value }>()
  const choose = async (value: Value): Promise<void> => {
    const choice = { value }
    setChosen(choice)
    try {
      await keep(value)
    } finally {
      setChosen((latest) => (latest === choice ? undefined : latest))
    }
  }
  return [chosen ? chosen.value : kept, choose] as const
}
