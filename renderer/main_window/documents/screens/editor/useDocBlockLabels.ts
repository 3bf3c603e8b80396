/*
 * Gathers the texts of the block editor, from block kinds and callout tones to menu and table
 * actions, into one `BlockLabels` object, each passed through Lingui's `t` so that it follows the
 * chosen language.
 */
import { useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { BlockLabels } from '~/ui/markdown/blockLabels.ts'

/** The block editor's texts in the user's language. */
export function useDocBlockLabels(): BlockLabels {
  const { t } = useLingui()
  // The object stays the same one between renders until `t` changes, so whatever compares labels
  // by identity sees a change only then. Anything else a label comes to depend on must join the
  // dependency list.
  return useMemo(
    () => ({
      blocks: {
        text: t`Text`,
        h1: t`Heading 1`,
        h2: t`Heading 2`,
        h3: t`Heading 3`,
        bullet: t`Bulleted list`,
        ordered: t`Numbered list`,
        todo: t`To-do list`,
        quote: t`Quote`,
        callout: t`Callout`,
        toggle: t`Toggle`,
        code: t`Code`,
        divider: t`Divider`,
        table: t`Table`,
        image: t`Image`,
        file: t`File`,
      },
      tones: {
        note: t`Note`,
        tip: t`Tip`,
        important: t`Important`,
        warning: t`Warning`,
        caution: t`Caution`,
      },
      blockMenu: t`Blocks`,
      addBlock: t`Add block`,
      blockActions: t`Block actions`,
      turnInto: t`Turn into`,
      duplicate: t`Duplicate`,
      delete: t`Delete`,
      table: t`Table`,
      insertRow: t`Insert row below`,
      insertColumn: t`Insert column right`,
      deleteRow: t`Delete row`,
      deleteColumn: t`Delete column`,
      deleteTable: t`Delete table`,
      caption: t`Caption`,
      expand: t`Expand`,
      collapse: t`Collapse`,
    }),
    [t],
  )
}
