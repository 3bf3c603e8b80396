/*
 * Lays a small button over an entity's picture, with which it can be uploaded, replaced or
 * removed. Without `canUpdate` the picture is returned bare. Otherwise the button opens a hidden
 * file input, the chosen file is checked and uploaded, and the id of the stored picture goes to
 * `onImageChange`. The caller has to save that id and pass the new picture in as `children`.
 * Whether an upload runs is kept per entity outside the component, so it still shows when one
 * comes back to the page.
 */
import { useRef, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PencilSimpleIcon } from '@phosphor-icons/react/PencilSimple'
import { TrashIcon } from '@phosphor-icons/react/Trash'
import { UploadSimpleIcon } from '@phosphor-icons/react/UploadSimple'
import * as stylex from '@stylexjs/stylex'
import type { Id } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '~/ui/menu/DropdownMenu.tsx'
import { Spinner } from '~/ui/spinner/Spinner.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { colors, radii, shadows } from '~/ui/tokens.stylex'
import { FileChooser } from '../../../attachments/FileChooser.tsx'
import { useFailureToast } from '../../../core/errors/useFailureToast.ts'
import { useKeptState } from '../../../core/useKeptState.ts'
import { useEntityImageUpload } from './useEntityImageUpload.ts'

/**
 * 5,242,880 bytes. A file of just this size is accepted.
 */
const ENTITY_IMAGE_MAX_BYTES = 5 * 1024 * 1024

export interface EntityImageUploaderProps {
  workspaceId: Id
  /** Whose picture it is. */
  entityId: Id
  /** The picture as it is now. */
  children: ReactNode
  /**
   * Decides what the button does: with a picture it opens a menu to replace or remove it, without
   * one it goes straight to choosing a file.
   */
  hasImage: boolean
  canUpdate: boolean
  /** Gets the stored picture's id, or null to remove the present one. */
  onImageChange: (storageObjectId: Id | null) => void
}

/** The picture of an entity, which those who may change the entity can replace. */
export const EntityImageUploader = ({ canUpdate, ...props }: EntityImageUploaderProps) =>
  canUpdate ? <Changeable {...props} /> : props.children

/**
 * A component of its own, so that its hooks run only for those who may change the picture.
 */
function Changeable(props: Omit<EntityImageUploaderProps, 'canUpdate'>) {
  const { workspaceId, entityId, children, hasImage, onImageChange } = props
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const upload = useEntityImageUpload(workspaceId)
  const chooser = useRef<HTMLInputElement>(null)
  // It goes on when the page is left.
  const { state: uploading, change, forget } = useKeptState('image-upload', entityId, false)
  // Shared by the plain button and "Replace image". Both only open the file input, and `store`
  // takes over once a file was chosen.
  const choose = () => chooser.current?.click()

  async function store(file: File) {
    // The input's `accept` is just a hint to the system's dialog, which may let other files
    // through, so the type is checked again. Both checks return before `uploading` is set, so a
    // refused file leaves the button usable.
    if (!file.type.startsWith('image/')) return void toasts.add({ title: t`Choose an image file`, type: 'danger' })
    if (file.size > ENTITY_IMAGE_MAX_BYTES) {
      return void toasts.add({ title: t`Images must be 5 MB or smaller`, type: 'danger' })
    }
    // Disables the button and fades the picture, which keeps a second upload for this entity from
    // being started meanwhile.
    change(() => true)
    try {
      // Called only after the upload has succeeded, so a failed one leaves the old picture in
      // place.
      onImageChange(await upload(file))
    } catch (error) {
      showFailure(t`Couldn't upload the image`, error)
    } finally {
      // Runs after success and failure alike. Dropping the kept state brings `uploading` back to
      // false; without it the button would stay disabled for this entity.
      forget()
    }
  }

  return (
    <div {...stylex.props(styles.frame)}>
      <div {...stylex.props(styles.picture, uploading && styles.faded)}>{children}</div>
      {uploading && (
        <div {...stylex.props(styles.cover)}>
          <Spinner width={16} height={16} />
        </div>
      )}
      <div {...stylex.props(styles.corner)}>
        {hasImage ? (
          <DropdownMenu>
            <DropdownMenuTrigger
              disabled={uploading}
              render={<IconButton size="xs" Icon={PencilSimpleIcon} label={t`Change image`} style={styles.button} />}
            />
            <DropdownMenuContent align="start">
              <DropdownMenuItem Icon={UploadSimpleIcon} onClick={choose}>{t`Replace image`}</DropdownMenuItem>
              <DropdownMenuItem Icon={TrashIcon} variant="danger" onClick={() => onImageChange(null)}>
                {t`Remove image`}
              </DropdownMenuItem>
            </DropdownMenuContent>
          </DropdownMenu>
        ) : (
          <IconButton
            size="xs"
            Icon={PencilSimpleIcon}
            label={t`Upload image`}
            disabled={uploading}
            onClick={choose}
            style={styles.button}
          />
        )}
      </div>
      <FileChooser ref={chooser} accept="image/*" multiple={false} onChoose={([file]) => void (file && store(file))} />
    </div>
  )
}

const styles = stylex.create({
  frame: { position: 'relative', display: 'flex', flexShrink: 0, width: 'fit-content' },
  picture: { display: 'flex' },
  faded: { opacity: 0.3 },
  cover: {
    position: 'absolute',
    inset: 0,
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    color: colors.textPrimary,
  },
  corner: { position: 'absolute', bottom: -6, insetInlineEnd: -6 },
  button: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: colors.border,
    borderRadius: radii.full,
    backgroundColor: { default: colors.bgElevated, ':hover': colors.bgHover },
    boxShadow: shadows.shadowSm,
  },
})
