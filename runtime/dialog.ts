/*
 * Answers Electron's dialog calls by putting a question through `ask` and turning the number of
 * the pressed button into the result that Electron promises.
 */
import type Electron from 'electron'
import { ask } from './questions.ts'

/** Each can be called with the window it belongs to first. */
type WithWindow<Options> = [Options] | [window: unknown, options: Options]
/**
 * The options come last in both forms, so a window passed first is skipped over and plays no part
 * in the question.
 */
const optionsOf = <Options>(args: WithWindow<Options>) => args.at(-1) as Options

export const dialog = {
  async showMessageBox(...args: WithWindow<Electron.MessageBoxOptions>) {
    const { message, detail, buttons = ['OK'], defaultId = 0, cancelId = 0 } = optionsOf(args)
    const { button } = await ask({ message, detail, buttons, defaultId, cancelId })
    return { response: button, checkboxChecked: false }
  },

  async showSaveDialog(...args: WithWindow<Electron.SaveDialogOptions>) {
    const { title = 'Save', defaultPath = '' } = optionsOf(args)
    const { button, text = '' } = await ask({
      message: title,
      buttons: ['Save', 'Cancel'],
      defaultId: 0,
      cancelId: 1,
      text: defaultPath,
    })
    // Button 0 is Save. Pressing it with an empty text counts as cancelled, so `filePath` is empty
    // exactly when `canceled` is true.
    return button === 0 && text ? { canceled: false, filePath: text } : { canceled: true, filePath: '' }
  },

  showErrorBox(message: string, detail: string): void {
    void ask({ message, detail, buttons: ['OK'], defaultId: 0, cancelId: 0 })
  },
} satisfies Partial<Electron.Dialog>
