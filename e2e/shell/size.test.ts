import { launch, MOST_SCRIPT_KB } from '../../bench/measure'
import { expect, test } from '../harness'

test('the home content needs no more JavaScript than the bar allows', async ({ app }) => {
  const { scriptKB } = await launch(app, 'dist', { ads: true })
  expect(scriptKB, 'no script was counted').toBeGreaterThan(0)
  expect(scriptKB).toBeLessThanOrEqual(MOST_SCRIPT_KB)
})
