import { useQueryStates, type UseQueryStatesKeysMap, type Values } from 'nuqs'

/**
 * A list's filters, sorting and view, kept in the page's address so that a link or a reload brings them back. Use it
 * with nuqs' parsers (`parseAsStringLiteral` for a choice, `parseAsNativeArrayOf` for a repeated key) and
 * `parseAsLocalDay`. A value that is null or its default leaves the address, and no change adds a step to the history.
 */
export function useUrlState<Params extends UseQueryStatesKeysMap>(params: Params) {
  const [state, setState] = useQueryStates(params, { history: 'replace', scroll: false, clearOnDefault: true })
  type Changes = { [Key in keyof Values<Params>]?: Values<Params>[Key] | null }
  return {
    state,
    /** All changes of one call make one change of the address. */
    set: (changes: Changes) => void setState(changes as Parameters<typeof setState>[0]),
    clear: (...keys: (keyof Params)[]) =>
      void setState(Object.fromEntries(keys.map((key) => [key, null])) as Parameters<typeof setState>[0]),
  }
}
