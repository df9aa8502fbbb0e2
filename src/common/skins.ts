import { storage } from '@/platform/storage'
import { store } from '@/store'
import { TVN_ROOT_VERSION_URL } from './addresses'

const PICTURES = `${TVN_ROOT_VERSION_URL}images/skin/`

function theme(tabColor: string, progressInactiveColor: string, progressActiveColor: string, set: 'red' | 'common') {
  const background = (name: string) => `url("${PICTURES}${set}/${name}.png") no-repeat;`
  return {
    tabColor,
    progressInactiveColor,
    progressActiveColor,
    myMessage: `${PICTURES}${set}/message.png`,
    imgHomeIcon: `url('${PICTURES}tab-mark.png') no-repeat 0 0`,
    myDfk: background('to-pay'),
    myDfh: background('to-ship'),
    myDsh: background('to-receive'),
    myDpj: background('to-review'),
    myTk: background('refund'),
  }
}

export type SkinTheme = ReturnType<typeof theme>

/** For what is coloured from code. Style sheets use the tokens, which follow the skin by themselves. */
export const skinThemes = {
  skinForRed: theme('#E73828', '#F4ADAD', '#F66F41', 'red'),
  skinForGreen: theme('#57E0B5', '#BDF4AD', '#10D010', 'common'),
  skinForBlue: theme('#027DFF', '#ADF4F0', '#44DFAD', 'common'),
}

export const currentSkinId = () => store.skinId || storage.get('skinId')

export const themeOf = (skinId: string): SkinTheme =>
  Object.entries(skinThemes).find(([id]) => id === skinId)?.[1] ?? skinThemes.skinForRed
