/*
 * Builds the demo's projects and gathers what belongs to them: activities, updates and comments.
 * Projects written out here are joined with earlier ones, and the updates of both sources arrive
 * as pairs with their comments, which are split into two lists at the end. Ids tie the lists
 * together, so a project whose id changes here needs the same change in the reports.
 */
import type { ProjectRow, ServiceData } from '../data.ts'
import { createProjectRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { createProjectReports } from './projectReports.ts'
import { createEarlierProjects } from './year/projects.ts'

export function createProjects(at: Clock) {
  // Fields replace defaults whole. The defaults belong to 'senna', so 'spring' in the garden has
  // to bring its own status and team along with its workspace.
  const project = (id: string, name: string, fields: Partial<ProjectRow>): ProjectRow =>
    createProjectRow({
      id,
      workspace_id: 'senna',
      name,
      status_id: 'senna-in-progress',
      team_ids: ['pd'],
      created_at: at(-90),
      updated_at: at(-2),
      ...fields,
    })

  // One result feeds all four lists below, so an earlier project and what is told of it come from
  // the same call.
  const earlier = createEarlierProjects(at)
  const reports = createProjectReports(at)

  // Priority and end date of 'portal' are those at which its activities arrive, high and day 33,
  // and its start is the day on which its status changed, -42. 'sync' keeps the default status
  // 'senna-in-progress' with an end date on day -3, so it is a project past its end. Among the
  // comments the replies come first, so whoever links them can't count on having met the parent
  // already.
  return {
    projects: [
      project('portal', 'Patient portal 2.0', {
        accessory: { type: 'emoji', emoji: 'rocket' },
        description:
          'Patients book, move and cancel their own appointments.\n\n- One sign-in for all clinics\n- Reminders by SMS and Zalo\n- Works on a five-year-old phone',
        priority: 'high',
        lead_id: 'linh',
        member_user_ids: ['linh', 'aisha', 'marcus', 'priya', 'tomas'],
        team_ids: ['pd', 'eng'],
        start_date: at(-42),
        end_date: at(33),
        favorite_of: ['linh', 'marcus'],
        context_ids: ['portal-kickoff', 'doc-portal-brief'],
        attachment_ids: ['file-brief', 'file-budget'],
      }),
      project('vietnam', 'Mở rộng 40 phòng khám vật lý trị liệu tại Thành phố Hồ Chí Minh', {
        accessory: { type: 'emoji', emoji: 'vietnam' },
        description: 'Ký hợp đồng, chuyển dữ liệu và đào tạo lễ tân trong ba đợt.',
        priority: 'urgent',
        lead_id: 'han',
        member_user_ids: ['han', 'chau', 'linh'],
        team_ids: ['care', 'pd'],
        start_date: at(-20),
        end_date: at(75),
        favorite_of: ['linh'],
      }),
      project('sync', 'Calendar sync', {
        accessory: { type: 'emoji', emoji: 'calendar' },
        priority: 'medium',
        lead_id: 'bao',
        member_user_ids: ['bao', 'nam'],
        team_ids: ['eng'],
        start_date: at(-60),
        end_date: at(-3),
        favorite_of: ['linh'],
      }),
      project('privacy', 'Medical device regulation readiness and yearly privacy audit', {
        status_id: 'senna-planned',
        lead_id: 'wilhelmina',
        member_user_ids: ['wilhelmina', 'bao'],
        team_ids: ['care', 'eng'],
        start_date: at(14),
        end_date: at(120),
      }),
      project('insights', 'No-show insights', {
        status_id: 'senna-idea',
        accessory: { type: 'emoji', emoji: 'bar_chart' },
        lead_id: 'jo',
        member_user_ids: ['jo'],
      }),
      project('onboarding', 'Self-serve onboarding', {
        status_id: 'senna-completed',
        lead_id: 'aisha',
        member_user_ids: ['aisha', 'priya', 'han'],
        team_ids: ['pd', 'eng'],
        start_date: at(-150),
        end_date: at(-40),
      }),
      project('spring', 'Vụ rau mùa mưa', {
        workspace_id: 'garden',
        status_id: 'garden-doing',
        team_ids: ['v'],
        lead_id: 'minh',
        member_user_ids: ['minh', 'linh'],
      }),
      ...earlier.projects,
    ],
    activities: [...reports.activities, ...earlier.activities],
    projectUpdates: [...reports.updates, ...earlier.updates].map(([update]) => update),
    projectComments: [...reports.replies, ...[...reports.updates, ...earlier.updates].map(([, comment]) => comment)],
  } satisfies Partial<ServiceData>
}
