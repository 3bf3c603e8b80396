/** Whether a field shows its placeholder for this value. Zero and false are values like any other. */
export const isEmptyValue = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0)
