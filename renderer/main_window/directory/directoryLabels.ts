/*
 * Gives the translatable labels for industries, employee ranges and sort keys, and the order in
 * which the first two are offered. The key lists are read off the label objects, so the order of
 * the entries in the source is the order on screen. Labels are message descriptors, which a
 * component passes to t when it renders, so they follow the current language.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { CompanyIndustry, EmployeeRange } from '~/api/index.ts'
import { closedSet } from '../core/vocabulary/closedSet.ts'

/**
 * Asks for a label for every value of the union, so a value added to the API type fails to compile
 * until it has one here.
 */
type Labels<Value extends string> = Record<Value, MessageDescriptor>

/**
 * The entries are alphabetical in English with other at the end, and INDUSTRY_KEYS keeps that
 * order, so a new industry belongs in its place and not after other. The second argument picks the
 * label of the set's own other entry.
 */
export const INDUSTRY_LABELS: Labels<CompanyIndustry> = closedSet(
  {
    aerospace_and_defense: msg`Aerospace and defense`,
    agriculture: msg`Agriculture`,
    automotive: msg`Automotive`,
    chemicals: msg`Chemicals`,
    construction: msg`Construction`,
    consumer_goods: msg`Consumer goods`,
    consumer_services: msg`Consumer services`,
    education: msg`Education`,
    energy: msg`Energy`,
    environmental_services: msg`Environmental services`,
    financial_services: msg`Financial services`,
    food_and_beverage: msg`Food and beverage`,
    government: msg`Government`,
    healthcare: msg`Healthcare`,
    hospitality_and_travel: msg`Hospitality and travel`,
    insurance: msg`Insurance`,
    life_sciences: msg`Life sciences`,
    manufacturing: msg`Manufacturing`,
    media_and_entertainment: msg`Media and entertainment`,
    mining_and_metals: msg`Mining and metals`,
    nonprofit: msg`Nonprofit`,
    professional_services: msg`Professional services`,
    real_estate: msg`Real estate`,
    retail: msg`Retail`,
    sports_and_recreation: msg`Sports and recreation`,
    technology: msg`Technology`,
    telecommunications: msg`Telecommunications`,
    transportation_and_logistics: msg`Transportation and logistics`,
    utilities: msg`Utilities`,
    wholesale_and_distribution: msg`Wholesale and distribution`,
    other: msg`Other`,
  },
  (known) => known.other,
)
/** In the order in which they are offered. */
export const INDUSTRY_KEYS = Object.keys(INDUSTRY_LABELS) as CompanyIndustry[]

/**
 * Unlike the industries, these have no other entry, so the function makes a message of its own.
 * The order matters: moving a line here moves it in EMPLOYEE_RANGES too.
 */
export const EMPLOYEE_RANGE_LABELS: Labels<EmployeeRange> = closedSet(
  {
    one_to_ten: msg`1–10`,
    eleven_to_fifty: msg`11–50`,
    fifty_one_to_two_hundred: msg`51–200`,
    two_hundred_one_to_five_hundred: msg`201–500`,
    five_hundred_one_to_one_thousand: msg`501–1,000`,
    one_thousand_one_to_five_thousand: msg`1,001–5,000`,
    five_thousand_one_to_ten_thousand: msg`5,001–10,000`,
    ten_thousand_plus: msg`10,000+`,
  },
  () => msg`Other`,
)
/** From the smallest to the largest. */
export const EMPLOYEE_RANGES = Object.keys(EMPLOYEE_RANGE_LABELS) as EmployeeRange[]

/**
 * The const assertion keeps the three names as literal types. Without it DirectorySortKey would
 * widen to string, and the labels below would no longer be checked for a missing key.
 */
export const DIRECTORY_SORT_KEYS = ['name', 'created_at', 'updated_at'] as const
export type DirectorySortKey = (typeof DIRECTORY_SORT_KEYS)[number]
export const DIRECTORY_SORT_LABELS: Labels<DirectorySortKey> = {
  name: msg`Name`,
  created_at: msg`Date created`,
  updated_at: msg`Last modified`,
}
