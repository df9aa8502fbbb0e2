// Installs what is missing, so that `npm start` and `npm test` work on a fresh clone. Plain Node: nothing is installed yet.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { findChromium } from './chromium.js'

const run = (command) => spawnSync(command, { shell: true, stdio: 'inherit' }).status === 0
const works = (command) => spawnSync(command, { shell: true, stdio: 'ignore' }).status === 0

function stop(advice) {
  console.error(advice)
  process.exit(1)
}

function installPackages() {
  const stamp = 'node_modules/.lock-hash'
  const hash = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === hash) return
  // Some packages warn of the Node that the README asks for, though only the phone's command needs a newer one.
  if (!run('npm ci --include=dev --loglevel=error')) stop('The packages could not be installed; npm says why above.')
  writeFileSync(stamp, hash)
}

function installChromium() {
  if (findChromium()) return
  const isRoot = process.getuid?.() === 0
  if (works('apt-get --version') && (isRoot || works('sudo -n true'))) {
    const apt = `${isRoot ? '' : 'sudo -n '}env DEBIAN_FRONTEND=noninteractive apt-get -qq`
    run(`${apt} update`)
    const install = (browser) => run(`${apt} install -y --no-install-recommends ${browser} fonts-noto-cjk`)
    if (!install('chromium-headless-shell')) install('chromium')
  }
  if (!findChromium()) stop('The browser tests need Chromium or Chrome: install one, or set CHROMIUM to its path.')
}

installPackages()
if (process.argv.includes('--browser')) installChromium()
