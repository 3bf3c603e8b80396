/*
 * Pins down the plain record that each kind of thrown value turns into, compared strictly, so that
 * a key left holding undefined would fail too.
 */
import { expect, test } from 'vitest'
import { serializeError } from './serializeError.ts'

test.each([
  ['boom', { name: 'Error', message: 'boom' }],
  [{ message: 'as a record' }, { name: 'Error', message: 'as a record' }],
  [
    { code: 'business', message: 'Refused', business_code: 'quota' },
    { code: 'business', message: 'Refused', business_code: 'quota' },
  ],
  // With a name it is no refusal of the service.
  [
    { code: 'not_found', message: 'Gone', name: 'Other' },
    { name: 'Error', message: 'Gone' },
  ],
  [
    Object.assign(new RangeError('far'), { code: { no: 1 } }),
    { name: 'RangeError', message: 'far', stack: expect.any(String) },
  ],
])('turns %o into a record', (thrown, record) => {
  expect(serializeError(thrown)).toStrictEqual(record)
})

test('stops where errors name each other as their cause', () => {
  const first = new Error('first')
  const second = new Error('second', { cause: first })
  first.cause = second
  // Serializing `first` notes it as met and goes on to `second`, whose cause is then already known
  // and left out instead of being followed for ever.
  const record = serializeError(first)
  expect(record).toMatchObject({ message: 'first', cause: { message: 'second' } })
  expect(record).not.toHaveProperty('cause.cause')
})
