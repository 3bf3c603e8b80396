import type { ComponentPropsWithRef } from 'react'

export interface FileChooserProps extends Omit<ComponentPropsWithRef<'input'>, 'type' | 'onChange'> {
  onChoose: (files: File[]) => void
}

/** The system's dialog for files: for several at once unless `multiple` is false. Call `click()` on its element to open it. */
export function FileChooser({ onChoose, ...others }: FileChooserProps) {
  return (
    <input
      multiple
      {...others}
      type="file"
      hidden
      onChange={({ currentTarget }) => {
        const files = [...(currentTarget.files ?? [])]
        // Without this, choosing the same file again would be no change.
        currentTarget.value = ''
        if (files.length > 0) onChoose(files)
      }}
    />
  )
}
