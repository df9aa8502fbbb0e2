/*
 * Tests the alternative sign-in methods: which icons a platform offers, and the hidden picker for
 * the server environment. The second test is one continuous story, in which the taps and the
 * stored choice carry over from step to step.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import { h } from 'vue'
import ColumnPicker from '@/components/pickers/ColumnPicker.vue'
import { feedback } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { amendSystemInfo } from '@/platform/system'
import { config } from '@/common/env'
import { mountPages, recordingPhone } from '@/testing'
import OtherMethods from './OtherMethods.vue'

const open = () => mountPages({ '/pagesE/login/login': { render: () => h(OtherMethods) } })

// WeChat is offered on Android even when not installed, on iOS only when installed, and elsewhere
// not at all. Apple is missing on Android alone.
it.each([
  ['android', false, ['微信']],
  ['ios', true, ['微信', 'Apple']],
  ['ios', false, ['Apple']],
  ['other', true, ['Apple']],
] as const)('on %s, WeChat installed %s, offers %j', async (osName, installed, offered) => {
  // Platform and phone are set before mounting, so the component meets them from its first render.
  amendSystemInfo({ osName })
  recordingPhone().hasWechat.mockResolvedValue(installed)
  expect((await open()).findAll('img').map((icon) => icon.attributes('alt'))).toEqual(offered)
})

it('opens the environment picker on the tenth tap, in a trial build only', async () => {
  const app = await open()
  const picker = app.getComponent(ColumnPicker)
  const tap = async (times: number) => {
    while (times--) await app.get('.van-divider').trigger('click')
    return picker.props('show')
  }
  const choose = async (index: number) => {
    // Cleared first, so that an empty text afterwards means that this choice raised no toast.
    feedback.toast = ''
    picker.vm.$emit('confirm', index)
    await flushPromises()
    return [feedback.toast, picker.props('show'), storage.get('envVersion')]
  }
  // Twelve taps are more than enough, yet outside a trial build the picker stays shut.
  expect(await tap(12)).toBe(false)

  config.version = true
  // `config` is shared by the whole module, so the flag is put back even if an expectation fails.
  onTestFinished(() => void (config.version = false))
  // Nine taps and then a tenth: the twelve from before have not been counted.
  expect([await tap(9), await tap(1)]).toEqual([false, true])
  // An unsupported choice leaves the picker open and stores nothing.
  expect(await choose(0)).toEqual(['暂不支持此选项！', true, ''])
  expect(await choose(1)).toEqual(['环境已切换，请重启应用！', false, 'trail'])
  // The count is not reset by opening, so a single further tap is enough.
  expect(await tap(1)).toBe(true)
  // Choosing the environment already in use closes the picker without asking for a restart.
  expect(await choose(1)).toEqual(['', false, 'trail'])
})
