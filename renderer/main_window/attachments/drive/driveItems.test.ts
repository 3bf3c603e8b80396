import { expect, test } from 'vitest'
import type { DriveFileItem, DriveItem } from '~/api/index.ts'
import { selectedDrivePick, sortDriveItems, type DriveContent, type DrivePagination } from './driveItems.ts'

const file = (name: string, fields: Partial<DriveFileItem> = {}): DriveFileItem => ({
  kind: 'file',
  id: name,
  name,
  mime_type: 'application/pdf',
  file_type: 'pdf',
  web_url: `https://drive.test/${name}`,
  selection: { status: 'available', reference: `ref-${name}` },
  ...fields,
})
const folder = (name: string): DriveItem => ({ kind: 'folder', id: name, name })
const location: DriveItem = { kind: 'location', id: 'my', location: 'my_drive' }

const items = [file('b10'), folder('Zoo'), file('B2'), file('á1'), folder('attic')]

test.each([
  ['name-asc', ['attic', 'Zoo', 'á1', 'B2', 'b10']],
  ['name-desc', ['Zoo', 'attic', 'b10', 'B2', 'á1']],
  ['relevance', ['b10', 'Zoo', 'B2', 'á1', 'attic']],
] as const)('%s gives %j', (sort, names) => {
  expect(sortDriveItems(items, sort, 'en').map(({ id }) => id)).toEqual(names)
})

test('locations stay in the order of the service', () => {
  const mixed = [file('b'), location, file('a')]
  expect(sortDriveItems(mixed, 'name-asc', 'en')).toEqual(mixed)
})

const failed = (fields: object): DrivePagination => ({
  status: 'error',
  error: { message: 'm', ...fields },
  retry: () => {},
})

test.each<[string, DriveFileItem, DrivePagination | null, boolean]>([
  ['an available file', file('a'), null, true],
  ['one that its drive has no page for', file('a', { web_url: null }), null, false],
  ['one of an unsupported type', file('a', { selection: { status: 'unsupported_type' } }), null, false],
  ['one above a page that failed', file('a'), failed({ code: 'internal' }), true],
  [
    'one of an account that has to be connected again',
    file('a'),
    failed({ code: 'business', business_code: 'integration_reauthentication_required' }),
    false,
  ],
])('%s can be added or not', (_, item, pagination, expected) => {
  const content: DriveContent = { status: 'success', items: [item], pagination }
  const pick = selectedDrivePick('drive', content, 'a')
  expect(pick?.input).toEqual(expected ? { integration_id: 'drive', reference: 'ref-a' } : undefined)
})
