/*
 * Demonstrates the table with selectable and sortable rows, with ten thousand rows, and with none.
 * The stories share one set of columns, one header and one row component, so they differ in the
 * data and in the state they hold. Sorting and selection are kept by the story; the table is only
 * told the outcome.
 */
import { useState } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Badge } from '../badge/Badge.tsx'
import type { Stories } from '../kit/stories.ts'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { Table, TableBody, TableEmpty, TableHeader, TableRow } from './Table.tsx'
import { TableCell, TableCellLink, TableColumnHeader } from './TableCell.tsx'

/**
 * One track for each of the four header cells, in order. The zero minimum lets the first two
 * shrink below their text, which the long names below put to the test.
 */
const COLUMNS = 'minmax(0, 2fr) minmax(0, 1fr) 120px 80px'
const PROJECTS = [
  { name: 'Quarterly planning', lead: 'Linh Trần', health: 'On track', tasks: 12 },
  {
    name: 'Customer portal with single sign-on for all of our larger customers',
    lead: 'Minh Phạm',
    health: 'At risk',
    tasks: 148,
  },
  { name: 'Onboarding', lead: 'Nguyễn Thị Thanh Phương Anh', health: 'On track', tasks: 3 },
  { name: 'Hiring', lead: 'Linh Trần', health: 'Off track', tasks: 0 },
]
type Project = (typeof PROJECTS)[number]

/**
 * Sorting is wired to the Project column alone. Tasks is marked sortable without a handler, and
 * stories that pass nothing leave Project without one too.
 */
function Header({ sorted, onSort }: { sorted?: 'asc' | 'desc' | null; onSort?: () => void }) {
  return (
    <TableHeader>
      <TableRow header>
        <TableColumnHeader sortable sorted={sorted} onSort={onSort}>
          Project
        </TableColumnHeader>
        <TableColumnHeader>Lead</TableColumnHeader>
        <TableColumnHeader>Health</TableColumnHeader>
        <TableColumnHeader align="end" sortable>
          Tasks
        </TableColumnHeader>
      </TableRow>
    </TableHeader>
  )
}

/**
 * Everything but the project goes straight to `TableRow`, so selection, disabling and clicks are
 * handled there.
 */
function ProjectRow({
  project,
  ...row
}: {
  project: Project
  selected?: boolean
  disabled?: boolean
  onClick?: () => void
}) {
  return (
    <TableRow {...row}>
      <TableCell>
        <TableCellLink href="#Table">{project.name}</TableCellLink>
      </TableCell>
      <TableCell>{project.lead}</TableCell>
      <TableCell>
        <Badge>{project.health}</Badge>
      </TableCell>
      <TableCell align="end">{project.tasks}</TableCell>
    </TableRow>
  )
}

function Selecting() {
  // Holds names, not indexes, so the selection stays with its rows when the order changes. Names
  // have to be unique for this, and as keys.
  const [selected, setSelected] = useState(['Quarterly planning', 'Onboarding'])
  // `null` means not sorted yet. The first click gives `asc`, later ones alternate, and nothing
  // leads back to `null`.
  const [direction, setDirection] = useState<'asc' | 'desc' | null>(null)
  // Sorts a copy, so `PROJECTS` keeps its order. With no direction each comparison gives 0 and the
  // stable sort changes nothing; with `desc` the sign is turned, so "Hiring" before "Onboarding"
  // becomes after.
  const projects = PROJECTS.toSorted(
    (a, b) => (direction === 'desc' ? -1 : 1) * (direction ? a.name.localeCompare(b.name) : 0),
  )
  const toggle = (name: string) =>
    setSelected(selected.includes(name) ? selected.filter((other) => other !== name) : [...selected, name])
  // The archived row stands outside the sorted list, so it stays last whichever way the rest is
  // sorted.
  return (
    <Table columns={COLUMNS} aria-label="Projects">
      <Header sorted={direction} onSort={() => setDirection(direction === 'asc' ? 'desc' : 'asc')} />
      <TableBody>
        {projects.map((project) => (
          <ProjectRow
            key={project.name}
            project={project}
            selected={selected.includes(project.name)}
            onClick={() => toggle(project.name)}
          />
        ))}
        <ProjectRow project={{ name: 'Archived', lead: 'Nobody', health: 'Done', tasks: 7 }} disabled />
      </TableBody>
    </Table>
  )
}

/**
 * The long list repeats the four projects under new names: index 5 takes `PROJECTS[1]` and becomes
 * "Project 6". The 4 has to match the length of `PROJECTS`, as the `!` hides a miss from the type
 * checker.
 */
export const stories: Stories = {
  'Click rows to select them': Selecting,
  'Ten thousand rows': () => (
    <ScrollArea style={styles.scrolling}>
      <Table columns={COLUMNS} aria-label="All projects">
        <Header />
        <TableBody long>
          {Array.from({ length: 10_000 }, (_, index) => (
            <ProjectRow key={index} project={{ ...PROJECTS[index % 4]!, name: `Project ${index + 1}` }} />
          ))}
        </TableBody>
      </Table>
    </ScrollArea>
  ),
  Empty: () => (
    <Table columns={COLUMNS} aria-label="No projects">
      <Header />
      <TableBody>
        <TableEmpty>No projects yet</TableEmpty>
      </TableBody>
    </Table>
  ),
}

/**
 * The fixed height makes the long list scroll inside its own area instead of stretching the page.
 */
const styles = stylex.create({ scrolling: { width: '100%', height: 320 } })
