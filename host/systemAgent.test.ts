/*
 * Checks that the first entry of a proxy list alone decides the address, even when a proxy follows
 * `DIRECT`.
 */
import { expect, test } from 'vitest'
import { proxyAddress } from './systemAgent.ts'

test.each([
  ['DIRECT', ''],
  ['PROXY proxy.example:8080; DIRECT', 'http://proxy.example:8080'],
  ['HTTPS [::1]:443', 'https://[::1]:443'],
  ['SOCKS5 proxy.example:1080', 'socks5h://proxy.example:1080'],
  ['DIRECT; PROXY proxy.example:8080', ''],
])('%s leads through "%s"', (ways, address) => expect(proxyAddress(ways)).toBe(address))
