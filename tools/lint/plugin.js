import { importDirections } from './imports.js'
import { loadErrors } from './loadErrors.js'

/** The rules of this code base alone. */
export default {
  meta: { name: 'tavrin' },
  rules: { 'import-directions': importDirections, 'load-errors': loadErrors },
}
