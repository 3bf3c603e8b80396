/*
 * Lets a page check for push and register or unregister.
 */
import { request, value } from './channel.ts'

export const push = {
  available: value<boolean>('push:get-available'),
  register: request('push:register'),
  unregister: request('push:unregister'),
}
