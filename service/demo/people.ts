/*
 * Holds the demo's users as plain arrays and turns a user into a meeting participant. One helper
 * makes the users written out here and derives mail address and picture from the id. The order
 * within the first array counts: everyone is cut from it by leaving out its last entry, so
 * somebody new who belongs to everyone has to go in before 'minh'.
 */
import type { User } from '~/api/records.ts'
import { otherColleagues } from './year/colleagues.ts'

/**
 * Fields come last and win over what is derived, which is how 'minh' gets an address at another
 * domain. Time zone and creation date are the same for whoever doesn't bring their own.
 */
const person = (id: string, name: string, job_title: string | null, fields: Partial<User> = {}): User => ({
  id,
  name,
  email: `${id}@senna.example`,
  avatar_url: `/media/person/${id}.svg`,
  timezone: 'Asia/Ho_Chi_Minh',
  created_at: '2024-03-04T02:15:00.000Z',
  job_title,
  bio: null,
  ...fields,
})

/**
 * Null replaces the derived path; leaving the field out would keep it.
 */
const withoutPicture = { avatar_url: null }

/** Who stands on the sign-in page. The first is who most tests and screenshots sign in as. */
export const people: User[] = [
  person('linh', 'Nguyễn Thùy Linh', 'Product lead', { bio: 'Clinics, calendars and too much cà phê sữa đá.' }),
  person('marcus', 'Marcus Feld', 'Engineering manager', { timezone: 'Europe/Berlin' }),
  person('bao', 'Trần Quốc Bảo', 'Backend engineer'),
  person('aisha', 'Aisha Okafor', 'Product designer', { timezone: 'Europe/London' }),
  person('chau', 'Lê Minh Châu', 'Customer success', withoutPicture),
  person('tomas', 'Tomás Herrera Villanueva', 'Mobile engineer', { timezone: 'Europe/Madrid' }),
  person('han', 'Phạm Thị Ngọc Hân', 'Clinic onboarding'),
  person('jo', 'Jo Kim', 'Data analyst', { timezone: 'Asia/Seoul', ...withoutPicture }),
  person('wilhelmina', 'Wilhelmina van der Berg-Oosterhuis', 'Partnerships and regulatory affairs', {
    timezone: 'Europe/Amsterdam',
  }),
  person('nam', 'Đặng Hoàng Nam', 'QA engineer', withoutPicture),
  person('priya', 'Priya Raman', 'Frontend engineer', { timezone: 'Asia/Kolkata' }),
  person('ed', 'Ed Li', null, withoutPicture),
  person('minh', 'Võ Nhật Minh', 'Volunteer', { email: 'minh@vuonchung.example', ...withoutPicture }),
]

/** New at the company, and not yet in its workspace. */
export const newcomers: User[] = [
  person('thu', 'Vũ Anh Thư', null, withoutPicture),
  person('felix', 'Felix Brandt', null, withoutPicture),
  // Signed up by e-mail alone.
  person('k.osei', '', null, withoutPicture),
  person('diep', 'Hoàng Thanh Diệp', null),
  person('oliver', 'Oliver Nyström', null, withoutPicture),
  person('yen', 'Bùi Hải Yến', null, withoutPicture),
  person('karim', 'Karim Haddad', null),
]

/** Everyone at Senna; the last of the others only helps in the garden. */
export const everyone: User[] = [...people.slice(0, -1), ...otherColleagues]

export const participantOf = ({ id, name, email }: User) => ({ id: `participant-${id}`, name, email, user_id: id })

/**
 * Searches people as well as everyone, since the last of people is cut from the second. The
 * newcomers aren't searched. An id that isn't found gives undefined in spite of the '!', and
 * taking it apart in participantOf throws.
 */
export const participant = (id: string) => participantOf([...people, ...everyone].find((person) => person.id === id)!)
