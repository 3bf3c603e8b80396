import type { ChatThread, Id } from '~/api/index.ts'

/** Each message names the one that it follows. Editing or retrying one makes another with the same parent. */
interface TreeMessage {
  id: Id
  parent_id: Id | null
}

/** The messages from the first one down to a leaf. */
export function pathToLeaf<Message extends TreeMessage>(messages: Message[], leafId: Id | null): Message[] {
  const byId = new Map(messages.map((message) => [message.id, message]))
  const path: Message[] = []
  let message = leafId === null ? undefined : byId.get(leafId)
  while (message) {
    path.push(message)
    // Each message once, or a damaged thread would never end.
    byId.delete(message.id)
    message = message.parent_id === null ? undefined : byId.get(message.parent_id)
  }
  return path.reverse()
}

/** The new version of a message takes its place, and new messages come last. */
export function mergeMessages<Message extends TreeMessage>(cached: Message[], arrived: Message[]): Message[] {
  const merged = new Map(cached.map((message) => [message.id, message]))
  for (const message of arrived) merged.set(message.id, message)
  return [...merged.values()]
}

/** The versions of a message, which all follow the same one. */
export const siblingMessages = <Message extends TreeMessage>(
  messages: Message[],
  { parent_id }: TreeMessage,
): Message[] => messages.filter((message) => (message.parent_id ?? null) === (parent_id ?? null))

/** Where a branch ends that goes on with the latest version each time. */
export function deepestLeaf(messages: TreeMessage[], messageId: Id): Id {
  const latestChild = new Map(messages.map(({ id, parent_id }) => [parent_id, id]))
  let leaf = messageId
  for (let child = latestChild.get(leaf); child !== undefined; child = latestChild.get(leaf)) {
    latestChild.delete(leaf)
    leaf = child
  }
  return leaf
}

/** The message that the next one follows: the end of the branch chosen here, or else of the one that the service keeps. */
export function chosenLeaf(
  messages: TreeMessage[],
  { current_message_id }: Pick<ChatThread, 'current_message_id'>,
  leafId: Id | null,
): Id | null {
  const chosen = leafId ?? current_message_id
  return chosen === null ? null : deepestLeaf(messages, chosen)
}
