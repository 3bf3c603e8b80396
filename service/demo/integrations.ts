/*
 * Gives the demo workspace its connected drives: a fixed list of rows, built anew at each call,
 * and no connect session under way.
 */
import type { IntegrationsData } from '../data.ts'

/**
 * Spread at the start of each row, so that a field written after it wins: 'drive-linh-private'
 * sets needs_reauthentication to true, while the other three rows keep false.
 */
const account = { workspace_id: 'senna', needs_reauthentication: false }

export const createIntegrations = () =>
  ({
    driveAccounts: [
      {
        ...account,
        id: 'drive-linh',
        user_id: 'linh',
        integration_name: 'google_drive',
        account_email: 'linh@senna.example',
        account_id: '10482',
      },
      {
        ...account,
        id: 'drive-senna-archive',
        user_id: 'linh',
        integration_name: 'google_drive',
        account_email: 'archive@senna.example',
        account_id: '10977',
        ends_after_first_page: true,
      },
      {
        ...account,
        id: 'drive-linh-private',
        user_id: 'linh',
        integration_name: 'google_drive',
        account_email: 'linh.tran.hcmc@mail.example',
        account_id: '20551',
        needs_reauthentication: true,
      },
      {
        ...account,
        id: 'drive-marcus',
        user_id: 'marcus',
        integration_name: 'one_drive',
        account_email: null,
        account_id: 'marcus-0b6f2c',
      },
    ],
    connectSessions: [],
  }) satisfies IntegrationsData
