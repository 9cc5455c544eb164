/*
 * Mounts a single component as a Vue app, with the theme's styles.
 */
import { createApp } from 'vue'
import '@/theme.css'
import Minimal from './minimal.vue'

createApp(Minimal).mount('#app')
