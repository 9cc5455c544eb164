/*
 * Makes the plain icons as SVG text, keyed by their path without an extension. Shapes come from
 * the Phosphor set and most colours from the app's theme; glyph joins the two, and the functions
 * below it add a ground and choose the size. Drawings that are more than an icon are read from
 * files instead. All of this runs while the module loads, so a wrong icon name, a missing colour
 * or a missing file stops the import at once.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'

/**
 * An ES module can't import JSON without an import attribute; require reads and parses it
 * directly.
 */
const { icons: phosphor } = createRequire(import.meta.url)('@iconify-json/ph/icons.json')
/**
 * The path starts from this folder, so it doesn't matter where the build is started.
 */
const theme = readFileSync(join(import.meta.dirname, '../src/theme.css'), 'utf8')

/**
 * Reads a colour from the text of the theme, so that icons follow it. The pattern wants one space,
 * a value with # and a semicolon; a var() or rgb() value counts as missing. The colon must follow
 * the name, so "brand" doesn't find "brand-deep".
 */
function colour(name: string): string {
  const value = theme.match(`--color-${name}: (#\\w+);`)?.[1]
  // Otherwise the text "undefined" would end up as a colour in the SVG, and the mistake would show
  // just in the picture.
  if (!value) throw new Error(`The theme has no colour "${name}".`)
  return value
}

/**
 * Centres an icon in the 96 units. Phosphor draws on 256 x 256, so size 52 gives a shift of (96 -
 * 52) / 2 = 22 and a scale of 52 / 256, about 0.2; size 96 fills the square without a shift.
 */
function glyph(name: string, fill: string, size: number): string {
  // Names the icon in the error; reading the body of undefined would not.
  if (!phosphor[name]) throw new Error(`Phosphor has no icon "${name}".`)
  // The group sets color instead of fill, because the shapes of the set paint with currentColor.
  return `<g color="${fill}" transform="translate(${(96 - size) / 2} ${(96 - size) / 2}) scale(${size / 256})">${phosphor[name].body}</g>`
}

/**
 * The size sets the px of the picture and leaves the coordinates alone: a drawing always has 96 x
 * 96 units, whether it comes out at 64, 96 or 140 px.
 */
const svg = (content: string, size = 64) => `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 96 96">${content}</svg>`

/** An icon alone, for use beside words. */
const icon = (name: string, tone: string) => svg(glyph(name, colour(tone), 96))

/** An icon on a round ground, for dialogs and lists. The grounds also stand out from the tinted top of a dialog. */
const grounds = { brand: '#dfe8ff', success: '#d5f2e5', warning: '#ffebcf', danger: '#ffe0e0' }
/**
 * Takes the icon's name without a style and adds "-duotone", so "trash" becomes "trash-duotone";
 * icon wants the full name, such as "trash-fill". The tone chooses the ground here and the "-deep"
 * colour in the theme, so a new tone needs both.
 */
const badge = (name: string, tone: keyof typeof grounds) =>
  svg(`<circle cx="48" cy="48" r="48" fill="${grounds[tone]}"/>${glyph(`${name}-duotone`, colour(`${tone}-deep`), 52)}`)

/** What stands for a space or a company without a picture of its own. */
const cover = (name: string, kind: 'project' | 'organisation' | 'enterprise') =>
  svg(`<path fill="${colour(`${kind}-soft`)}" d="M0 0h96v96H0Z"/>${glyph(`${name}-duotone`, colour(kind), 56)}`)

/**
 * Fills the square to its corners, unlike badge, and is larger at 96 px. The ground comes from the
 * list above, while cover takes the "-soft" colour of the theme.
 */
const circleCover = (name: string, tone: keyof typeof grounds) =>
  svg(`<path fill="${grounds[tone]}" d="M0 0h96v96H0Z"/>${glyph(`${name}-duotone`, colour(`${tone}-deep`), 52)}`, 96)

/** A right that a credential gives, inside the brackets of the app's sign. */
const credential = (name: string) => svg(`<path fill="none" stroke="#c9d6fb" stroke-width="7" stroke-linecap="round"
  d="M8 60V24A16 16 0 0 1 24 8h36M88 36v36a16 16 0 0 1-16 16H36"/>${glyph(`${name}-duotone`, colour('brand-deep'), 56)}`, 140)

/** A drawing of art/ under a second path. */
const drawing = (path: string) => readFileSync(join(import.meta.dirname, `art/${path}.svg`), 'utf8')

/**
 * One string serves two paths, so a change here shows in both. Its colours are fixed and don't
 * follow the theme. The shoulders run to the lower edge, and the ground fills the corners.
 */
const somebody = svg('<path fill="#dde4f0" d="M0 0h96v96H0Z"/><path fill="#a9b7d3" d="M48 20a18 19 0 0 1 0 38 18 19 0 0 1 0-38ZM10 96c2-20 17-29 38-29s36 9 38 29Z"/>')

/**
 * The plain icons, by their path under /static. To add a picture, add a line here (icon names: phosphoricons.com, colours:
 * src/theme.css) or, when it is more than an icon, put an SVG under the same path into art/: drawn in px of a 390 px wide
 * screen, words as outlines, because a build machine may lack the font. The build makes the PNG.
 */
export const icons: Record<string, string> = {
  'authentication/cuowu-icon': badge('warning-circle', 'danger'),
  'basic/noInternet': badge('wifi-slash', 'warning'),
  'basic/noPage': badge('magnifying-glass', 'warning'),
  'basic/update-app-icon': badge('arrow-circle-up', 'brand'),
  'basic/unhappy-icon': badge('smiley-sad', 'warning'),

  'ecological-invitation/htndz': icon('pencil-circle-fill', 'brand'),
  'ecological-invitation/qywc': icon('seal-check-fill', 'success'),
  'ecological-invitation/qyyqx': icon('x-circle-fill', 'hint'),

  'chat/error': badge('warning-circle', 'warning'),
  'chat/group-del@2x': badge('trash', 'danger'),
  'chat/group-zhuan@2x': badge('arrows-left-right', 'brand'),
  'chat/laji': icon('trash-fill', 'danger'),
  'chat/trancsion_dia@2x': badge('paper-plane-tilt', 'brand'),

  'components/delete-icon': badge('trash', 'danger'),
  'components/dialog-remove': badge('folder-minus', 'brand'),

  'did/head-img': somebody,
  'did/sucsess-icon': badge('seal-check', 'success'),
  'discussion/success-dialog-icon': badge('check-circle', 'success'),

  'home/access@2x': credential('key'),
  'home/enterprise': icon('buildings-fill', 'enterprise'),
  'home/governan@2x': credential('scales'),
  'home/operation@2x': credential('gear-six'),
  'home/project': icon('kanban-fill', 'project'),
  'home/scan': icon('scan', 'brand'),
  'home/security': badge('shield-check', 'brand'),

  'image/chat_system': badge('bell-ringing', 'brand'),
  'image/search': icon('magnifying-glass', 'ink'),

  'leilan/anli-all-icon': badge('squares-four', 'brand'),
  'leilan/nav-projects': badge('kanban', 'brand'),
  'leilan/nav-entities': badge('buildings', 'success'),
  'leilan/nav-opportunities': badge('storefront', 'warning'),
  'leilan/nav-circles': badge('circles-three', 'brand'),
  'leilan/gone': badge('warning-circle', 'warning'),
  'leilan/circle-avatar': circleCover('circles-three', 'brand'),
  'leilan/no-data': drawing('basic/empty'),

  'login/checked-icon': icon('check-circle-fill', 'brand'),
  'login/close-icon': icon('x', 'ink'),
  'login/no-check-icon': icon('circle', 'hint'),
  'login/phone-logo': drawing('login/logo-icon'),

  'personal-center/bell@2x': badge('bell-ringing', 'brand'),
  'personal-center/success': badge('check-circle', 'success'),

  'sample/circle-artisans': circleCover('palette', 'danger'),
  'sample/circle-builders': circleCover('hard-hat', 'warning'),
  'sample/circle-investors': circleCover('chart-line-up', 'danger'),
  'sample/circle-makers': circleCover('robot', 'brand'),
  'sample/circle-square': circleCover('wind', 'success'),
  'sample/circle-testers': circleCover('gauge', 'brand'),

  'pay/cashier': drawing('contract-view/pcIcon'),
  'space-details/agree-blue': icon('thumbs-up-fill', 'enterprise'),
  'space-details/agree-white': icon('thumbs-up-fill', 'white'),
  'space-details/fail': badge('lock-key', 'danger'),
  'space-details/fails': badge('x-circle', 'danger'),
  'space-details/no-right': badge('lock-key', 'warning'),
  'space-details/qiye_mrlog0@2x': cover('buildings', 'enterprise'),
  'space-details/qy-edit': cover('buildings', 'enterprise'),
  'space-details/qy-top-rz-fail': icon('warning-circle-fill', 'danger'),
  'space-details/qy-top-rzing': icon('clock-fill', 'brand'),
  'space-details/qy-top-wrz': icon('warning-circle-fill', 'warning'),
  'space-details/reject-red': icon('thumbs-down-fill', 'danger'),
  'space-details/reject-red_white@2x': icon('thumbs-down-fill', 'white'),
  'space-details/vote-going@2x': badge('hourglass-medium', 'warning'),
  'space-details/wancheng-icon@2x': badge('check-circle', 'success'),

  'space/enterprise': cover('buildings', 'enterprise'),
  'space/organisation': cover('users-three', 'organisation'),
  'space/project': cover('kanban', 'project'),

  // News in blue, what waits for the user in amber.
  'system-message/biaodan': badge('clipboard-text', 'brand'),
  'system-message/db_pingfen': badge('star', 'warning'),
  'system-message/db_pingfen@2x': badge('chats-circle', 'brand'),
  'system-message/db_qianyue': badge('signature', 'warning'),
  'system-message/db_shenpi': badge('stamp', 'warning'),
  'system-message/db_toupiao': badge('chart-bar-horizontal', 'warning'),
  'system-message/haoyou': badge('user-circle-plus', 'brand'),
  'system-message/qianyue': badge('file-text', 'brand'),
  'system-message/quanzishenhe': badge('circles-three', 'warning'),
  'system-message/xitong': badge('bell-ringing', 'brand'),
  'system-message/yaoqing': badge('envelope-open', 'brand'),

  'tools/defaultHead': somebody,
  'tools/account': badge('bank', 'brand'),
  'tools/approval': badge('stamp', 'brand'),
  'tools/circle-create': badge('circles-three-plus', 'brand'),
  'tools/circle-manage': badge('circles-three', 'brand'),
  'tools/content': badge('layout', 'brand'),
  'tools/contracts': badge('files', 'brand'),
  'tools/discussion': badge('chalkboard-teacher', 'brand'),
  'tools/economy': badge('chart-line-up', 'brand'),
  'tools/finance': badge('wallet', 'brand'),
  'tools/invitation': badge('handshake', 'brand'),
  'tools/lower-organisation': badge('tree-structure', 'brand'),
  'tools/members': badge('users-three', 'brand'),
  'tools/opportunity': badge('storefront', 'brand'),
  'tools/payment': badge('hand-coins', 'brand'),
  'tools/positions': badge('identification-card', 'brand'),
  'tools/receipt': badge('receipt', 'brand'),
  'tools/refund': badge('arrow-u-up-left', 'brand'),
  'tools/rules': badge('scroll', 'brand'),
  'tools/task-group': badge('list-checks', 'brand'),
  'tools/work-group': badge('signature', 'brand'),
}
