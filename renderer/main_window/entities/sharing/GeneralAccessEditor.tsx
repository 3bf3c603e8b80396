/*
 * Shows the general access part of a permission list and reports changes as a whole new list. It
 * keeps no state: the grants are worked out from the permissions on each render, and a choice goes
 * through the helpers in permissions.ts to onPermissionsChange, whose owner passes the new list
 * back in. With no general grant there is a single restricted row; otherwise each grant gets a row
 * with a level menu and a role menu. Grants to people, teams and addresses pass through untouched.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import * as stylex from '@stylexjs/stylex'
import type { EntityRole, GeneralAccess, PermissionRequest } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { iconSizeStyles } from '~/ui/scales.ts'
import { colors, radii, sizes } from '~/ui/tokens.stylex'
import { useWorkspace } from '../../core/session/session.ts'
import { ENTITY_ROLE_LABELS, ENTITY_ROLES } from '../../core/vocabulary/labels.ts'
import {
  GENERAL_ACCESS_LEVELS,
  generalAccessOf,
  generalAccessPermissions,
  granteeKey,
  removePermission,
  setGeneralAccess,
  setPermissionRole,
} from '../permissions.ts'
import { GENERAL_ACCESS_ICONS } from './accessIcons.ts'

export interface GeneralAccessEditorProps {
  /** The whole list; those who have access by name aren't shown, and stay as they are. */
  permissions: PermissionRequest[]
  /**
   * Gets the complete list, including the grants that aren't shown, so it can replace the old one
   * directly.
   */
  onPermissionsChange: (permissions: PermissionRequest[]) => void
  disabled?: boolean
}

/** Whether the whole workspace, or anyone with the link, has access. */
export function GeneralAccessEditor({ permissions, onPermissionsChange, disabled = false }: GeneralAccessEditorProps) {
  const { id: workspaceId } = useWorkspace()
  const general = generalAccessPermissions(permissions)
  const granted = general.map(({ grantee }) => generalAccessOf(grantee))
  // Leaves out levels that another row already holds. With only a workspace grant, its row offers
  // all three levels; once the link has access too, the workspace row offers Restricted and the
  // workspace, and the link row offers Restricted and the link.
  const levelsFor = (own: GeneralAccess) =>
    GENERAL_ACCESS_LEVELS.filter((level) => level === 'restricted' || level === own || !granted.includes(level))
  // Adds beside the existing grants and doesn't replace the row's own level: choosing the link in
  // the workspace row results in two rows.
  const add = (level: GeneralAccess) => onPermissionsChange(setGeneralAccess(permissions, level, workspaceId))

  // Restricted has no entry in the list, so this row has to be made up. It gets no grant, and
  // therefore no role menu.
  if (general.length === 0) {
    return (
      <GeneralAccessRow level="restricted" levels={levelsFor('restricted')} onLevelChange={add} {...{ disabled }} />
    )
  }
  return (
    <Column gap="xs">
      {general.map(({ grantee, role }) => {
        const key = granteeKey(grantee)
        // Can't be null, since generalAccessPermissions lets through only grants that have a
        // level.
        const level = generalAccessOf(grantee)!
        // Takes away this row's grant alone. Choosing Restricted for the workspace leaves a link
        // grant in place, and the row for it stays.
        const remove = () => onPermissionsChange(removePermission(permissions, key))
        return (
          <GeneralAccessRow
            key={key}
            {...{ level, disabled }}
            levels={levelsFor(level)}
            onLevelChange={(next) => (next === 'restricted' ? remove() : add(next))}
            grant={{
              role,
              onRoleChange: (next) => onPermissionsChange(setPermissionRole(permissions, key, next)),
              onRemove: remove,
            }}
          />
        )
      })}
    </Column>
  )
}

interface GeneralAccessRowProps {
  level: GeneralAccess
  levels: GeneralAccess[]
  onLevelChange: (level: GeneralAccess) => void
  /**
   * Left out for the restricted row, where there is no role to change and nothing to remove.
   */
  grant?: RoleMenuProps['grant']
  disabled: boolean
}

function GeneralAccessRow({ level, levels, onLevelChange, grant, disabled }: GeneralAccessRowProps) {
  const labelOf = useGeneralAccessLabel()
  const Icon = GENERAL_ACCESS_ICONS[level]
  // The link is offered the viewer role only, while the workspace may have any of the entity
  // roles. A link grant that is already an editor still shows that role on its button, because the
  // label comes from the grant and not from the options.
  return (
    <Row align="center" gap="sm">
      <span {...stylex.props(styles.tile)}>
        <Icon aria-hidden {...stylex.props(iconSizeStyles.sm)} />
      </span>
      <Row fill="horizontal">
        <DropdownMenu>
          <DropdownMenuTrigger
            disabled={disabled}
            render={
              <Button type="button" variant="ghost" size="sm" IconEnd={CaretDownIcon} style={styles.level}>
                {labelOf(level)}
              </Button>
            }
          />
          <DropdownMenuContent align="start">
            <DropdownMenuRadioGroup value={level} onValueChange={onLevelChange}>
              {levels.map((option) => (
                <DropdownMenuRadioItem key={option} value={option} Icon={GENERAL_ACCESS_ICONS[option]}>
                  {labelOf(option)}
                </DropdownMenuRadioItem>
              ))}
            </DropdownMenuRadioGroup>
          </DropdownMenuContent>
        </DropdownMenu>
      </Row>
      {grant && <RoleMenu grant={grant} roles={level === 'anyone' ? ['viewer'] : ENTITY_ROLES} disabled={disabled} />}
    </Row>
  )
}

/**
 * A hook that returns a function, because the labels need the translation and the workspace's
 * name, while the row calls it once for its button and again for every option.
 */
function useGeneralAccessLabel() {
  const { t } = useLingui()
  const { name: workspaceName } = useWorkspace()
  return (level: GeneralAccess): string => {
    switch (level) {
      case 'restricted':
        return t`Restricted`
      case 'workspace':
        return t`Everyone at ${workspaceName}`
      case 'anyone':
        return t`Anyone with the link`
      default:
        // Makes the type check fail when a level is added without a label.
        return level satisfies never
    }
  }
}

interface RoleMenuProps {
  grant: { role: EntityRole; onRoleChange: (role: EntityRole) => void; onRemove: () => void }
  roles: readonly EntityRole[]
  disabled: boolean
}

/**
 * Offers the given roles and, below them, removal. It changes nothing itself: both callbacks come
 * from the row's grant, and onRemove is the same action as choosing Restricted in the level menu.
 */
function RoleMenu({ grant: { role, onRoleChange, onRemove }, roles, disabled }: RoleMenuProps) {
  const { t } = useLingui()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        disabled={disabled}
        render={
          <Button type="button" variant="ghost" size="sm" IconEnd={CaretDownIcon}>
            {t(ENTITY_ROLE_LABELS[role])}
          </Button>
        }
      />
      <DropdownMenuContent align="end">
        <DropdownMenuRadioGroup value={role} onValueChange={onRoleChange}>
          {roles.map((option) => (
            <DropdownMenuRadioItem key={option} value={option}>
              {t(ENTITY_ROLE_LABELS[option])}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
        <DropdownMenuSeparator />
        <DropdownMenuItem variant="danger" onClick={onRemove}>{t`Remove`}</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * The icon tile keeps its size, while the level button may shrink below its content's width, so a
 * long workspace name doesn't push the role menu out of the row.
 */
const styles = stylex.create({
  tile: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.avatarMd,
    height: sizes.avatarMd,
    borderRadius: radii.md,
    backgroundColor: colors.bgMuted,
    color: colors.textSecondary,
  },
  level: { flexShrink: 1, minWidth: 0 },
})
