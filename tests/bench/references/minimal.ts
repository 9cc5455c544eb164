/*
 * Mounts a single component as a Vue app, with the first styles.
 */
import { createApp } from 'vue'
import '@/styles/first.css'
import Minimal from './minimal.vue'

createApp(Minimal).mount('#app')
