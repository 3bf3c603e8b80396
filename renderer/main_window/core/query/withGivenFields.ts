/**
 * The record as a change will make it, as far as the change alone tells. It takes over the fields that the record has,
 * `except` some. A person or project that an id names comes with the answer, and an emptied name isn't shown before the
 * service has refused it.
 */
export function withGivenFields<Item extends object>(record: Item, change: object, except?: keyof Item): Item {
  const next = { ...record } as Record<string, unknown>
  for (const [field, value] of Object.entries(change)) {
    const isEmptied = value === '' && field !== 'description'
    if (!(field in next) || field === except || value === undefined || isEmptied) continue
    const named = field.replace(/_id$/, '')
    if (named !== field && named in next && value !== next[field]) next[named] = null
    next[field] = value
  }
  return next as Item
}
