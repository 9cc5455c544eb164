import { createApp, type Component } from 'vue'
import { app } from './app/app'
import { hasOpenedLink } from './app/launchLinks'
import PageStack from './page-stack.vue'
import { openAddress, startNavigation } from './platform/navigation'
import { pinia } from './store/pinia'
import './theme.css'

const loaders = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!./pages/**/parts/**'])
const pages = Object.fromEntries(Object.entries(loaders).map(([file, load]) => [file.slice(2, -4), load]))

startNavigation(pages)
createApp(PageStack).use(pinia).mount('#app')
app.onLaunch()
if (!hasOpenedLink()) void openAddress()
