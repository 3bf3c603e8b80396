/*
 * Lets a page follow the app's update by one status word, check for it and restart.
 */
import { listener, request } from './channel.ts'

export type UpdateStatus = 'idle' | 'checking' | 'downloading' | 'ready' | 'error'

export const updates = {
  getState: request<[], UpdateStatus>('updates:get'),
  onChange: listener<UpdateStatus>('updates:changed'),
  check: request('updates:check'),
  restart: request('updates:restart'),
}
