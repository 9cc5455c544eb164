import { run } from './install.js'

// The tour's journey takes the pictures on its way.
run('node', ['scripts/journeys.js', 'tour'], { env: { ...process.env, SCALE: '2', TOUR_PICTURES: 'docs' } })
