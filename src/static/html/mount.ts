import '@/styles/tokens.css'
import { createApp } from 'vue'
import Agreement from './Agreement.vue'

// eslint-disable-next-line no-restricted-globals -- a document of its own, outside the app and its platform layer
const root = document.querySelector<HTMLElement>('#agreement')
if (root) createApp(Agreement, { ...root.dataset }).mount(root)
