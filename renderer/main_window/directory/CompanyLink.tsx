/*
 * Links to a company's page in the current workspace, showing its avatar and name. The path needs
 * the workspace's `url_key`, so it can be drawn only where `useWorkspace` has a workspace to give.
 * A long name is cut off, and its full text stays in the `title`.
 */
import * as stylex from '@stylexjs/stylex'
import type { CompanySummary } from '~/api/index.ts'
import { Text } from '~/ui/text/Text.tsx'
import { colors, radii, shadows, spacing } from '~/ui/tokens.stylex'
import { companyPath } from '../core/links.ts'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { useWorkspace } from '../core/session/session.ts'
import { CompanyAvatar } from './DirectoryAvatar.tsx'

/** The company of a contact. */
export function CompanyLink({ company }: { company: CompanySummary }) {
  const { url_key } = useWorkspace()
  return (
    <AppLink href={companyPath(url_key, company.id)} {...stylex.props(styles.link)}>
      <CompanyAvatar company={company} size="sm" />
      <Text variant="body3" truncate title={company.name}>
        {company.name}
      </Text>
    </AppLink>
  )
}

/**
 * `minWidth: 0` lets the link shrink inside a flex row, so that the name is cut off. The focus
 * ring is a shadow, which forced colours remove; the transparent outline becomes visible there
 * instead.
 */
const styles = stylex.create({
  link: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: spacing.sm,
    minWidth: 0,
    maxWidth: 240,
    color: { default: colors.textSecondary, ':hover': colors.textPrimary },
    textDecorationLine: 'none',
    borderRadius: radii.sm,
    outline: { default: 'none', ':focus-visible': '2px solid transparent' },
    boxShadow: { default: 'none', ':focus-visible': shadows.shadowFocus },
  },
})
