import * as stylex from '@stylexjs/stylex'
import { moveAmongItems, openPressed } from '../focus/moveAmongItems.ts'
import { Column, type ColumnProps } from '../layout/Column.tsx'

/**
 * A list that one goes through: one stop of the Tab key, with arrow keys inside. Where the controls of each item are what
 * one comes for, such as settings, it is a `Column`.
 */
export const ItemGroup = ({ style, ...others }: ColumnProps) => (
  <Column
    role="list"
    gap="sm"
    onKeyDown={moveAmongItems}
    onClick={openPressed}
    {...others}
    style={[styles.group, style]}
  />
)

const styles = stylex.create({ group: { width: '100%' } })
