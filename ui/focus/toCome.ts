/** For an item that was moved and is still shown where it was. */
export const MOVING = { 'data-moving': '' }
export const LEAVING = { 'data-leaving': '' }
export { LOADING as TO_COME } from './keyPlaces.ts'
