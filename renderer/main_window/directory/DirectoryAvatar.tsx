/*
 * Draws the avatar of a contact or company from its record. The two exported components fix the
 * variant, and the shared one then chooses between the member's icon and the picture. Companies
 * get the rounded shape, contacts the Avatar's own default.
 */
import type { Company, CompanySummary, Contact, Entity } from '~/api/index.ts'
import { Avatar, type AvatarProps } from '~/ui/avatar/Avatar.tsx'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'

interface LookProps {
  size?: AvatarProps['size']
  /** Where the icon stands beside the picture. */
  imageOnly?: boolean
}

interface DirectoryAvatarProps extends LookProps {
  /**
   * The entity is optional, so a record without one falls through to the picture.
   */
  record: { name: string; image_url: string | null; entity?: Pick<Entity, 'accessory'> }
  variant: 'contact' | 'company'
}

/** The icon that a member has chosen comes before the picture. */
function DirectoryAvatar({ record, variant, size = 'lg', imageOnly = false }: DirectoryAvatarProps) {
  // With imageOnly the icon counts as absent, as does a missing entity or a null accessory.
  const accessory = imageOnly ? null : (record.entity?.accessory ?? null)
  const shape = variant === 'company' ? 'rounded' : undefined
  if (!accessory) return <Avatar {...{ size, shape }} name={record.name} src={record.image_url} autoColor />
  // The glyph's size stops at xl: an avatar of xl2 holds an xl glyph, and other sizes pass
  // unchanged. No src is given in this branch.
  const glyph = <AccessoryGlyph {...{ accessory, variant }} size={size === 'xl2' ? 'xl' : size} />
  return <Avatar {...{ size, shape }} name={record.name} fallback={glyph} />
}

export const ContactAvatar = ({
  contact,
  ...look
}: LookProps & { contact: Pick<Contact, 'name' | 'image_url' | 'entity'> }) => (
  <DirectoryAvatar record={contact} variant="contact" {...look} />
)

export const CompanyAvatar = ({ company, ...look }: LookProps & { company: Company | CompanySummary }) => (
  <DirectoryAvatar record={company} variant="company" {...look} />
)
