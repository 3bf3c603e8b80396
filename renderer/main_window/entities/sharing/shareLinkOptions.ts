import { msg } from '@lingui/core/macro'
import { BuildingsIcon } from '@phosphor-icons/react/Buildings'
import { GlobeIcon } from '@phosphor-icons/react/Globe'
import type { Translate } from '~/ui/format/format.ts'
import type { IconGlyph } from '~/ui/icon.ts'

export interface ShareLinkOption {
  key: 'workspace' | 'shared'
  Icon: IconGlyph
  label: string
  description: string
  link: string
}

export interface ShareLinks {
  workspaceName: string
  /** The item's path in the workspace's app. */
  workspaceLink: string
  /** The path of its public page. */
  sharedLink: string
}

/** The links to an item that also has a page for people outside the workspace. */
export const shareLinkOptions = (
  t: Translate,
  { workspaceName, workspaceLink, sharedLink }: ShareLinks,
): ShareLinkOption[] => [
  {
    key: 'workspace',
    Icon: BuildingsIcon,
    label: t(msg`Workspace link`),
    description: t(msg`Only members of ${workspaceName} can open it`),
    link: workspaceLink,
  },
  {
    key: 'shared',
    Icon: GlobeIcon,
    label: t(msg`Shared link`),
    description: t(msg`A limited, view-only page for people outside the workspace`),
    link: sharedLink,
  },
]
