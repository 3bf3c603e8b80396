/*
 * Builds the rows for the demo's workspaces, their members, join requests, invites and teams in
 * one object. Some rows are written out by hand, others are mapped from everyone, otherTeams and
 * generated names, with team and member filling in the shared fields. The rows refer to one
 * another by plain id strings, and satisfies checks their shape but not those references, so
 * renaming an id means changing it in each list. The clock dates requests and invites relative to
 * the present; the teams carry one fixed creation time.
 */
import type { ServiceData, TeamRow } from '../data.ts'
import { createWorkspaceRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { everyone } from './people.ts'
import { choose, times } from './year/choose.ts'
import { otherTeams } from './year/colleagues.ts'
import { personName, slug } from './year/names.ts'

/**
 * The id is the key in lower case, so ENG becomes eng; tasks and projects build the same form
 * themselves and must stay in step with it. The fields are spread last and win over the defaults:
 * that is how the team V lands in garden instead of senna, and how the entries of otherTeams bring
 * their own accessory and private flag.
 */
const team = (
  key: string,
  name: string,
  emoji: string,
  member_ids: string[],
  fields: Partial<TeamRow> = {},
): TeamRow => ({
  id: key.toLowerCase(),
  workspace_id: 'senna',
  name,
  key,
  accessory: { type: 'emoji', emoji },
  private: false,
  created_at: '2024-03-04T03:00:00.000Z',
  member_ids,
  ...fields,
})

/**
 * The id joins both ids, as in senna-linh, so a pair may be listed once per workspace; a second
 * row for it would have the same id.
 */
const member = (workspace_id: string, user_id: string, is_admin = false) => ({
  id: `${workspace_id}-${user_id}`,
  workspace_id,
  user_id,
  is_admin,
})

/**
 * Join requests go back one day for each place in the list, to days -1, -2 and -3. Generated
 * invites end one to six days ahead: index 7 gives 1 + 7 % 6, which is day 2. Their names start at
 * person 60, as those of the contacts in createClinics do.
 */
export const createWorkspaces = (at: Clock) =>
  ({
    workspaces: [
      createWorkspaceRow({
        id: 'senna',
        name: 'Senna Health',
        url_key: 'senna',
        join_settings: { policy: 'request_to_join', domains: ['senna.example'] },
      }),
      createWorkspaceRow({
        id: 'garden',
        name: 'Vườn chung Bình Thạnh',
        url_key: 'vuon_chung',
        language: 'vi',
        task_key_prefix_mode: 'none',
      }),
      // Oliver started alone, and could join the others.
      createWorkspaceRow({ id: 'drafts', name: 'Olivers Entwürfe', url_key: 'drafts' }),
      // Most colleagues aren't in it: they can discover it.
      createWorkspaceRow({
        id: 'labs',
        name: 'Senna Labs',
        url_key: 'senna_labs',
        join_settings: { policy: 'open', domains: ['senna.example'] },
      }),
      createWorkspaceRow({ id: 'advisory', name: 'Clinic advisory board', url_key: 'advisory_board' }),
    ],
    members: [
      ...everyone.map(({ id }) => member('senna', id, ['linh', 'wilhelmina'].includes(id))),
      member('garden', 'linh'),
      member('garden', 'minh', true),
      member('labs', 'wilhelmina', true),
      member('advisory', 'wilhelmina', true),
      member('advisory', 'jo'),
      member('drafts', 'oliver', true),
    ],
    joinRequests: ['minh', 'thu', 'k.osei'].map((user_id, index) => ({
      id: `join-${user_id}`,
      workspace_id: 'senna',
      user_id,
      created_at: at(-1 - index, '16:20'),
    })),
    invites: [
      {
        id: 'invite-labs',
        workspace_id: 'labs',
        secret_key: 'labs-welcomes-marcus',
        email: 'marcus@senna.example',
        invited_by_id: 'wilhelmina',
        expires_at: at(6),
      },
      {
        id: 'invite-advisor',
        workspace_id: 'senna',
        secret_key: 'senna-welcomes-its-advisor',
        email: 'advisor@praxis-nord.example',
        invited_by_id: 'linh',
        expires_at: at(5),
      },
      ...times(30, (index) => ({
        id: `invite-${index}`,
        workspace_id: 'senna',
        secret_key: `senna-welcomes-${index}`,
        email: `${slug(personName(index + 60).given)}.${index}@clinic-partners.example`,
        invited_by_id: choose(['linh', 'wilhelmina'], index),
        expires_at: at(1 + (index % 6), '09:30'),
      })),
    ],
    teams: [
      team('PD', 'Product and design', 'art', ['linh', 'aisha', 'jo']),
      team('ENG', 'Engineering', 'gear', ['marcus', 'bao', 'tomas', 'nam', 'priya']),
      team('CARE', 'Clinic success & partnerships', 'stethoscope', ['linh', 'chau', 'han', 'wilhelmina'], {
        private: true,
      }),
      ...otherTeams.map(({ key, name, member_ids, ...fields }) =>
        team(key, name, 'busts_in_silhouette', member_ids, fields),
      ),
      team('V', 'Vườn', 'seedling', ['linh', 'minh'], { workspace_id: 'garden' }),
    ],
  }) satisfies Partial<ServiceData>
