/*
 * Makes names of people and clinics from an index, and slug turns them into ids and addresses. The
 * lists are read by fixed remainders, so their lengths are part of the arithmetic. In slug, NFD
 * splits accents off so that they can be dropped, but đ doesn't split and is replaced by hand: Đức
 * becomes duc.
 */
import { choose } from './choose.ts'

const words = (text: string) => text.split(' ')

/**
 * Has to hold thirty different names, like OTHER below, since personName counts to 30 in both.
 */
const VIETNAMESE = words(
  'Anh Bình Chi Dung Đức Giang Hà Hạnh Hiếu Hoa Hùng Huy Khánh Lan Long Mai Ngân Nga Phong Phúc Quân Quỳnh Sơn Tâm Thảo Trang Trung Tú Uyên Vy',
)
const VIETNAMESE_FAMILIES = words('Nguyễn Trần Lê Phạm Hoàng Huỳnh Phan Vũ Đặng Bùi Đỗ Ngô Dương Lý')
const MIDDLE = words('Minh Thanh Ngọc Hoài Bảo Khánh An Gia')
const OTHER = words(
  'Amara Ben Chloe Diego Elif Farid Grace Hugo Ines Jakub Kofi Lena Mateo Nadia Oskar Paula Quentin Rosa Samir Tara Ugo Vera Wren Xenia Yusuf Zoe Anton Beatriz Carl Dana',
)
const OTHER_FAMILIES = words(
  'Abbott Baptiste Castillo Demir Eriksen Fofana Girard Hansen Ivanova Jensen Kowalski Lindgren Moreau Novak Osei',
)

/** The text in plain letters, for addresses and ids. */
export const slug = (text: string) =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replaceAll('đ', 'd')
    .replace(/[^a-z0-9]+/g, '-')

export interface PersonName {
  name: string
  /** The given name; the first sixty people have one each. */
  given: string
  isVietnamese: boolean
}

/**
 * Even indexes are Vietnamese, odd ones are not, and each pair moves one step down the lists:
 * index 2 is Bình, index 3 is Ben. From index 60 the given names start over, while the family name
 * is picked anew.
 */
export function personName(index: number): PersonName {
  const isVietnamese = index % 2 === 0
  const given = (isVietnamese ? VIETNAMESE : OTHER)[(index >> 1) % 30]!
  const name = isVietnamese
    ? `${choose(VIETNAMESE_FAMILIES, index)} ${choose(MIDDLE, index, 1)} ${given}`
    : `${given} ${choose(OTHER_FAMILIES, index)}`
  return { name, given, isVietnamese }
}

/**
 * Nine names here and nine below, each used for six indexes in a row. Index 7 gives Harbour Physio
 * and index 8 Trung tâm phục hồi Minh Tâm; index 54 would repeat index 0.
 */
const CLINICS = words('Nordlicht Harbour Oakfield Riverside Lakeview Linden Summit Seagull Meadow')
const PHONG_KHAM = [
  'Hoa Sen',
  'Minh Tâm',
  'Sông Xanh',
  'Đồi Thông',
  'Bình Minh',
  'Thiên Ân',
  'Vạn Xuân',
  'Ánh Dương',
  'Lá Phong',
]

/** 54 clinics: every other one is Vietnamese. */
export const clinicName = (index: number): string =>
  index % 2 === 0
    ? `${['Phòng khám', 'Trung tâm phục hồi', 'Nha khoa'][(index >> 1) % 3]} ${PHONG_KHAM[Math.floor(index / 6) % 9]}`
    : `${CLINICS[Math.floor(index / 6) % 9]} ${['Physio', 'Clinic', 'Rehabilitation'][(index >> 1) % 3]}`
