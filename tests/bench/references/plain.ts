import { createApp, h } from 'vue'
import PlainList from '@/components/kit/kz-refresh-list/kz-refresh-list.demo.vue'
import '@/platform/keyboard'
import '@/styles/all.css'
import DemoPage from '../../../gallery/demo-page.vue'
import OneRowForm from './one-row-form.vue'

/** The kit's list and form with nothing else around them. The address chooses: `#list` or `#form`. */
const reference = location.hash === '#list' ? PlainList : OneRowForm
createApp(() => h(DemoPage, () => h(reference))).mount('#app')
