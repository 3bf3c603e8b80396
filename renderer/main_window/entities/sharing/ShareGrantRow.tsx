/*
 * Draws list rows for those who have access: a picture or icon, a name, and controls handed in as
 * children. The row of a single grant finds its name by the grantee's key in a map, because the
 * permission may hold no more than an id, and adds a role select and a remove button. No state is
 * kept here: both controls report to the parent, which passes the new role back in.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { EnvelopeSimpleIcon } from '@phosphor-icons/react/EnvelopeSimple'
import { UsersThreeIcon } from '@phosphor-icons/react/UsersThree'
import { XIcon } from '@phosphor-icons/react/X'
import * as stylex from '@stylexjs/stylex'
import type { EntityRole, PermissionRequest } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { OptionSelect } from '~/ui/select/OptionSelect.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { colors, sizes } from '~/ui/tokens.stylex'
import { ENTITY_ROLE_LABELS, ENTITY_ROLES } from '../../core/vocabulary/labels.ts'
import { granteeKey } from '../permissions.ts'
import type { GrantDisplays } from './shareCandidates.ts'

export interface GranteeLook {
  type: 'user' | 'team' | 'email'
  name: string
  avatarUrl?: string | null
}

/**
 * A user gets an avatar. Teams and addresses get an icon centred in a box of the small avatar's
 * size, so that names line up from row to row.
 */
export function GranteeMedia({ type, name, avatarUrl }: GranteeLook) {
  if (type === 'user') return <Avatar size="sm" name={name} src={avatarUrl} autoColor />
  const Icon = type === 'team' ? UsersThreeIcon : EnvelopeSimpleIcon
  return (
    <span {...stylex.props(styles.media)}>
      <Icon aria-hidden {...stylex.props(iconSizeStyles.md)} />
    </span>
  )
}

/** Someone with access. `children` are their controls. */
export const GranteeRow = ({ children, ...look }: GranteeLook & { children: ReactNode }) => (
  <Row role="listitem" align="center" gap="md" style={styles.row}>
    <GranteeMedia {...look} />
    <Text variant="body2" color="textPrimary" truncate title={look.name} style={styles.name}>
      {look.name}
    </Text>
    {children}
  </Row>
)

export interface ShareGrantRowProps {
  permission: PermissionRequest
  displays: GrantDisplays
  onRoleChange: (role: EntityRole) => void
  onRemove: () => void
  disabled: boolean
}

export function ShareGrantRow({ permission, displays, onRoleChange, onRemove, disabled }: ShareGrantRowProps) {
  const { t } = useLingui()
  const { grantee, role } = permission
  const display = displays.get(granteeKey(grantee))
  // Access for the workspace or for anyone has no row, and neither has a grantee whose key is not
  // in the map. The check on the type also narrows it to the three kinds that GranteeRow accepts.
  if (!display || grantee.type === 'workspace' || grantee.type === 'anyone') return null
  return (
    <GranteeRow type={grantee.type} {...display}>
      <PermissionRoleSelect value={role} onValueChange={onRoleChange} disabled={disabled} />
      <IconButton type="button" Icon={XIcon} label={t`Remove access`} disabled={disabled} onClick={onRemove} />
    </GranteeRow>
  )
}

interface PermissionRoleSelectProps {
  value: EntityRole
  onValueChange: (role: EntityRole) => void
  disabled: boolean
}

/**
 * Reports real changes only: with 'viewer' set, picking 'viewer' again does nothing, while
 * 'editor' is passed on.
 */
function PermissionRoleSelect({ value, onValueChange, disabled }: PermissionRoleSelectProps) {
  const { t } = useLingui()
  return (
    <OptionSelect
      size="sm"
      appearance="ghost"
      fullWidth={false}
      align="end"
      aria-label={t`Role`}
      items={ENTITY_ROLES.map((role) => ({ value: role, label: t(ENTITY_ROLE_LABELS[role]) }))}
      value={value}
      onValueChange={(next) => next !== value && onValueChange(next)}
      disabled={disabled}
    />
  )
}

/**
 * The zero minWidth lets a long name shrink below the width of its text, without which it could
 * not be truncated in a flex row. The media box has flexShrink 0 so that such a name can't squeeze
 * it.
 */
const styles = stylex.create({
  row: { minHeight: sizes.controlMd },
  name: { flexGrow: 1, minWidth: 0 },
  media: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.avatarSm,
    height: sizes.avatarSm,
    color: colors.textTertiary,
  },
})
