// Takes files in a process of its own and tells how long each was on its way. It refuses them then, so that the
// client can send the same one again.
import { createServer } from 'node:http'

createServer((request, response) => {
  const start = performance.now()
  let bytes = 0
  request.on('data', (chunk) => (bytes += chunk.length))
  request.on('end', () => {
    response.writeHead(503).end()
    process.send({ bytes, duration: performance.now() - start })
  })
}).listen(0, '127.0.0.1', function () {
  process.send(this.address().port)
})
