/*
 * Serves documents: their content and revisions, edits, attachments and cursors, and a stream of
 * events for whoever has one open. Both edits and restored revisions go through storeRevision,
 * which updates the file, keeps its history and tells the file's channel. follow subscribes to
 * that channel and counts the caller as a viewer until the stream ends. Handlers that change the
 * content or add attachments ask findFile for the right to update; reading, cursors and streams
 * don't.
 */
import type { DocBlock, DocResponse, FileEvent, FileRevision, FileViewer, Id } from '~/api/records.ts'
import { addAttachments, viewAttachments } from '../attachments.ts'
import type { FileRow, RevisionRow } from '../data.ts'
import { moveAbout } from '../docs/companion.ts'
import { applyDocEdits } from '../docs/docEdits.ts'
import { openText } from '../docs/openText.ts'
import type { EventChannels, ServerEvent } from '../events.ts'
import { viewFile } from '../views/entities.ts'
import { viewTreePath } from '../views/library.ts'
import { pick, summarizeUser, type Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers, Surroundings } from './handler.ts'
import { findShared } from './records.ts'
import { notFound } from './refusal.ts'

export const findFile = (call: CallAt<'file_id'>, action?: 'update' | 'delete') =>
  openText(findShared(call, 'file_id', call.data.files, 'file', action))

/**
 * The entity handlers publish changed access under this name too, so publishers and subscribers
 * must both build it here.
 */
export const fileChannel = (id: Id) => `file/${id}`
const tell = ({ events }: Surroundings, id: Id, data: FileEvent) => events.publish(fileChannel(id), { data })

/** Changes by the same person within this time are one revision. */
const REVISION_SPAN = 10 * 60_000

/**
 * Each call raises the revision number by one, even when the change is merged into the last
 * revision, so the history can have gaps. With revisions 1 and 2, the latter by the same user two
 * minutes ago, a change is stored as 3 in place of 2 and leaves 1 and 3.
 */
function storeRevision(call: Viewer & Surroundings, file: FileRow, blocks: DocBlock[], isNew = false): void {
  const now = new Date()
  const last = file.revisions.at(-1)
  // The time runs from the latest change and not from the first, so someone who saves every nine
  // minutes keeps extending the same revision. Another author or isNew starts a new one.
  const goesOn =
    !isNew &&
    last !== undefined &&
    last.authors.every(({ user_id }) => user_id === call.user.id) &&
    now.getTime() - Date.parse(last.updated_at) < REVISION_SPAN
  // The file and its newest revision hold the same array. Blocks have to be replaced as a whole,
  // since changing them in place would change the history too.
  file.blocks = blocks
  file.revision += 1
  file.updated_at = now.toISOString()
  const revision: RevisionRow = {
    revision: file.revision,
    updated_at: file.updated_at,
    authors: [{ user_id: call.user.id, is_ai: false }],
    blocks,
  }
  file.revisions = [...(goesOn ? file.revisions.slice(0, -1) : file.revisions), revision]
  tell(call, file.id, { type: 'revision', revision: file.revision })
}

/** Later changes may have gone into the revision that was asked for. */
function findRevision({ revisions }: FileRow, revision: string): RevisionRow {
  // With revisions 1 and 3, asking for 2 gives 3. This relies on ascending numbers, which
  // appending keeps. Text that isn't a number becomes NaN, matches nothing and ends as not found.
  const row = revisions.find((other) => other.revision >= Number(revision))
  if (!row) throw notFound('file_revision')
  return row
}

function viewDoc(viewer: Viewer, file: FileRow, revision: string | null): DocResponse {
  const shown = { file: viewFile(viewer, file), tree_path: viewTreePath(viewer, file) }
  if (revision === null) return { ...shown, blocks: file.blocks }
  const row = findRevision(file, revision)
  // A block counts as changed if its id is new or its hash differs from the revision before. The
  // first revision has none before it, so the set is empty and all its blocks count. Deleted
  // blocks aren't named.
  const before = new Set(file.revisions[file.revisions.indexOf(row) - 1]?.blocks.map(({ id, hash }) => id + hash))
  const changed = row.blocks.filter(({ id, hash }) => !before.has(id + hash))
  return { ...shown, blocks: row.blocks, changed_block_ids: changed.map(({ id }) => id) }
}

/** Who has which document open; it ends with the process, as the streams do. */
const viewersOf = new WeakMap<EventChannels, Map<Id, FileViewer[]>>()

/** Counts the caller among the viewers, and gives what ends that. */
function enter(call: Viewer & Surroundings, file: FileRow): () => void {
  // Each EventChannels object has its own map, so services running side by side don't mix up their
  // viewers.
  const all = viewersOf.get(call.events) ?? new Map<Id, FileViewer[]>()
  viewersOf.set(call.events, all)
  const viewerOf = (id: Id): FileViewer => pick(summarizeUser(call, id)!, 'id', 'name', 'avatar_url')
  const me = viewerOf(call.user.id)
  const companion = file.companion_id === me.id ? undefined : file.companion_id
  const change = (viewers: FileViewer[]) => {
    // Only real viewers are stored. The companion is added just to what is published; in the
    // stored list it would keep the document watched after everyone has left.
    all.set(file.id, viewers)
    // With two windows a user is still one.
    const others = companion ? [...viewers, viewerOf(companion)] : viewers
    const users = [...new Map(others.map((viewer) => [viewer.id, viewer])).values()]
    tell(call, file.id, { type: 'viewers', users })
  }
  const before = all.get(file.id) ?? []
  change([...before, me])
  // Only the first to enter sets the companion moving. isWatched reads the map anew each time, so
  // it turns false once the last viewer has left.
  if (companion && before.length === 0) {
    const isWatched = () => all.get(file.id)!.length > 0
    moveAbout(file, companion, (event) => tell(call, file.id, event), isWatched)
  }
  // Compares objects and not ids: a user with two windows has two entries, and closing one must
  // leave the other.
  return () => change((all.get(file.id) ?? []).filter((viewer) => viewer !== me))
}

function follow(call: Viewer & Surroundings, file: FileRow, since: string | null): AsyncIterable<ServerEvent> {
  const { revision } = file
  // Both times are ISO text in UTC, so comparing them as text compares the moments. A caller whose
  // copy is older gets the present revision as the first event; without since, none is sent.
  const isNewer = since !== null && file.updated_at > since
  const first: { data: FileEvent }[] = isNewer ? [{ data: { type: 'revision', revision } }] : []
  // Subscribing comes before entering, so that the caller also receives the list of viewers that
  // enter publishes. Until then leave does nothing, and onLeave wraps it in a function so that the
  // later value is the one called.
  let leave = () => {}
  const events = call.events.subscribe(fileChannel(file.id), { first, onLeave: () => leave() })
  leave = enter(call, file)
  return events
}

export const docHandlers = {
  getDoc: (call) => viewDoc(call, findFile(call), call.query.get('revision')),

  submitDocEdits(call) {
    const file = findFile(call, 'update')
    const { operations, save } = call.body
    const known = file.saves.find(({ client_id }) => client_id === save.client_id)
    // Sent again because its answer never arrived.
    if (known?.sequence === save.sequence) return known.answer
    const { blocks, written } = applyDocEdits(file.blocks, operations)
    const answer = { blocks: written }
    // Keeps one save per client_id, the new one replacing the former. It is stored only after the
    // edits were applied, so a refused save can be corrected and sent again under the same
    // sequence.
    file.saves = [...file.saves.filter((other) => other !== known), { ...save, answer }]
    storeRevision(call, file, blocks)
    return answer
  },

  // Names are looked up on reading, since revisions store only user ids, so each author appears
  // under their present name.
  listFileRevisions: (call) =>
    findFile(call)
      .revisions.toReversed()
      .map(({ revision, updated_at, authors }): FileRevision => ({
        revision,
        updated_at,
        authors: authors.map(({ user_id, is_ai }) => ({ user: { name: summarizeUser(call, user_id)!.name }, is_ai })),
      })),

  restoreFileRevision(call) {
    const file = findFile(call, 'update')
    // What is there now can be brought back in turn.
    storeRevision(call, file, findRevision(file, call.path.revision).blocks, true)
    return viewFile(call, file)
  },

  createFileAttachment(call) {
    const { workspace_id } = findFile(call, 'update')
    return viewAttachments(call, addAttachments(call, workspace_id, [call.body]))[0]!
  },

  updateFileCursor(call) {
    // A cursor is only passed on to those listening now; nothing of it is stored.
    tell(call, findFile(call).id, { type: 'cursor', user_id: call.user.id, ...call.body })
  },

  streamFileEvents: (call) => follow(call, findFile(call), call.query.get('since')),
} satisfies Handlers
