/*
 * Takes log records from pages into the host's log file, and lets a page ask for a copy of the
 * logs. A record gets no reply, while a save is answered with whether a file was written.
 */
import { BrowserWindow, dialog } from 'electron'
import { channels } from '~/bridge/index.ts'
import { redactLogFields, redactLogText } from '~/bridge/logger.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { LogFileHandler } from './LogFileHandler.ts'

const SUGGESTED_NAME = 'tavrin-logs.jsonl'

/**
 * `process` comes after the page's fields, so a field of that name can't replace it.
 */
export function registerLogChannels(router: IpcRouter, logFile: LogFileHandler): void {
  // Redacted again: what a page sends is only as clean as the page.
  router.on(channels.logs.write, (level, tag, message, fields) =>
    logFile.log(level, tag, redactLogText(message), { ...redactLogFields(fields), process: 'renderer' }),
  )

  // A failed write rejects, and the router turns that into an error record.
  router.handle(channels.app.saveLogs, async ({ sender }) => {
    const window = BrowserWindow.fromWebContents(sender)
    const options = { defaultPath: SUGGESTED_NAME }
    const { canceled, filePath } = await (window
      ? dialog.showSaveDialog(window, options)
      : dialog.showSaveDialog(options))
    if (canceled || !filePath) return false
    await logFile.saveTo(filePath)
    return true
  })
}
