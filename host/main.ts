import { app, crashReporter } from 'electron'
import startedByInstaller from 'electron-squirrel-startup'
import { Logger } from '~/bridge/logger.ts'
import { addBreadcrumb } from './crashes/crashReports.ts'
import { logFile } from './log/logFile.ts'
import { loadMessages } from './messages.ts'
import { startApp } from './startApp.ts'

// Only pages that open after this leave a dump when they crash. The crash reports pick it up.
crashReporter.start({ uploadToServer: false, ignoreSystemCrashHandler: true })
Logger.setHandler(logFile, { dev: !app.isPackaged, addBreadcrumb })
loadMessages()

// A second start hands its command line to the first.
if (startedByInstaller || !app.requestSingleInstanceLock()) app.quit()
else startApp()
