/*
 * Keeps the connectable accounts as plain constant data: a category, a machine name, a label and
 * an inline drawing for each. The drawings are built once, when the module loads: the shapes of an
 * entry pass through `logo`, and the calendar entries first pass through `page`, which lays a
 * common sheet under their mark. The result is a data address, so showing a logo takes no further
 * request.
 */
import type { IntegrationCatalogEntry, IntegrationCategory } from '~/api/records.ts'

/**
 * Encoding matters because the shapes hold colours such as `#f4b400`: a bare `#` would start the
 * fragment of the address and cut the drawing off there.
 */
const logo = (shapes: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 16">${shapes}</svg>`)}`

/**
 * The mark comes last so that it is painted over the sheet, which spans 1 to 15 across and 2 to 15
 * down.
 */
const page = (color: string, mark: string) =>
  `<rect x="1" y="2" width="14" height="13" rx="3" fill="${color}"/><path d="M1 6h14" stroke="#fff" stroke-opacity=".7"/>${mark}`

/** The providers whose accounts can be connected, with drawings that only remind of them. */
export const INTEGRATIONS: (IntegrationCatalogEntry & { category: IntegrationCategory })[] = [
  {
    category: 'storage',
    name: 'google_drive',
    display_name: 'Google Drive',
    logo_url: logo(
      '<path d="M5.5 1.5h5l5 8.5h-5z" fill="#f4b400"/><path d="M5.5 1.5 8 6 3 14.5.500 10z" fill="#0f9d58"/><path d="M5.7 10h9.8L13 14.5H3z" fill="#4285f4"/>',
    ),
  },
  {
    category: 'storage',
    name: 'one_drive',
    display_name: 'OneDrive',
    logo_url: logo('<path d="M4 13a3.3 3.3 0 0 1-.4-6.6A4.5 4.5 0 0 1 12 6.2 3.5 3.5 0 0 1 12 13z" fill="#0f6cbd"/>'),
  },
  {
    category: 'calendar',
    name: 'google_calendar',
    display_name: 'Google Calendar',
    logo_url: logo(page('#4285f4', '<path d="M5 9h6M5 12h4" stroke="#fff" stroke-width="1.5"/>')),
  },
  {
    category: 'calendar',
    name: 'outlook_calendar',
    display_name: 'Outlook Calendar',
    logo_url: logo(page('#0f6cbd', '<circle cx="8" cy="10.5" r="2" stroke="#fff" stroke-width="1.5" fill="none"/>')),
  },
  {
    category: 'messaging',
    name: 'slack',
    display_name: 'Slack',
    logo_url: logo(
      '<g stroke-width="2.6" stroke-linecap="round"><path d="M6 2.5v4" stroke="#36c5f0"/><path d="M13.5 6h-4" stroke="#2eb67d"/><path d="M10 13.5v-4" stroke="#ecb22e"/><path d="M2.5 10h4" stroke="#e01e5a"/></g>',
    ),
  },
]
