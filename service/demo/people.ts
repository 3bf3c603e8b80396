import type { User } from '~/api/records.ts'

const person = (id: string, name: string, job_title: string, fields: Partial<User> = {}): User => ({
  id,
  name,
  email: `${id}@sennastudio.example`,
  avatar_url: null,
  timezone: 'Asia/Ho_Chi_Minh',
  created_at: '2024-03-04T02:15:00.000Z',
  job_title,
  bio: null,
  ...fields,
})

/** The first is who most tests and screenshots sign in as. */
export const people: User[] = [
  person('linh', 'Nguyễn Thùy Linh', 'Product lead'),
  person('marcus', 'Marcus Feld', 'Engineering manager', { timezone: 'Europe/Berlin' }),
]
