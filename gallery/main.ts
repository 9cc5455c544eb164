import { createApp, type Component } from 'vue'
import '@/common/request'
import '@/platform/keyboard'
import { pinia } from '@/store/pinia'
import '@/styles/all.css'
import Gallery from './gallery.vue'

const demos = import.meta.glob<{ default: Component }>('../src/components/**/*.demo.vue')

createApp(Gallery, {
  demos: Object.fromEntries(Object.entries(demos).map(([file, load]) => [file.match(/([^/]+)\.demo\.vue$/)![1], load])),
}).use(pinia).mount('#app')
