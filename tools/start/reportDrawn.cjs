// Loaded into Electron before the client: tells `npm start` when the first screen shows, as the stand-in does.
const { app } = require('electron')

const drawn = `new Promise((resolve) =>
  new PerformanceObserver((list) => list.getEntriesByName('first-contentful-paint').length > 0 && resolve())
    .observe({ type: 'paint', buffered: true }))`

app.once('browser-window-created', (_, { webContents }) =>
  webContents.once('did-finish-load', () =>
    webContents.executeJavaScript(drawn).then(() => process.send?.({ type: 'drawn' })),
  ),
)
