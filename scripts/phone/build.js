/*
 * Checks the tenant's settings, builds the bundle, writes the project files and syncs, in that
 * order; a failure skips the rest and exits with 1.
 */
import { writeFileSync } from 'node:fs'
import { build } from 'vite'
import { sync } from './sync.js'
import { projectFiles, readTenant } from './tenant.js'

try {
  const tenant = readTenant()
  await build({ mode: 'phone', logLevel: 'warn' })
  for (const [path, text] of Object.entries(projectFiles(tenant))) writeFileSync(path, text)
  sync()
} catch (error) {
  console.error(error.message)
  process.exit(1)
}
