/**
 * What is shown for each value of a set that is closed today. The service may add to it before this client learns of
 * it; a value that it doesn't know is shown as the neutral one.
 */
export function closedSet<Key extends string, Shown>(
  shown: Record<Key, Shown>,
  neutral: (known: Record<Key, Shown>) => NoInfer<Shown>,
): Record<Key, Shown> {
  const others = new Proxy(Object.prototype, {
    get: (target, key) => (typeof key === 'symbol' || key in target ? Reflect.get(target, key) : neutral(shown)),
  })
  return Object.setPrototypeOf(shown, others)
}
