/*
 * Shares one log handler, which starts preparing `main.log` on import.
 */
import path from 'node:path'
import { app } from 'electron'
import { LogFileHandler } from './LogFileHandler.ts'

export const logFile = new LogFileHandler(path.join(app.getPath('logs'), 'main.log'))
