/*
 * Turns a failure of unknown type into the one sentence that a user reads, trying sources from the
 * most specific to the most general. Refused sign-ins are looked up by their code, then comes the
 * case of a request without an answer, then the service's errors, with the names of the resource
 * and the action filled in. A source without a fitting text yields nothing, which passes the turn
 * to the error's own message and at last to a generic sentence.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { hasMessage, isApiError, isUnanswered, type ApiError } from '~/api/index.ts'
import { isAuthorizationError } from '~/bridge/signInErrors.ts'
import type { Translate } from '~/ui/format/format.ts'
import { BUSINESS_ERROR_MESSAGES, ERROR_CODE_MESSAGES } from './messages.ts'
import { ACTION_NAMES, RESOURCE_NAMES } from './nouns.ts'

/**
 * A descriptor, not a finished text: `t` translates it at each use, so it follows a change of
 * language.
 */
const SOMETHING_WRONG = msg`Something went wrong. Try again later.`

/** The service may name a rule, record or action that this version doesn't know. */
const lookUp = (table: Record<string, MessageDescriptor>, key: string | undefined) =>
  key !== undefined && Object.hasOwn(table, key) ? table[key] : undefined

/**
 * Undefined means that there is no fitting text here. `not_found` with the resource `task` gives
 * "task not found.", but with the unknown resource `thing` it gives undefined, and `errorMessage`
 * then shows the message as sent.
 */
function apiErrorText(t: Translate, error: ApiError): string | undefined {
  const noun = lookUp(RESOURCE_NAMES, error.resource)
  const resource = noun && t(noun)
  switch (error.code) {
    case 'bad_request':
    case 'invalid_argument':
    case 'human_verification_failed':
      return error.message
    case 'business': {
      const text = lookUp(BUSINESS_ERROR_MESSAGES, error.business_code)
      return text && t(text)
    }
    case 'conflicting_entity': {
      const { field, value } = error
      // The sentence has three gaps, and one missing part gives up the whole of it. An empty
      // `field` or `value` still counts as present.
      if (!resource || field === undefined || value === undefined) return undefined
      return t(msg`A ${resource} with ${field} "${value}" already exists.`)
    }
    case 'forbidden_action': {
      const phrase = lookUp(ACTION_NAMES, error.action)
      if (!phrase || !resource) return undefined
      const action = t(phrase)
      return t(msg`You don't have permission to ${action} this ${resource}.`)
    }
    case 'not_found':
      return resource && t(msg`${resource} not found.`)
    case 'doc_edit_refused':
      return t(msg`The doc changed before your edit could be saved.`)
    case 'integration_required':
      return t(msg`Connect an integration to continue.`)
    case 'unauthenticated':
      return t(msg`Sign in to view this item.`)
    case 'internal':
    case 'pool':
      // Returned here, since undefined would let the error's own message through to the user.
      return t(SOMETHING_WRONG)
    default:
      // The type check fails here once `ApiError` gains a code that has no case above.
      return error.code satisfies never
  }
}

/** The failure's own words. */
function ownText(error: unknown): string | undefined {
  if (error === null || error === undefined) return undefined
  // A thrown value that isn't an object is shown as it is: the string `Stopped` reads "Stopped".
  if (typeof error !== 'object') return String(error)
  return hasMessage(error) ? error.message : undefined
}

/**
 * The text for the code wins over the message: `access_denied` with `raw` gives "Access was
 * declined.", while a code without a text keeps the message.
 */
export function authErrorMessage(t: Translate, code: string, message: string): string {
  const text = lookUp(ERROR_CODE_MESSAGES, code)
  return (text && t(text)) || message || t(SOMETHING_WRONG)
}

/** The one text that a user sees of a failure, under a title that names what failed. */
export function errorMessage(t: Translate, error: unknown): string {
  if (isAuthorizationError(error)) return authErrorMessage(t, error.code, error.message)
  if (isUnanswered(error)) return t(msg`Check your internet connection, then try again.`)
  // `||` and not `??`, so that an empty text counts as none and the next source gets its turn.
  return (isApiError(error) && apiErrorText(t, error)) || ownText(error) || t(SOMETHING_WRONG)
}
