import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'

// Patterns that text controls take too are written for the `v` flag, with which browsers read them.
export const PHONE_PATTERN = /^\+?\d[\d\s\(\).\-]*$/v
export const PHONE_MIN_DIGITS = 6
export const PHONE_MAX_DIGITS = 25

export const EMAIL_PATTERN = /^[^\s@]+@[^\s@.]+(?:\.[^\s@.]+)+$/

export const DOMAIN_MAX_LENGTH = 253
const DOMAIN_PATTERN =
  /^(?:https?:\/\/)?(?<host>[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?)+)\/?$/i

export const isEmail = (text: string) => EMAIL_PATTERN.test(text)

/** Like its siblings below: nothing for a valid text and for an empty one, else what to tell the user. */
export function validatePhone(text: string): MessageDescriptor | null {
  const digits = text.replace(/[^0-9]/g, '').length
  const valid = PHONE_PATTERN.test(text) && digits >= PHONE_MIN_DIGITS && digits <= PHONE_MAX_DIGITS
  return text === '' || valid ? null : msg`Enter a valid phone number.`
}

export function validateEmail(text: string): MessageDescriptor | null {
  return text === '' || isEmail(text) ? null : msg`Enter a valid email address.`
}

export function validateDomain(text: string): MessageDescriptor | null {
  const host = DOMAIN_PATTERN.exec(text)?.groups?.host
  const valid = host !== undefined && host.length <= DOMAIN_MAX_LENGTH
  return text === '' || valid ? null : msg`Enter a valid domain, such as example.com.`
}
