/*
 * Keeps the wording for a capture's states in one place, as message descriptors that are
 * translated where they are shown.
 */
import { msg } from '@lingui/core/macro'

/** How the state of a capture reads, in every window. */
export const captureStatusMessages = {
  starting: msg`Starting recording`,
  recording: msg`Recording`,
  paused: msg`Paused`,
  saving: msg`Saving recording`,
  reconnecting: msg`Reconnecting`,
  interrupted: msg`Recording interrupted`,
  stalled: msg`No audio received`,
  saveFailed: msg`Couldn't save recording`,
}

export const connectionLostMessage = msg`Connection to the server lost.`

/**
 * A function, because the recording's name is part of the message.
 */
export const saveFailedTitle = (name: string) => msg`Couldn't save recording "${name}"`
