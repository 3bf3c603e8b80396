import { Trans } from '@lingui/react/macro'
import type { EntityActivity } from '~/api/index.ts'
import { Badge } from '~/ui/badge/Badge.tsx'

export type ActivityUser = EntityActivity['user']

/** Who acted; the badge says that the assistant did it for them. */
export const ActivityActorName = ({ user, isAi }: { user: ActivityUser; isAi: boolean }) => (
  <>
    {user?.name}
    {isAi && (
      <>
        {user && ' '}
        <Badge variant="ai" size="sm">
          <Trans>AI</Trans>
        </Badge>
      </>
    )}
  </>
)
