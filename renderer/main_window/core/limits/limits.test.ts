/*
 * Tries the validators, the text helpers and the patterns of the field limits at their edges. One
 * table pairs each validator with texts that it must accept and refuse; the empty text is accepted
 * by all three.
 */
import { describe, expect, it } from 'vitest'
import { FIELD_LIMITS } from './fieldLimits.ts'
import { escapeRegExp, hostnameWithoutWww, slugify, toIdentifier } from './strings.ts'
import { validateDomain, validateEmail, validatePhone } from './validators.ts'

/**
 * Four of these with their dots make 248 characters, so the ending `abcde` reaches the limit of
 * 253 exactly and `abcdef` exceeds it by one.
 */
const label = 'a'.repeat(61)

describe.each([
  [
    validatePhone,
    ['', '+1 (415) 555-0123', '123456'],
    ['12345', '(415) 555 0123', '1'.repeat(26), '+1 415 555 0123 ext. 4'],
  ],
  [
    validateEmail,
    ['', 'linh@mail.tavrin.test'],
    ['linh@localhost', 'linh@tavrin.', 'a b@tavrin.test', 'a@b@tavrin.test'],
  ],
  [
    validateDomain,
    ['', 'tavrin.test', 'HTTPS://www.Tavrin.test/', `${label}.${label}.${label}.${label}.abcde`],
    [
      'tavrin',
      'tavrin.test/about',
      'tavrin.test:80',
      '-tavrin.test',
      'a..test',
      `${label}.${label}.${label}.${label}.abcdef`,
    ],
  ],
])('%o', (validate, valid, invalid) => {
  it.each(valid)('accepts "%s"', (text) => expect(validate(text)).toBeNull())
  it.each(invalid)('refuses "%s"', (text) => expect(validate(text)).not.toBeNull())
})

it('derives keys from typed text', () => {
  expect(slugify('Sales & Customers', { separator: '_' })).toBe('sales_customers')
  // Six characters of the slug are `sales_`, and the separator left at the end is cut off too.
  expect(slugify(' Sales & Customers!', { separator: '_', maxLength: 6 })).toBe('sales')
  // Accented letters act as breaks, just like spaces; they aren't turned into plain ones.
  expect(slugify('Bán hàng')).toBe('b-n-h-ng')
  expect(toIdentifier('My Team!')).toBe('my_team_')
  expect(new RegExp(escapeRegExp('a.b(c)[d]\\')).test('a.b(c)[d]\\')).toBe(true)
  expect(hostnameWithoutWww('https://www.tavrin.test/x')).toBe('tavrin.test')
})

it('has patterns that text controls can read', () => {
  // Browsers read a `pattern` attribute in this way, against the whole text and with the `v` flag,
  // so a pattern that is invalid under that flag throws here.
  const accepts = (field: { pattern?: string }, text: string) => new RegExp(`^(?:${field.pattern})$`, 'v').test(text)
  const { workspaceUrlKey, calendarBookingPageSlug, contactPhone, teamKey } = FIELD_LIMITS
  expect(['sales_team', 'join_us', 'join', '_team', 'a__b'].map((key) => accepts(workspaceUrlKey.field, key))).toEqual([
    true,
    true,
    false,
    false,
    false,
  ])
  // `join` is refused as a workspace key but free as a slug, which uses the plain key pattern.
  expect(accepts(calendarBookingPageSlug.field, 'join')).toBe(true)
  expect(accepts(contactPhone.field, '+1 (415) 555-0123')).toBe(true)
  expect(accepts(teamKey.field, 'Ab')).toBe(false)
})
