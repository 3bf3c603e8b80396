/** The colour scheme in force, whether the system or the user chose it. */
export function isDarkScheme(): boolean {
  const scheme = getComputedStyle(document.documentElement).colorScheme
  return scheme.includes('light') ? scheme.includes('dark') && darkSystem().matches : scheme.includes('dark')
}

const darkSystem = () => matchMedia('(prefers-color-scheme: dark)')

export function onSchemeChange(listener: () => void): () => void {
  const system = darkSystem()
  system.addEventListener('change', listener)
  const root = new MutationObserver(listener)
  root.observe(document.documentElement, { attributes: true })
  return () => {
    system.removeEventListener('change', listener)
    root.disconnect()
  }
}
