/** How journeys find things on a phone. Covered pages stay in the document, so a text counts only where it is visible. */
import type { Locator, Page } from '@playwright/test'
import type { Demo } from '../backend/demo/index'

export const button = (phone: Page, name: string | RegExp): Locator => phone.getByRole('button', { name, exact: true })

/** Of several buttons with one name, the last belongs to the dialog or the sheet on top. */
export const tapLast = (phone: Page, name: string | RegExp): Promise<void> => button(phone, name).last().click()

/** The first place that holds the text. */
export const shown = (phone: Page, text: string | RegExp): Locator => phone.getByText(text).filter({ visible: true }).first()

/** Every place whose whole text it is. */
export const shownExactly = (phone: Page, text: string): Locator => phone.getByText(text, { exact: true }).filter({ visible: true })

export const cardOf = (phone: Page, text: string): Locator => phone.getByRole('article').filter({ hasText: text })

/** The query by which a page knows a space of the demo world. */
export const placeOf = ({ space, node }: Pick<Demo['spaces']['storage'], 'space' | 'node'>) => ({ spaceId: space.id, opeId: node.id, spaceType: space.kind })
