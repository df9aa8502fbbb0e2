/*
 * Mounts Home alone on #app, with Vant's styles and no plugins.
 */
import 'vant/lib/index.css'
import { createApp } from 'vue'
import Home from './Home.vue'

createApp(Home).mount('#app')
