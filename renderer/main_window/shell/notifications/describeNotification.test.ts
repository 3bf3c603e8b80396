/*
 * Checks the description, the link and the inside-or-outside flag for four kinds of notification,
 * each as a row of data and expected texts.
 */
import { i18n } from '@lingui/core'
import { expect, test } from 'vitest'
import type { InAppNotificationData } from '~/api/index.ts'
import { describeNotification } from './describeNotification.ts'

// With no messages loaded, Lingui falls back to the English text in the source, which is what the
// rows expect.
i18n.loadAndActivate({ locale: 'en', messages: {} })

const mention = { project_id: 'p1', project_name: 'Launch' }
const booking = { booking_title: 'Intro call', booking_public_id: 'b1', invitee_name: 'Ana' }
/**
 * The rows include an empty name, which must give the wording without one, and a comment with
 * braces, which must come out as typed and not be read as a placeholder.
 */
const cases: [InAppNotificationData, string, string][] = [
  [
    { type: 'task_assigned', task_id: 't1', task_title: 'Plan', assigned_by_name: '' },
    'A teammate assigned this task to you.',
    '/sales/tasks/t1',
  ],
  [
    { type: 'entity_shared', entity_type: 'file', entity_id: 'f1', entity_title: 'Notes', shared_by_name: 'Ana' },
    'Ana shared this with you.',
    '/sales/files/f1',
  ],
  [
    { type: 'project_update_comment', ...mention, commenter_name: 'Ana', comment_body: 'Nice {work}' },
    'Ana commented: Nice {work}',
    '/sales/projects/p1',
  ],
  [{ type: 'host_booking_cancelled', ...booking }, 'Ana canceled the booking.', 'https://cal.test/b/b1'],
]

test.each(cases)('%o', (data, description, href) => {
  const place = { workspaceKey: 'sales', calendarAppUrl: 'https://cal.test', i18n }
  // Taken from the expected address, so a row needs no column of its own for it.
  const external = href.startsWith('https:')
  expect(describeNotification({ data }, place)).toMatchObject({ description, href, external })
})
