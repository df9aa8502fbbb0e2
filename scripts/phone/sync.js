import { execFileSync, execSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

const NODE = 22

/** The shell's command needs a newer Node than the project. It is kept out of `node_modules/.bin` and the lock file. */
function newerNode() {
  if (parseInt(process.versions.node) >= NODE) return process.execPath
  const system = `${process.platform.replace('win32', 'win')}-${process.arch}`
  const name = system === 'darwin-arm64' ? `node-bin-${system}` : `node-${system}`
  const folder = resolve(`node_modules/.cache/node${NODE}`)
  const node = resolve(folder, 'node_modules', name, 'bin', process.platform === 'win32' ? 'node.exe' : 'node')
  if (!existsSync(node)) {
    execSync(`npm install --prefix "${folder}" --no-save --no-package-lock ${name}@${NODE}`, { stdio: 'inherit' })
  }
  return node
}

/** The plugin signs in by the call for iPhones without WeChat, which ends as cancelled while WeChat still opens. */
function mendWechatSignIn(folder) {
  const sources = 'node_modules/@capgo/capacitor-wechat/ios/Sources/CapacitorWechatPlugin'
  const path = join(folder, sources, 'CapacitorWechat+Operations.swift')
  const source = readFileSync(path, 'utf8')
  const mended = source.replace('WXApi.sendAuthReq(req, viewController: presenter, delegate: self)', 'WXApi.send(req)')
  if (mended !== source) writeFileSync(path, mended)
}

/**
 * Brings the bundle and the list of plugins into the two projects under `folder`.
 * @param {string} folder
 * @param {Record<string, string>} env
 * @param {'inherit' | 'pipe'} stdio
 */
export function sync(folder = '.', env = {}, stdio = 'inherit') {
  // The iOS project compiles the plugins' sources where they lie in `node_modules`.
  mendWechatSignIn(folder)
  // CI keeps the command from sending usage data.
  const options = { cwd: folder, env: { ...process.env, CI: 'true', ...env }, stdio }
  // With links followed, a linked node_modules would put this machine's paths into the projects.
  const flags = ['--preserve-symlinks', '--preserve-symlinks-main']
  execFileSync(newerNode(), [...flags, 'node_modules/@capacitor/cli/bin/capacitor', 'sync'], options)
}
