/*
 * Turns a compact table of lines into the demo's booking rows. Each line names a day offset, a
 * time and a page; the clock turns the first two into a start, and the page supplies the length,
 * the possible hosts and the details copied into the booking. Ids and hosts follow from a line's
 * position in the table, so its order matters.
 */
import type { Booking, BookingStatus } from '~/api/records.ts'
import type { BookingRow } from '../data.ts'
import type { Clock } from './clock.ts'

/**
 * `satisfies` checks the entries but keeps their literal keys, which `Line` needs to reject an
 * unknown page. The keys are also the ids of the booking pages in `calendar.ts`, where title,
 * length and hosts are written out again; a change to one usually belongs in both.
 */
const PAGES = {
  'intro-call': {
    minutes: 30,
    hosts: ['linh'],
    page: {
      workspace_id: 'senna',
      title: 'Intro call',
      description: 'Half an hour to see whether Senna fits your clinic.',
      location_type: 'google_meet',
    },
  },
  training: {
    minutes: 60,
    hosts: ['han', 'chau'],
    page: { workspace_id: 'senna', title: 'Đào tạo lễ tân', description: null, location_type: 'in_person' },
  },
} satisfies Record<string, { minutes: number; hosts: string[]; page: Booking['booking_page'] }>

type Line = [
  day: number,
  time: string,
  page: keyof typeof PAGES,
  name: string,
  email: string,
  status: BookingStatus,
  note?: string | null,
]

/**
 * Add new lines at the end: one put in between shifts the id of every later booking and can change
 * its host. A note may be left out, null or empty; the first two both end up as null, while an
 * empty string stays empty.
 */
const LINES: Line[] = [
  [1, '08:30', 'intro-call', 'Greta Lindqvist', 'greta@praxis-nord.example', 'accepted', 'We open at nine.'],
  [1, '15:30', 'intro-call', 'Dr. Amelie Roux', 'a.roux@kine-lac.example', 'pending'],
  [
    2,
    '09:00',
    'training',
    'Hồ Thị Thu',
    'thu@anbinh.example',
    'accepted',
    'Ba lễ tân mới ở cơ sở Quận 7, cần hướng dẫn đặt lịch lặp lại và nhắc hẹn qua Zalo. Máy chiếu có sẵn ở phòng họp, bãi xe ở hẻm bên trái.',
  ],
  [3, '10:00', 'intro-call', 'Jonas Weber', 'weber@physio-altona.example', 'accepted', ''],
  [4, '14:00', 'training', 'Mai Thanh Trúc', 'truc@phcn-thuduc.example', 'pending', null],
  [
    6,
    '11:00',
    'intro-call',
    'Ines Carvalho',
    'ines@clinicamar.example',
    'accepted',
    'Could we speak about group classes?',
  ],
  [8, '16:00', 'intro-call', 'Bo', 'bo@k7.example', 'accepted', null],
  [13, '09:30', 'training', 'Trịnh Hoài An', 'an@anbinh.example', 'accepted', null],
  [-1, '10:00', 'intro-call', 'Katarzyna Nowak', 'k.nowak@ruchomed.example', 'accepted', null],
  [-2, '14:30', 'training', 'Ngô Bích Phượng', 'phuong@anviet.example', 'accepted', 'Lớp cho ca chiều.'],
  [-5, '09:00', 'intro-call', 'Sophie de Wit', 'sophie@fonds-beweging.example', 'accepted', null],
  [-7, '15:00', 'intro-call', 'Luca Ferri', 'luca@fisioferri.example', 'accepted', 'Zwei Standorte, sechs Behandler.'],
  [-9, '11:30', 'training', 'Đoàn Kim Yến', 'yen@phcn-thuduc.example', 'accepted', null],
  [-14, '10:30', 'intro-call', 'Maren Schulz', 'praxis@schulz-physio.example', 'accepted', null],
  [-20, '16:30', 'intro-call', 'Owen Price', 'owen@harbourphysio.example', 'accepted', 'Referred by Greta.'],
  [-27, '09:00', 'training', 'Lý Gia Hân', 'han.ly@tamduc.example', 'accepted', null],
  [-34, '13:30', 'intro-call', 'Anaïs Lefèvre', 'anais@kine-lac.example', 'accepted', null],
  [-41, '10:00', 'intro-call', 'Piotr Zieliński', 'piotr@ruchomed.example', 'accepted', null],
  [-55, '15:00', 'training', 'Hồ Thị Thu', 'thu@anbinh.example', 'accepted', 'Buổi đầu cho cơ sở Quận 3.'],
  [
    2,
    '15:00',
    'intro-call',
    'Hugo Lindgren',
    'hugo@rorelsehuset.example',
    'cancelled',
    'Found another time with Châu.',
  ],
  [
    5,
    '10:30',
    'intro-call',
    'Vendor outreach',
    'sales@leadrocket.example',
    'rejected',
    'Quick chat about growing your pipeline?',
  ],
  [-3, '09:30', 'training', 'Phan Nhật Lệ', 'le@anviet.example', 'cancelled', null],
  [-11, '14:00', 'intro-call', 'Tessa Bakker', 'tessa@beweegpunt.example', 'cancelled', null],
  [-19, '11:00', 'intro-call', 'Noah', 'noah@k7.example', 'rejected', null],
  [-30, '16:00', 'training', 'Võ Thành Đạt', 'dat@tamduc.example', 'cancelled', 'Phòng khám đóng cửa sửa chữa.'],
]

export const createBookings = (at: Clock): BookingRow[] =>
  LINES.map(([day, time, pageId, invitee_name, invitee_email, status, invitee_note = null], index) => {
    const { minutes, hosts, page } = PAGES[pageId]
    // The end is reckoned from this in milliseconds, so a training of 60 minutes ends 3,600,000 ms
    // later. `Date.parse` has to be able to read what the clock returns, or `toISOString` throws.
    const start_at = at(day, time)
    // The host depends on the position in the whole table, not on a count per page. Trịnh Hoài
    // An's line has index 7, so it becomes `booking-8` with `bk63352`, and 7 % 2 = 1 picks `chau`;
    // the two trainings at index 2 and 4 both go to `han`.
    return {
      id: `booking-${index + 1}`,
      public_id: `bk${(index + 1) * 7919}`,
      status,
      start_at,
      end_at: new Date(Date.parse(start_at) + minutes * 60_000).toISOString(),
      invitee_name,
      invitee_email,
      invitee_note,
      booking_page: { ...page },
      booking_page_id: pageId,
      host_id: hosts[index % hosts.length]!,
    }
  })
