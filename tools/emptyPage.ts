import { beforeAll, beforeEach } from 'vitest'
import { cleanup } from 'vitest-browser-react/pure'
import '~/ui/base.css'

// All test files of a worker share a page, as the screens of a day do: loading the client anew takes longer than most tests.
// So none can mock a module, which the others would get, too.
async function emptyPage() {
  await cleanup()
  document.body.replaceChildren()
  localStorage.clear()
  sessionStorage.clear()
  history.replaceState(null, '', '/')
  // The Tab key goes on from where the focus was last, also after that has gone.
  document.documentElement.tabIndex = -1
  document.documentElement.focus()
  document.documentElement.removeAttribute('tabindex')
}
// The first test of a file may find a page that was drawn beforehand.
beforeAll(emptyPage)
beforeEach(emptyPage)
