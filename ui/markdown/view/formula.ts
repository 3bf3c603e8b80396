async function load() {
  const [{ default: katex }, { default: css }] = await Promise.all([
    import('katex'),
    import('katex/dist/katex.min.css?inline'),
  ])
  const style = document.createElement('style')
  style.textContent = css
  document.head.append(style)
  return katex
}

let loaded: ReturnType<typeof load> | undefined

/** A formula as HTML; what can't be read is shown as it was written. */
export async function typesetFormula(formula: string, isDisplay: boolean): Promise<string> {
  const katex = await (loaded ??= load())
  return katex.renderToString(formula, { displayMode: isDisplay, throwOnError: false, errorColor: 'inherit' })
}
