/*
 * Draws projects as a grid of rows whose fields can be edited where they stand. The table keeps no
 * sort state: a click on a sortable header works out the next sort and reports it upward, and the
 * new order arrives with the next props. Each row is memoized and made of the shared project
 * editors, which save by themselves. The header sticks to the top and the name column to the left,
 * so both stay readable in either direction.
 */
import { memo } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Project } from '~/api/index.ts'
import { Table, TableBody, TableHeader, TableRow } from '~/ui/table/Table.tsx'
import { TableCell, TableCellLink, TableColumnHeader } from '~/ui/table/TableCell.tsx'
import { colors, radii, spacing } from '~/ui/tokens.stylex'
import { projectPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { ProjectContextMenu } from '../ProjectActionsMenu.tsx'
import { ProjectLeadEditor, ProjectPriorityEditor, ProjectStatusEditor } from '../ProjectEditors.tsx'
import { ProjectHealthBadge } from '../ProjectHealthBadge.tsx'
import { ProjectEndDatePicker, ProjectTeamsPicker } from './ProjectPickers.tsx'
import type { ProjectSort } from './useProjectFilterState.ts'

/** Project, health, priority, status, teams, lead, end date. */
const PROJECTS_TABLE_COLUMNS = 'minmax(240px, 2fr) 170px 150px 170px 200px 190px 130px'

/**
 * The columns whose headers can be clicked. The names double as the `sort_by` values that are
 * sent.
 */
type SortedColumn = 'priority' | 'end_date'

/** From ascending to descending, and back to the service's own order. */
function nextSort({ sort_by, sort_direction }: ProjectSort, column: SortedColumn): ProjectSort {
  // Another column starts over at ascending, whatever the direction was: from priority descending,
  // a click on the end date gives end date ascending.
  if (sort_by !== column) return { sort_by: column, sort_direction: 'asc' }
  // On the same column, ascending turns to descending, and the click after that clears both fields
  // together.
  return sort_direction === 'asc'
    ? { sort_by: column, sort_direction: 'desc' }
    : { sort_by: null, sort_direction: null }
}

export interface ProjectsTableProps {
  projects: readonly Project[]
  sort: ProjectSort
  onSortChange: (sort: ProjectSort) => void
}

/**
 * The headers and the cells of a row must keep the order of the column widths above, since nothing
 * but their position ties them together.
 */
export function ProjectsTable({ projects, sort, onSortChange }: ProjectsTableProps) {
  const { t } = useLingui()
  // Makes the props of one sortable header. The column not sorted by gets null, so at most one
  // header is marked as sorted.
  const sortable = (column: SortedColumn) => ({
    sortable: true,
    sorted: sort.sort_by === column ? (sort.sort_direction ?? 'asc') : null,
    // Reckoned from the sort of this render, so each click steps on from what the header shows.
    onSort: () => onSortChange(nextSort(sort, column)),
  })
  return (
    <Table columns={PROJECTS_TABLE_COLUMNS} aria-label={t`Projects`} style={styles.table}>
      <TableHeader style={styles.header}>
        <TableRow header style={styles.columns}>
          <TableColumnHeader style={[styles.name, styles.nameHeader]}>{t`Project`}</TableColumnHeader>
          <TableColumnHeader>{t`Health`}</TableColumnHeader>
          <TableColumnHeader {...sortable('priority')}>{t`Priority`}</TableColumnHeader>
          <TableColumnHeader>{t`Status`}</TableColumnHeader>
          <TableColumnHeader>{t`Teams`}</TableColumnHeader>
          <TableColumnHeader>{t`Lead`}</TableColumnHeader>
          <TableColumnHeader {...sortable('end_date')}>{t`End date`}</TableColumnHeader>
        </TableRow>
      </TableHeader>
      <TableBody long>
        {projects.map((project) => (
          <ProjectsTableRow key={project.id} project={project} />
        ))}
      </TableBody>
    </Table>
  )
}

/**
 * Shared by the editors in a row so that they line up. `as const` keeps the literal types, without
 * which 'sm' would widen to string and no longer fit a prop that takes certain sizes.
 */
const EDITOR_LOOK = { size: 'sm', appearance: 'ghost', contentAlign: 'start' } as const

/**
 * Memoized on the project object: when one project is replaced, the other rows aren't drawn again
 * for it. This holds only as long as unchanged projects keep their identity from one list to the
 * next.
 */
const ProjectsTableRow = memo(function ProjectsTableRow({ project }: { project: Project }) {
  // A project may have no update yet; the badge is then given undefined for both of its values.
  const { latest_update } = project
  return (
    <ProjectContextMenu project={project}>
      <TableRow style={[styles.columns, styles.row]}>
        <TableCell style={styles.name}>
          <TableCellLink render={<AppLink href={projectPath(project)} />}>
            <AccessoryGlyph accessory={project.accessory} variant="project" size="sm" />
            {project.name}
          </TableCellLink>
        </TableCell>
        <TableCell>
          <ProjectHealthBadge health={latest_update?.health} createdAt={latest_update?.created_at} />
        </TableCell>
        <TableCell style={styles.editor}>
          <ProjectPriorityEditor project={project} {...EDITOR_LOOK} fullWidth={false} />
        </TableCell>
        <TableCell style={styles.editor}>
          <ProjectStatusEditor project={project} {...EDITOR_LOOK} />
        </TableCell>
        <TableCell style={styles.editor}>
          <ProjectTeamsPicker project={project} {...EDITOR_LOOK} />
        </TableCell>
        <TableCell style={styles.editor}>
          <ProjectLeadEditor project={project} {...EDITOR_LOOK} />
        </TableCell>
        <TableCell style={styles.editor}>
          <ProjectEndDatePicker project={project} compact />
        </TableCell>
      </TableRow>
    </ProjectContextMenu>
  )
})

/**
 * Matches an element that has an open popup or contains one, so a row keeps its hover colour while
 * one of its menus is open and the pointer is elsewhere.
 */
const popupOpen = ':is([data-popup-open], :has([data-popup-open]))'

/**
 * The layers build on one another: the name column is at 1 to cover the cells that pass beneath
 * it, the header at 2 to cover that column too. The name cell inherits its background, so it
 * follows the row's hover colour while staying opaque. In the header it is given the base colour
 * outright, and `nameHeader` has to come after `name` in the style list to win.
 */
const styles = stylex.create({
  table: { boxSizing: 'border-box', minWidth: 'max(1080px, 100%)', paddingInline: spacing.sm },
  // Over the rows that scroll under it, and as wide as they are.
  header: {
    position: 'sticky',
    top: 0,
    zIndex: 2,
    marginInline: `calc(-1 * ${spacing.sm})`,
    paddingTop: spacing.md,
    paddingInline: spacing.sm,
    backgroundColor: colors.bgBase,
  },
  // So that a window of 1600 px shows them all.
  columns: { columnGap: spacing.md },
  row: {
    backgroundColor: { default: colors.bgBase, ':hover': colors.bgSurfaceHover, [popupOpen]: colors.bgSurfaceHover },
  },
  // Stays while the others scroll under it, as high as the row within its outline.
  name: {
    position: 'sticky',
    left: 0,
    zIndex: 1,
    alignSelf: 'stretch',
    marginBlock: `calc(1px - ${spacing.sm})`,
    marginInlineStart: `calc(1px - ${spacing.md})`,
    marginInlineEnd: `calc(-1 * ${spacing.md})`,
    paddingInlineStart: `calc(${spacing.md} - 1px)`,
    paddingInlineEnd: spacing.md,
    borderRadius: radii.md,
    backgroundColor: 'inherit',
  },
  nameHeader: { backgroundColor: colors.bgBase },
  // The editors' own padding: their values stand under the headers.
  editor: { overflow: 'visible', marginInlineStart: `calc(-1 * ${spacing.md})` },
})
