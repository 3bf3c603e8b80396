import { useLingui } from '@lingui/react/macro'
import { FunnelIcon } from '@phosphor-icons/react/Funnel'
import { ListIcon } from '@phosphor-icons/react/List'
import { SortAscendingIcon } from '@phosphor-icons/react/SortAscending'
import { SquaresFourIcon } from '@phosphor-icons/react/SquaresFour'
import type { DriveFileType } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuTrigger,
} from '~/ui/menu/DropdownMenu.tsx'
import { IconToggles } from '~/ui/toggle/IconToggles.tsx'
import { DRIVE_FILE_TYPE_FILTERS, DRIVE_SORT_OPTIONS, type DriveSort } from './driveItems.ts'
import type { DriveView } from './DriveItemsView.tsx'
import type { DriveNavigation } from './useDriveNavigation.ts'

interface DriveViewControlsProps {
  navigation: DriveNavigation
  view: DriveView
  onViewChange: (view: DriveView) => void
}

/** Which files are shown, and how. */
export function DriveViewControls({ navigation, view, onViewChange }: DriveViewControlsProps) {
  const { t } = useLingui()
  return (
    <Row gap="xs" align="center">
      <FilterMenu {...navigation} />
      <SortMenu {...navigation} />
      <IconToggles
        aria-label={t`File view`}
        value={view}
        onValueChange={onViewChange}
        options={[
          { value: 'list', Icon: ListIcon, label: t`List view` },
          { value: 'grid', Icon: SquaresFourIcon, label: t`Grid view` },
        ]}
      />
    </Row>
  )
}

function FilterMenu({ filter, changeFilter }: Pick<DriveNavigation, 'filter' | 'changeFilter'>) {
  const { t, i18n } = useLingui()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        render={
          <IconButton
            variant={filter === 'all' ? 'ghost' : 'secondary'}
            Icon={FunnelIcon}
            iconWeight={filter === 'all' ? 'regular' : 'fill'}
            label={t`Filter files`}
          />
        }
      />
      <DropdownMenuContent align="end">
        <DropdownMenuRadioGroup value={filter} onValueChange={changeFilter}>
          {Object.entries(DRIVE_FILE_TYPE_FILTERS).map(([value, label]) => (
            <DropdownMenuRadioItem key={value} value={value as DriveFileType}>
              {i18n._(label)}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

function SortMenu({ sort, changeSort, query }: Pick<DriveNavigation, 'sort' | 'changeSort' | 'query'>) {
  const { t, i18n } = useLingui()
  const options = (Object.keys(DRIVE_SORT_OPTIONS) as DriveSort[]).filter(
    (option) => option !== 'relevance' || query.q !== undefined,
  )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger render={<IconButton Icon={SortAscendingIcon} label={t`Sort files`} />} />
      <DropdownMenuContent align="end">
        <DropdownMenuRadioGroup value={sort} onValueChange={changeSort}>
          {options.map((option) => (
            <DropdownMenuRadioItem key={option} value={option}>
              {i18n._(DRIVE_SORT_OPTIONS[option])}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
