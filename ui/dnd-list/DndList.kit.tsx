/*
 * Four examples of `DndList`, each holding its tasks in React state and changing them itself when
 * a drop is reported. Two single lists and the board hand the drop event to `move`, which gives
 * the reordered array; the folder example only changes the group of a task, as its items have no
 * places among each other. Rendering the new state is what shows the result, because the list
 * component moves no data of its own.
 */
import { useState, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { Item } from '../item/Item.tsx'
import { ItemContent } from '../item/ItemContent.tsx'
import { ItemTitle } from '../item/ItemTitle.tsx'
import type { Stories } from '../kit/stories.ts'
import { Column } from '../layout/Column.tsx'
import { Row } from '../layout/Row.tsx'
import { ScrollArea } from '../scroll-area/ScrollArea.tsx'
import { Text } from '../text/Text.tsx'
import { colors, radii, shadows, spacing } from '../tokens.stylex'
import { DndList, type DndListDropEvent } from './DndList.tsx'
import { DndListContainer } from './DndListContainer.tsx'
import { DndListDropTarget } from './DndListDropTarget.tsx'
import { DndListItem, DndListItemHandle } from './DndListItem.tsx'

/**
 * `status` is the id of the group that a task is in: the column's name on the board, and `root` or
 * the id of another task among the folders.
 */
type Task = { id: string; title: string; status: string; locked?: boolean }

/**
 * Ids count from 1 while `status` gets the index from 0, so `index < 4` means the tasks 1 to 4.
 */
const tasks = (count: number, status: (index: number) => string): Task[] =>
  Array.from({ length: count }, (_, index) => ({
    id: `${index + 1}`,
    title: `Task ${index + 1}`,
    status: status(index),
  }))

/** What a page does with a drop, in memory. */
function move(items: Task[], { item, nextItemId, targetGroupId }: DndListDropEvent<Task>): Task[] {
  // Dropped right before itself, the item stays. Giving back the same array lets React skip the
  // update, and the search below would not find the id, as the item is taken out first: -1 would
  // put it before the last one.
  if (nextItemId === item.id) return items
  const others = items.filter(({ id }) => id !== item.id)
  // The position is counted without the moved item. Of 1 to 5, task 1 dropped before 3 leaves 2,
  // 3, 4, 5, where 3 has position 1, and the result is 2, 1, 3, 4, 5. Without a next item it goes
  // to the end of the whole array, which is also the end of its column.
  const position = nextItemId === null ? others.length : others.findIndex(({ id }) => id === nextItemId)
  return others.toSpliced(position, 0, { ...item, status: targetGroupId })
}

const Card = ({ task, children }: { task: Task; children?: ReactNode }) => (
  <Item variant="card" style={styles.card}>
    {children}
    <ItemContent>
      <ItemTitle>{task.title}</ItemTitle>
    </ItemContent>
  </Item>
)

function OneList() {
  const [items, setItems] = useState(() => tasks(5, () => 'all'))
  return (
    <DndList<Task>
      getItemId={(task) => task.id}
      canDrag={(task) => task.id !== '4'}
      onDrop={(event) => setItems(move(items, event))}
    >
      <DndListContainer containerId="one" groupId="all" items={items} style={styles.list}>
        {items.map((task) => (
          <DndListItem key={task.id} item={task} dragHandle style={styles.row}>
            <DndListItemHandle aria-label={`Move ${task.title}`} />
            {task.id === '4' ? 'Task 4, which stays' : task.title}
          </DndListItem>
        ))}
      </DndListContainer>
    </DndList>
  )
}

function Board() {
  // Tasks 1 to 4 start in "To do", 5 and 6 in "Doing". The other two columns begin empty, one that
  // takes cards and one that `canDrop` refuses.
  const [items, setItems] = useState(() => tasks(6, (index) => (index < 4 ? 'To do' : 'Doing')))
  return (
    <DndList<Task>
      axis="free"
      getItemId={(task) => task.id}
      canDrop={(_, status) => status !== 'Locked'}
      onDrop={(event) => setItems(move(items, event))}
      renderOverlay={(task) => <Card task={task} />}
    >
      <Row gap="lg" align="start">
        {['To do', 'Doing', 'Done', 'Locked'].map((status) => {
          // All columns share one array and keep its order, so a place before a card in the array
          // is the same place in its column.
          const column = items.filter((task) => task.status === status)
          return (
            <Column key={status} gap="md" style={styles.column}>
              <Text variant="label3" color="textSecondary">
                {status}
              </Text>
              <DndListContainer containerId={status} groupId={status} items={column} style={styles.cards}>
                {column.map((task) => (
                  <DndListItem key={task.id} item={task}>
                    <Card task={task} />
                  </DndListItem>
                ))}
              </DndListContainer>
            </Column>
          )
        })}
      </Row>
    </DndList>
  )
}

/**
 * Each task is a folder too: its own id is the group that a drop on it names. `canDrop` refuses a
 * task on itself and in the group where it already is, so the library takes one only after it has
 * been put into a folder.
 */
function Tree() {
  const [items, setItems] = useState(() => tasks(4, () => 'root'))
  const [log, setLog] = useState('Rest on a folder, or drop into one')
  return (
    <DndList<Task>
      sortActive
      getItemId={(task) => task.id}
      canDrop={(task, group) => group !== task.id && group !== task.status}
      onDrop={({ item, targetGroupId }) => {
        // Found by identity, which works because the event carries the very object that was given
        // to the item. The order of the array stays.
        setItems(items.map((other) => (other === item ? { ...item, status: targetGroupId } : other)))
        setLog(`${item.title} is in ${targetGroupId} now`)
      }}
      renderOverlay={(task) => <Card task={task} />}
    >
      <DndListDropTarget groupId="root" onDropHold={() => setLog('Opened the library')} style={styles.row}>
        Library
      </DndListDropTarget>
      <DndListContainer containerId="tree" items={items} style={styles.list}>
        {items.map((task) => (
          <DndListItem
            key={task.id}
            item={task}
            dropGroupId={task.id}
            onDropHold={() => setLog(`Opened ${task.title}`)}
            render={<Item role="link" render={<a href="#DndList" />} />}
          >
            {task.title} (in {task.status})
          </DndListItem>
        ))}
      </DndListContainer>
      <Text color="textTertiary">{log}</Text>
    </DndList>
  )
}

function Long() {
  // The function form builds the five thousand tasks for the first render only, not again after
  // each drop.
  const [items, setItems] = useState(() => tasks(5000, () => 'all'))
  return (
    <DndList<Task>
      getItemId={(task) => task.id}
      onDrop={(event) => setItems(move(items, event))}
      renderOverlay={(task) => <Card task={task} />}
    >
      <ScrollArea style={styles.scrolling}>
        <DndListContainer long containerId="long" groupId="all" items={items} style={styles.cards}>
          {items.map((task) => (
            <DndListItem key={task.id} item={task}>
              <Card task={task} />
            </DndListItem>
          ))}
        </DndListContainer>
      </ScrollArea>
    </DndList>
  )
}

export const stories: Stories = {
  'One list, by its handles': OneList,
  'A board': Board,
  'Folders, without places in between': Tree,
  'Five thousand items': Long,
}

/**
 * `minHeight` in `cards` leaves a column without cards some area to drop on.
 */
const styles = stylex.create({
  list: { width: 320 },
  row: {
    display: 'flex',
    alignItems: 'center',
    gap: spacing.sm,
    width: 320,
    paddingBlock: spacing.xs,
    paddingInline: spacing.md,
    color: 'inherit',
    textDecorationLine: 'none',
  },
  column: { width: 180 },
  cards: { display: 'flex', flexDirection: 'column', gap: spacing.md, minHeight: 40 },
  card: { boxShadow: shadows.shadowXs, borderRadius: radii.lg, backgroundColor: colors.bgBase },
  scrolling: { width: 320, height: 300 },
})
