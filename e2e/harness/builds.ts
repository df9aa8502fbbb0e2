import { execSync } from 'node:child_process'
import { SAMPLE_SETTINGS } from '../../scripts/phone/tenant.js'

/** Builds what a tenant would get, with the sample settings or others. */
export function buildForTenant(mode: 'phone' | 'web', outDir: string, settings = {}) {
  const env = { ...process.env, ...SAMPLE_SETTINGS, ...settings }
  execSync(`npx vite build --mode ${mode} --outDir "${outDir}"`, { env, stdio: 'pipe' })
}
