import { test } from '@playwright/test'
import { buildGallery } from '../../scripts/build.js'

test('the gallery is built', () => {
  test.slow()
  buildGallery()
})
