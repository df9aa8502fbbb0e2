// Fails when a sync would change the projects. It syncs a copy, so a tenant's own last sync stays as it is.
import { execFileSync } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, join, resolve } from 'node:path'
import { sync } from './sync.js'
import { projectFiles, readTenant, SAMPLE_SETTINGS } from './tenant.js'

/**
 * Matched by base name, so these are left out of the copy at any depth.
 */
const OUTPUT = ['build', '.gradle', 'public', 'DerivedData']

const copy = mkdtempSync(join(tmpdir(), 'phone-sync-'))
const git = (...words) => execFileSync('git', words, { cwd: copy, encoding: 'utf8', stdio: 'pipe' })

try {
  for (const path of ['android', 'ios', 'scripts', 'capacitor.config.ts', 'package.json']) {
    cpSync(path, join(copy, path), { recursive: true, filter: (file) => !OUTPUT.includes(basename(file)) })
  }
  // Being a link, it leads what sync patches in a package to the real folder.
  symlinkSync(resolve('node_modules'), join(copy, 'node_modules'), 'junction')
  mkdirSync(join(copy, 'dist-phone'))
  writeFileSync(join(copy, 'dist-phone/index.html'), '')
  git('init')
  // Staging is enough for a baseline: git diff compares the working files with the index, so no
  // commit is needed.
  git('add', 'android', 'ios')

  for (const [path, text] of Object.entries(projectFiles(readTenant(SAMPLE_SETTINGS)))) {
    writeFileSync(join(copy, path), text)
  }
  sync(copy, SAMPLE_SETTINGS, 'pipe')

  // Files that the sync has newly created would otherwise be untracked, and git diff would not
  // show them.
  git('add', '--intent-to-add', 'android', 'ios')
  const changes = git('diff')
  if (changes) throw new Error(`${changes}\nA sync changes the projects: run "npm run phone" and commit the result.`)
  console.log('android/ and ios/ are in sync.')
} catch (error) {
  console.error(error.message, String(error.stdout ?? ''))
  // Setting exitCode lets the finally block still remove the copy, which process.exit would
  // prevent.
  process.exitCode = 1
} finally {
  rmSync(copy, { recursive: true, force: true })
}
