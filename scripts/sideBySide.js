// Runs npm scripts at the same time. Each tells its end, and only a failed one shows its output.
import { exec } from 'node:child_process'

for (const script of process.argv.slice(2)) {
  exec(`npm run ${script} 2>&1`, { maxBuffer: Infinity }, (error, output) => {
    console.log(error ? output : `${script}: passed`)
    if (error) process.exitCode = 1
  })
}
