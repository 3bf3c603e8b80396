/*
 * Generates sixty colleagues and then the teams they belong to, once, when the module loads. The
 * teams pick their members from otherColleagues, so that list has to be built first. Picks depend
 * on the index alone, which keeps ids and memberships the same at each start.
 */
import type { User } from '~/api/records.ts'
import type { TeamRow } from '../../data.ts'
import { choose, numberFor, times } from './choose.ts'
import { personName, slug } from './names.ts'

const JOBS = [
  'Backend engineer',
  'Frontend engineer',
  'Clinic onboarding',
  'Customer success',
  'Account manager',
  'Physiotherapist and trainer',
  'Data analyst',
  'Designer',
  'Quản lý vận hành',
  'Chuyên viên đào tạo',
  'Kế toán',
  null,
]
const ZONES = ['Europe/Berlin', 'Europe/London', 'Europe/Madrid', 'Asia/Kolkata']

/** The rest of the company, whom nobody signs in as by a press. */
export const otherColleagues: User[] = times(60, (index) => {
  const { name, given, isVietnamese } = personName(index)
  // The id is the bare given name, which is unique for the first sixty people only: index 60 would
  // give anh again, the id of index 0.
  const id = slug(given)
  // Four people join in each month. The month runs past 11 and Date.UTC carries it over: index 59
  // gives month 16, which is May of the following year.
  return {
    id,
    name,
    email: `${id}@senna.example`,
    avatar_url: index % 3 === 0 ? null : `/media/person/${id}.svg`,
    timezone: isVietnamese ? 'Asia/Ho_Chi_Minh' : choose(ZONES, index),
    created_at: new Date(Date.UTC(2024, 2 + (index >> 2), 1 + (index % 28), 2)).toISOString(),
    job_title: choose(JOBS, index),
    bio: null,
  }
})

/**
 * A line break separates teams just as a bar does. Within an entry the first two words are key and
 * emoji, and the rest is the name, spaces included.
 */
const TEAMS = `MOB iphone Mobile|DATA bar_chart Data & insights|SEC lock Security|INFR wrench Infrastructure
PAY credit_card Payments|CAL calendar Calendar|QA mag Quality|DOCS books Documentation|BRND art Brand
GROW seedling Growth|SALE telephone Sales|LAW balance_scale Legal|FIN moneybag Tài chính|HR handshake Nhân sự
HCM cityscape Triển khai Thành phố Hồ Chí Minh|HN vietnam Triển khai Hà Nội|DN ocean Triển khai Đà Nẵng
CT rice_scene Triển khai Cần Thơ|EU eu Clinics in Europe|EDU mortar_board Đào tạo lễ tân|SUP bulb Support
NITE crescent_moon Hỗ trợ ban đêm|PART star Partners|RES microscope Research|ACC eye Accessibility
LOC earth_asia Translations|API link Integrations|ML memo Summaries|OPS key Office|BOOK open_book Reading circle`

/** Those that have tasks come first. */
export const otherTeams: Pick<TeamRow, 'key' | 'name' | 'accessory' | 'private' | 'member_ids'>[] = TEAMS.split(
  /[|\n]/,
).map((line, index) => {
  const [key = '', emoji = '', ...name] = line.split(' ')
  // Three to nine picks from a range of ten indexes per team. The same person can be picked twice,
  // so the Set below may leave fewer than three, but never none; projects and tasks rely on a
  // first member.
  const members = times(3 + (numberFor(index) % 7), (place) => choose(otherColleagues, index * 10 + place).id)
  return {
    key,
    name: name.join(' '),
    accessory: { type: 'emoji', emoji },
    private: index % 9 === 8,
    member_ids: [...new Set(members)],
  }
})
