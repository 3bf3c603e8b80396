import type { ReactElement, ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import { IconButton } from '~/ui/button/IconButton.tsx'
import type { IconGlyph } from '~/ui/icon.ts'
import { iconSizeStyles, typographyStyles } from '~/ui/scales.ts'
import { truncateStyles } from '~/ui/text/truncate.ts'
import { chipStyles } from './chipStyles.ts'

export interface RemovableLinkChipProps {
  Icon?: IconGlyph
  /** Any element in the icon's place. */
  leading?: ReactNode
  title: string
  /** The link that the chip is; without one it only shows. */
  render?: ReactElement
  onRemove?: () => void
}

/** A linked thing inside a form: press it to open it, or remove it. */
export function RemovableLinkChip({ Icon, leading, title, render, onRemove }: RemovableLinkChipProps) {
  const { t } = useLingui()
  const link = useRender({
    defaultTagName: 'span',
    render,
    props: {
      title,
      ...stylex.props(typographyStyles.label3, chipStyles.content, Boolean(render) && chipStyles.link),
      children: (
        <>
          {Icon ? <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} /> : leading}
          <span {...stylex.props(truncateStyles.line)}>{title}</span>
        </>
      ),
    },
  })
  return (
    <span role="listitem" {...stylex.props(chipStyles.chip)}>
      {link}
      {onRemove && (
        <IconButton type="button" size="xs" Icon={XIcon} label={t`Remove ${{ title }}`} onClick={onRemove} />
      )}
    </span>
  )
}
