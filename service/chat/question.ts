import type { ServedId, Call, Surroundings } from '../rest/handler.ts'
import type { ChatMessageRow, ThreadRow, WorkspaceRow } from '../data.ts'
import { referToWorkspace, type Viewer } from '../views/viewer.ts'

export type ChatContext = Viewer & Surroundings & { workspace: WorkspaceRow }

/** What was asked, as the assistant's rules read it. */
export interface Question {
  context: ChatContext
  thread: ThreadRow
  message: ChatMessageRow
  /** In one line, without what it quotes. */
  text: string
  webSearch: boolean
  /** The text in the question's language. */
  tell: (english: string, vietnamese: string) => string
  /** The address of one of the workspace's pages. */
  path: (page: string) => string
}

const VIETNAMESE = /[ăâđêôơưạảãáàấầẩẫậắằẳẵặẹẻẽéèếềểễệỉĩịíìọỏõóòốồổỗộớờởỡợụủũúùứừửữựỳỵỷỹý]/i

export function readQuestion(
  context: ChatContext,
  thread: ThreadRow,
  message: ChatMessageRow,
  webSearch: boolean,
): Question {
  const [part] = message.content
  const text = (part?.type === 'text' ? part.text : '').replace(/^>.*$/gm, '').replace(/\s+/g, ' ').trim()
  const isVietnamese = VIETNAMESE.test(text) || (text === '' && context.workspace.language === 'vi')
  const { url_key } = referToWorkspace(context, context.workspace.id)
  return {
    context,
    thread,
    message,
    text,
    webSearch,
    tell: (english, vietnamese) => (isVietnamese ? vietnamese : english),
    path: (page) => `/${url_key}/${page}`,
  }
}

/** The call of another operation, so that the assistant keeps to its rules. */
export const callAs = <const Id extends ServedId>(
  { workspace, ...context }: ChatContext,
  path: Record<string, string>,
  body: Call<Id>['body'],
): Call<Id> =>
  ({
    ...context,
    workspace,
    passwordAt: null,
    path: { workspace_id: workspace.id, ...path },
    query: new URLSearchParams(),
    body,
  }) as unknown as Call<Id>
