const FIELD =
  'input, textarea, [contenteditable=true], [role=combobox], [role=radio], [data-field], [type=submit], [data-answer]'
const FIRST_FIELD = `:is(form, [role=alertdialog]) :is(${FIELD}):not(:disabled, [aria-hidden=true], [tabindex="-1"])`

/**
 * Where the focus goes when a dialog opens: to the first field of its form or question, or else to the button that sends
 * it. Links and small buttons may stand before it. Of what can't be undone the button lacks `data-answer`.
 */
export const findFirstField = (panel: HTMLElement | null): HTMLElement | true =>
  panel?.querySelector<HTMLElement>(FIRST_FIELD) ?? true
