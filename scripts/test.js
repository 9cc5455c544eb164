import { run } from './install.js'

for (const script of ['check', 'journeys']) {
  try {
    run('node', [`scripts/${script}.js`])
  }
  catch {
    process.exit(1)
  }
}
