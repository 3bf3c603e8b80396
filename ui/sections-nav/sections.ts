import { createContext, useEffect, useState } from 'react'

/** Where the navigation floats. */
export const SectionsSlotContext = createContext<HTMLElement | null>(null)

export interface SectionNavItem {
  /** The id of the element that the section begins with. Several may have the same: they count in their order. */
  id: string
  label: string
}

function findSection(items: readonly SectionNavItem[], index: number): Element | undefined {
  const { id } = items[index]!
  const earlier = items.slice(0, index).filter((item) => item.id === id).length
  return document.querySelectorAll(`[id="${CSS.escape(id)}"]`)[earlier]
}

export const scrollToSection = (items: readonly SectionNavItem[], index: number): void =>
  findSection(items, index)?.scrollIntoView({ behavior: 'smooth', block: 'start' })

/** The strip of the window where a reader's eyes are. */
const READING_BAND = '-20% 0% -65% 0%'

/** The place in the list of the section that is being read: the last one, while none begins where the eyes are. */
export function useActiveSection(items: readonly SectionNavItem[]): number | undefined {
  const key = items.map(({ id }) => id).join('\n')
  const [active, setActive] = useState<{ key: string; index: number }>()

  useEffect(() => {
    const ids = key.split('\n').map((id) => ({ id, label: '' }))
    const sections = ids.map((_, index) => findSection(ids, index))
    const inBand = new Set<Element>()
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          if (isIntersecting) inBand.add(target)
          else inBand.delete(target)
        }
        const index = sections.findIndex((section) => section && inBand.has(section))
        if (index !== -1) setActive({ key, index })
      },
      { rootMargin: READING_BAND },
    )
    for (const section of sections) if (section) observer.observe(section)
    return () => observer.disconnect()
  }, [key])

  return active?.key === key ? active.index : undefined
}
