const FIELD =
  'input, textarea, [contenteditable=true], [role=combobox], [role=radio], [data-field], [type=submit], [data-answer]'
const FIRST_FIELD = `:is(form, [role=alertdialog]) :is(${FIELD}):not(:disabled, [aria-hidden=true], [tabindex="-1"])`

/**
 * The `initialFocus` of a dialog: the first field of its form or question, or else the button that sends it. Links and small
 * buttons may stand before it. Of what can't be undone the button lacks `data-answer`. It has the focus at once: the headless
 * dialog would give it a frame later, when quick hands have typed a letter.
 */
export function focusFirstField(panel: HTMLElement | null): HTMLElement | true {
  const field = panel?.querySelector<HTMLElement>(FIRST_FIELD)
  field?.focus()
  return field ?? true
}
