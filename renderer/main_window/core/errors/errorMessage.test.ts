/*
 * Checks which text a failure ends up with and in what shape a refused form's field errors arrive.
 * A helper activates a locale on the shared i18n instance and then runs the real lookup, so the
 * catalogues have to be loaded before the first case. The table goes from errors that the service
 * describes, through codes and names that the app doesn't know, to failures from elsewhere, null
 * and an empty object included.
 */
import { i18n } from '@lingui/core'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { beforeAll, expect, test } from 'vitest'
import { api, createApiClient } from '~/api/index.ts'
import { AuthorizationError } from '~/bridge/signInErrors.ts'
import { errorMessage } from './errorMessage.ts'
import { getApiFieldErrors } from './fieldErrors.ts'

beforeAll(() => i18n.load(MESSAGE_CATALOGS))

/**
 * The locale stays active on the shared instance after the call, so each call sets it again, to
 * English unless told otherwise.
 */
const text = (error: unknown, locale = 'en') => {
  i18n.activate(locale)
  return errorMessage(i18n.t, error)
}
const GENERIC = 'Something went wrong. Try again later.'

// Where the message is `m` or `raw`, the app's own text must win over it. The `constructor` row
// needs the own-key check of the lookup: each plain object inherits that name, and a bare read
// would find a function instead of nothing.
test.each<[unknown, string]>([
  [{ code: 'not_found', message: 'm', resource: 'task' }, 'task not found.'],
  [
    { code: 'forbidden_action', message: 'm', action: 'create_message', resource: 'thread' },
    "You don't have permission to create a message in this thread.",
  ],
  [
    { code: 'conflicting_entity', message: 'm', resource: 'team', field: 'name', value: 'Ops' },
    'A team with name "Ops" already exists.',
  ],
  [{ code: 'business', message: 'm', business_code: 'file_too_large' }, 'This file is too large.'],
  [{ code: 'pool', message: 'm' }, GENERIC],
  [{ code: 'bad_request', message: 'In the service’s words' }, 'In the service’s words'],
  // What a later service may say
  [{ code: 'business', message: 'A new rule', business_code: 'constructor' }, 'A new rule'],
  [{ code: 'not_found', message: 'No such thing', resource: 'thing' }, 'No such thing'],
  [{ code: 'business', message: '', business_code: 'new_rule' }, GENERIC],
  [{ code: 'new_code', message: 'Something new' }, 'Something new'],
  // Failures that aren't the service's
  [{ name: 'Error', code: 'internal', message: 'From the host' }, 'From the host'],
  [new Error('Chat stream did not return a response.'), 'Chat stream did not return a response.'],
  [new AuthorizationError('access_denied', 'raw'), 'Access was declined.'],
  [new AuthorizationError('password_login_throttled', 'raw'), 'Too many sign-in attempts. Try again in 15 minutes.'],
  [new AuthorizationError('other', 'In its words'), 'In its words'],
  [new AuthorizationError('other', ''), GENERIC],
  [{ name: 'AuthorizationError', code: 'invalid_client', message: 'From the host' }, 'From the host'],
  [null, GENERIC],
  [{}, GENERIC],
])('%o reads "%s"', (error, expected) => expect(text(error)).toBe(expected))

test('the words follow the language', () => {
  // The noun has to be translated as well as the sentence around it: `task` becomes `công việc`.
  expect(text({ code: 'not_found', message: 'm', resource: 'task' }, 'vi')).toBe('Không tìm thấy công việc.')
})

test('a request without an answer points at the connection', async () => {
  // The rejected fetch comes back as `error` in the result instead of being thrown, and its raw
  // "Failed to fetch" must not reach the user.
  const client = createApiClient('https://api.test', { fetch: () => Promise.reject(new TypeError('Failed to fetch')) })
  const { error } = await api.listWorkspaces({ client })
  expect(text(error)).toBe('Check your internet connection, then try again.')
})

test.each([
  [
    { name: ['Too short'], key: ['Taken', 'Too long'] },
    { name: 'Too short', key: ['Taken', 'Too long'] },
  ],
  [{}, undefined],
  [undefined, undefined],
])('the field errors %o reach the form as %o', (field_errors, expected) => {
  // `name` has one text and arrives as a plain string, while `key` has two and stays a list. An
  // empty object counts as no field errors.
  expect(getApiFieldErrors({ code: 'invalid_argument', message: 'm', field_errors })).toEqual(expected)
})
