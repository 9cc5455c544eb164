/**
 * Draws the app's emoji as SVG text, each as a list of timed frames. Small functions return an SVG
 * element as a string, and larger drawings join such strings; what stands later in a string is
 * painted on top, so the order of joining is the order of layers. A face picks its eyes and mouth
 * by name and takes extras above them. Finished drawings go through move, change or flash to
 * frame, which wraps each in a document of its own with a delay in milliseconds. The drawings are
 * made while the module loads, so a part must stand above what uses it.
 */
export interface Frame { svg: string, delay?: number }

// Drawn on 96 x 96, in colours that stand out from white and from the blue of an own message.
const ink = '#4a2a14'
const skin = '#ffd34f'
/**
 * Skin and shade are the pair that a face uses unless it is given another.
 */
const shade = '#f6b431'
const edge = '#e0931a'
const red = '#ff4757'
const coral = '#ff6a4d'
const amber = '#ffb320'
const pink = '#ff5c9a'
const blue = '#4fb3ff'

/**
 * The strings go into the markup unescaped, so path data and colours must not hold quotes or angle
 * brackets.
 */
const area = (d: string, colour: string) => `<path d="${d}" fill="${colour}"/>`
const line = (d: string, width = 5.5, colour = ink) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
/**
 * Here x and y are the middle of the shape; in box they are its upper left corner.
 */
const oval = (x: number, y: number, rx: number, ry: number, colour: string) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${colour}"/>`
const box = (x: number, y: number, width: number, height: number, rx: number, colour: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${rx}" fill="${colour}"/>`

/** Places a shape that is drawn around 0, 0. */
const at = (x: number, y: number, shape: string, scale = 1, turn = 0) => `<g transform="translate(${x} ${y}) scale(${scale}) rotate(${turn})">${shape}</g>`
/** Places a whole drawing anew by its middle. */
const moved = (drawing: string, x: number, y: number, scale: number, turn = 0) => at(x, y, `<g transform="translate(-48 -48)">${drawing}</g>`, scale, turn)
/** The left half also on the right. */
const both = (left: string) => `${left}<g transform="matrix(-1 0 0 1 96 0)">${left}</g>`

/**
 * Spans -18 to 18 across and -16 to 16 down, so that it is placed by its middle: at scale 2.3 it
 * is about 83 of the 96 units wide.
 */
const heart = (colour = red) => area('M0 16C-13 7-18 1-18-6c0-6 4-10 9-10 4 0 7 2 9 5 2-3 5-5 9-5 5 0 9 4 9 10 0 7-5 13-18 22Z', colour)
/**
 * The stroke in the colour of the fill rounds the points and adds 2 units all round.
 */
const star = (colour = amber) =>
  `<path d="M0-15l4.5 9.5 10.5 1.5-7.5 7.5L9.5 14 0 9l-9.5 5 2-10.5L-15-4l10.5-1.5Z" fill="${colour}" stroke="${colour}" stroke-width="4" stroke-linejoin="round"/>`
const drop = area('M0-9c5 7 7 10 7 13a7 7 0 0 1-14 0c0-3 2-6 7-13Z', blue)

/** Fingers are thick lines, the palm is an area; the edge parts the hand from a face behind it. */
const hand = (fingers: string, palm: string) => line(fingers, 15, edge)
  + `<path d="${palm}" fill="${edge}" stroke="${edge}" stroke-width="5" stroke-linejoin="round"/>` + line(fingers, 10, skin) + area(palm, skin)
/**
 * Four fingers and, as the last stroke, the thumb. Since hand paints all of the edge before any
 * skin, (15 - 10) / 2 = 2.5 units of edge stay visible round the outline, but none where a finger
 * meets the palm.
 */
const palm = hand('M-16 4L-21-20M-4 0L-5-33M9 0L11-32M21 5L27-19M-14 26L-33 8', 'M-21 2H26V18c0 14-9 22-23 22S-21 32-21 18Z')
/**
 * The red cuff comes first, so that the edge of the hand lies over its right side.
 */
const thumb = box(-41, -10, 15, 46, 4, red) + hand('M-6 2C0-8 3-16 3-28M4-5H26M4 8H28M4 20H26M4 31H20', 'M-24-4L-4-8 4 36H-14c-6 0-10-2-10-6Z')
const finger = hand('M-8 6L-14-26M4 4V-4M15 8V2', 'M-14 4C0-6 20-2 21 8c1 12-6 20-17 20S-13 20-14 4Z')
/**
 * The thumb is added after the hand is complete, so its edge of (14 - 9) / 2 = 2.5 units shows
 * across the palm, too.
 */
const fist = hand('M-17-8V6M-6-11V6M6-11V6M17-8V6', 'M-22 4H22V10c0 10-6 15-14 15H-8C-16 25-22 20-22 10Z')
  + line('M-14 12H6', 14, edge) + line('M-14 12H6', 9, skin)

/**
 * The left eye. Mirroring puts the right one at 96 - 32 = 64; wink and flirt use this one alone
 * and draw a closed right eye.
 */
const dot = oval(32, 41, 5.5, 7.5, ink)
/**
 * x and y shift the pupil inside the white. A shift of up to 11 - 5.5 = 5.5 units keeps it within;
 * upward, with 3 and -4.5, comes to about 5.4.
 */
const eyeball = (x: number, y: number) => oval(32, 39, 11, 11, '#fff') + oval(32 + x, 39 + y, 5.5, 5.5, ink)
/**
 * Each entry draws the eyes for a face around 48, 48. Eyes that look to a side are copied 32 to
 * the right instead of mirrored: for aside the pupils stand at 37 and 69, while a mirrored one
 * would be at 59 and squint. The lights of pleading and the spirals of dizzy are repeated
 * unmirrored in the same way. The keys are the names that face accepts.
 */
const eyes = {
  none: '',
  open: both(dot),
  joy: both(line('M23 45q9-13 18 0')),
  calm: both(line('M23 39q9 10 18 0')),
  squeezed: both(line('M24 33l14 8-14 8')),
  wide: both(eyeball(0, 0)),
  aside: eyeball(5, 1) + at(32, 0, eyeball(5, 1)),
  upward: eyeball(3, -4.5) + at(32, 0, eyeball(3, -4.5)),
  pleading: both(oval(32, 42, 12, 12, ink)) + [28, 60].map(x => oval(x, 37.5, 4.2, 4.2, '#fff') + oval(x + 8, 47, 2.4, 2.4, '#fff')).join(''),
  wink: dot + line('M55 44q9-11 18 0'),
  flirt: dot + line('M55 39q9 9 18 0M72 42l5 4M64 44v6', 5),
  angry: both(oval(32, 44, 5.5, 5.5, ink) + line('M22 30l17 8', 6)),
  sly: both(oval(32, 43, 5.5, 5.5, ink) + line('M22 31l16 5')),
  tired: both(area('M22 40a10 10 0 0 0 20 0Z', '#fff') + area('M26.5 40a5.5 6 0 0 0 11 0Z', ink) + line('M21 40h22', 5)),
  hearts: both(at(32, 40, heart(), 0.82)),
  stars: both(at(32, 40, star('#ff6a2b'), 0.86)),
  money: both(oval(32, 40, 12.5, 12.5, '#fff') + line('M26.5 33l5.5 7 5.5-7M32 40v8M26.5 40h11M26.5 44.5h11', 3.2, '#00895a')),
  dizzy: [32, 64].map(x => at(x, 40, line('M0 0c3-3 6 2 3 5-5 4-11-1-10-7 2-8 13-9 17-1 3 8-3 14-8 15', 4))).join(''),
}

const throat = '#7d2a1c'
const tongue = '#ff7f78'
/**
 * Mouths are drawn whole, since some are lopsided. In the open ones the throat comes first, then
 * tongue and teeth; nothing clips these, so their paths must stay inside the throat. In teeth, the
 * white box is inset by 4 on each side of the dark one, which leaves the outline.
 */
const mouths = {
  none: '',
  smile: line('M31 60q17 15 34 0'),
  small: line('M41 65q7 5 14 0'),
  flat: line('M38 65h19'),
  smirk: line('M33 64q17 9 31-8'),
  sad: line('M36 69q12-11 24 0'),
  wavy: line('M29 66q6.5-8 13 0t13 0 12 0'),
  kiss: line('M46 58q8 1 2 6 7 2-1 7', 5),
  grin: area('M27 57h42c0 15-9 23-21 23s-21-8-21-23Z', throat) + area('M36 73c3-7 21-7 24 0-3 4-7 6-12 6s-9-2-12-6Z', tongue) + area('M31 57h34v6H31Z', '#fff'),
  laugh: area('M24 54h48c0 18-10 28-24 28S24 72 24 54Z', throat) + area('M34 75c4-8 24-8 28 0-4 5-8 7-14 7s-10-2-14-7Z', tongue) + area('M29 54h38v7H29Z', '#fff'),
  gasp: oval(48, 67, 7.5, 9, throat),
  scream: oval(48, 69, 10, 13.5, throat) + area('M40 76c3-5 13-5 16 0-2 4-5 6.5-8 6.5s-6-2.5-8-6.5Z', tongue),
  wail: area('M30 78c0-14 7-21 18-21s18 7 18 21Z', throat) + area('M36 78c2-7 22-7 24 0Z', tongue),
  teeth: box(26, 55, 44, 22, 11, ink) + box(30, 59, 36, 14, 7, '#fff') + line('M41 58v16M55 58v16M29 66h38', 2.5),
  yummy: line('M30 59q18 15 36 0') + area('M49 66c4-1 9-3 13-6 4 6 2 14-4 14-5 0-8-4-9-8Z', red),
}

/** A round face; what is added lies on top. */
const face = (eye: keyof typeof eyes, mouth: keyof typeof mouths, added = '', [light, dark]: [string, string] = [skin, shade]) =>
  oval(48, 48, 41, 41, light) + area('M7 48a41 41 0 0 0 82 0c-3 20-20 34-41 34S10 68 7 48Z', dark) + eyes[eye] + mouths[mouth] + added
/**
 * Light and dark colour of a face, in this order. Without the type it would be a string[], which
 * face doesn't accept.
 */
const furious: [string, string] = [coral, '#e8492f']
const sick: [string, string] = ['#b6cf5c', '#98b443']

const blush = both(oval(20, 57, 7, 4.5, '#ff9a62'))
const worry = both(line('M22 27q6-7 14-7', 4.5))
/**
 * Higher than worry, to stay clear of wide eyes, whose white begins at 39 - 11 = 28.
 */
const fright = both(line('M24 20q6-5 13-3', 4.5))
/**
 * Its middle is about 39 units from that of the face, whose radius is 41, so the drop sits across
 * the rim.
 */
const sweat = at(82, 28, drop, 1.2)
/**
 * The turn of 35 degrees points the tip up and inwards, to the eye; the mirrored drop does the
 * same on the right.
 */
const tears = both(at(14, 50, drop, 1.25, 35))
/**
 * The length is that of the straight sides, which start at 47 under the eye: 32 ends them at 79,
 * 27 at 74. Switching between the two makes the tears run.
 */
const streams = (length: number) => both(area(`M25 47h13v${length}c0 5-13 5-13 0Z`, blue))
const headband = area('M10 32q38-20 76 0l-2-10Q48 4 12 22Z', red)
/**
 * Covers the place of the eyes, so the face below is drawn with none.
 */
const sunglasses = area('M14 32h68v8c0 12-6 17-15 17-8 0-13-5-15-14h-8c-2 9-7 14-15 14-9 0-15-5-15-17Z', '#26262e') + line('M24 38l7 8M59 38l7 8', 3.5, '#6f7390')
/**
 * The pale band follows the slant of the glass: 1 unit inwards on 7 down, as 4 on 28.
 */
const juice = line('M52 68l18-10 8-2', 4, red) + area('M56 66h30l-4 28H60Z', '#ff9e2b') + area('M56 66h30l-1 7H57Z', '#fff2d8')
/**
 * Stands at both sides, for which the face is shrunk to 0.86 and then reaches only from about 13
 * to 83.
 */
const cutlery = line('M11 70v20M4 52v12q0 6 7 6t7-6V52M11 52v16M84 90V52q9 6 7 24h-7', 5, '#98a2c0')
/**
 * The fists come last within the mirrored half, so they lie over the bar.
 */
const barbell = line('M12 19h72', 6, '#6f7390') + both(box(2, 4, 10, 30, 4, '#3b4160') + box(13, 9, 8, 20, 3, '#596083') + at(32, 18, fist, 0.45))
/**
 * Lies over a whole face and hides it from 58 down, so that just the eyes look over. The fingers
 * are drawn in edge and then narrower in skin, and come last to grip the top. The casts are needed
 * because the pairs mix numbers and strings.
 */
const fence = box(2, 58, 92, 38, 5, '#b97a45') + area('M2 63a5 5 0 0 1 5-5h82a5 5 0 0 1 5 5v4H2Z', '#d9a06a')
  + both([[13, edge], [8.5, skin]].map(([width, colour]) => line('M16 56v9M26 55v10M36 56v9', width as number, colour as string)).join(''))
const partyHat = at(58, 22, area('M-20 6L6-26 22 12C10 18-12 16-20 6Z', pink) + line('M-9-4L16 2M0-14l10 3', 4, skin), 0.9, 14)
/**
 * Goes before the figure in a drawing, so that the pieces stay behind it.
 */
const confetti = area('M14 18l6 3-4 5ZM80 14l5 5-7 2ZM10 48l6-2-1 7Z', pink) + area('M28 8l6-2v7ZM86 42l-6 3 5 4ZM66 6l5 1-3 5Z', blue)
  + area('M48 4l4 4-5 2ZM90 28l-5-3v7Z', '#00b67a')
/**
 * The middle moves down and right as the bubble grows, which keeps its upper left near the nose:
 * the left side is at 48.65 for size 9 and at 48.05 for 13.
 */
const snot = (size: number) => oval(50 + size * 0.85, 55 + size * 0.7, size, size, '#9fd6ff')
/**
 * The top stays 28 wide while each lower corner moves out by the spread: 3 gives a foot from 31 to
 * 65, 6 one from 28 to 68. The minus signs are part of the text, so a spread below -7 would write
 * two in a row and break the path.
 */
const vomit = (spread: number) => area(`M34 62h28l${spread} 27c-7 6-${28 + spread * 2 - 14} 6-${28 + spread * 2} 0Z`, '#6dbb2f')

const shadow = (width: number) => oval(48, 91, width, 3.5, '#b9c6e2')
const legs = (d: string) => line(d, 7, coral)
/**
 * Belongs under a face of scale 0.74 at 48, 42, which covers the inner ends.
 */
const arms = line('M24 42L11 28M72 42l13-14', 7, edge)
/**
 * Two strides in turn make the run. The turn of 10 degrees leans the face to the right, away from
 * the speed lines.
 */
const running = (stride: string) => line('M4 30h12M2 46h10M6 62h12', 5, '#b9c6e2') + legs(stride) + moved(face('open', 'grin'), 54, 40, 0.72, 10)
/**
 * The figure rises while its shadow stays on the ground and narrows, from 26 at height 0 to 16 at
 * height 10.
 */
const jumping = (height: number) => shadow(26 - height)
  + at(0, -height, legs('M40 72l-10 8 6 7M56 72l10 8-6 7') + arms + moved(face('joy', 'grin'), 48, 42, 0.74))

const clapping = at(58, 56, palm, 0.86, 22) + at(42, 58, palm, 0.88, -14) + line('M15 27l-6-6M28 17l-3-8M80 20l6-7', 5, amber)
/**
 * The pupils shift the same way in both eyes. With a shift of 6 they reach 6 + 9 = 15 from the
 * middle, still inside the white's 16.5.
 */
const gaze = (x: number) => [25, 71].map(eye => oval(eye, 48, 21.5, 29.5, '#3b4160') + oval(eye, 48, 16.5, 24.5, '#fff') + oval(eye + x, 52, 9, 13, '#26262e')).join('')
/**
 * The foot is at 0, 0, so scaling leaves it at 92 and moves just the tips: the highest is at 5 for
 * scale 1 and at about 10 for 0.94. The colours go from the outer to the inner flame, and there
 * must be three.
 */
const flame = (scale: number, colours = ['#ff5a36', '#ffae2b', '#ffe98a']) => at(48, 92, [
  'M0 0c-20 0-33-13-33-31 0-16 11-24 15-36 2 5 4 8 8 11 1-13 6-22 16-31 0 16 27 27 27 56C33-13 20 0 0 0Z',
  'M0 0c-14 0-21-9-21-20 0-10 7-15 11-23 3 3 4 6 6 8 3-4 5-8 6-13 9 9 19 16 19 28C21-9 14 0 0 0Z',
  'M0 0c-8 0-12-5-12-12 0-8 8-12 12-20 4 8 12 12 12 20C12-5 8 0 0 0Z',
].map((d, i) => area(d, colours[i]!)).join(''), scale)
/**
 * The scale goes to the flames alone, so they flicker round a still heart. The inner two share a
 * colour and look like one.
 */
const burningHeart = (scale: number) => flame(scale, ['#ff9a2e', skin, skin]) + at(48, 62, heart(), 1.5)
const note = line('M34 74V24l40-9v48', 8, pink) + oval(24, 74, 13, 10, pink) + oval(64, 64, 13, 10, pink)
const exclamation = area('M36 10h24l-5 50H41Z', red) + oval(48, 78, 9, 9, red)
const question = line('M30 32c0-26 38-24 38-2 0 16-20 14-20 30', 13, '#ff9e00') + oval(48, 82, 8.5, 8.5, '#ff9e00')
const leaf = area('M14 80C2 34 34 10 86 12c2 50-22 82-60 64Z', '#2fb56a') + line('M12 86C26 62 42 46 62 34', 5, '#d9f5e4')
const megaphone = at(46, 50, area('M-34-14H-6V16h-28c-5 0-8-6-8-15s3-15 8-15Z', amber) + area('M-6-14L34-34V36L-6 16Z', coral)
  + oval(34, 1, 9, 35, '#ffb09e') + area('M-28 16h14l5 22h-13Z', edge), 1, -12)
/**
 * The line in the same amber rounds the corners of the triangle and widens it by 5 units; the roof
 * of house is made likewise.
 */
const warning = area('M48 14l38 66H10Z', amber) + line('M48 14l38 66H10Z', 10, amber) + line('M48 36v20', 9) + oval(48, 71, 5.5, 5.5, ink)
const envelope = box(6, 18, 84, 60, 9, '#cfdcff') + line('M12 26l30 24q6 5 12 0l30-24', 6, '#587ff0') + at(48, 58, heart(), 0.75)
/**
 * The chimney comes before the roof, which covers its foot.
 */
const house = box(16, 38, 64, 51, 5, '#ffe3b0') + area('M66 12h10v22H66Z', '#b5483a') + area('M48 12L10 45h76Z', coral) + line('M48 12L10 45h76Z', 7, coral)
  + area('M40 89V64a8 8 0 0 1 16 0v25Z', '#9a5a2e') + area('M22 54h12v13H22ZM62 54h12v13H62Z', blue)
const gift = box(12, 42, 72, 47, 6, '#ff5c7a') + box(7, 28, 82, 19, 5, '#ff7d95') + area('M41 28h14v61H41Z', skin)
  + line('M48 27C36 28 24 22 28 13s18 0 20 14c2-14 16-23 20-14s-8 15-20 14Z', 6, amber)
/**
 * Stands to the right of a face moved to 37 and shrunk to 0.82, which ends at about 71;
 * leftAndRight has the same room below.
 */
const upAndDown = line('M84 30v36M77 36l7-8 7 8M77 60l7 8 7-8', 5, '#ff8a1f')
const leftAndRight = line('M30 84h36M36 77l-8 7 8 7M60 77l8 7-8 7', 5, '#ff8a1f')

/**
 * The move wraps the whole content, and an empty one leaves it at rest. At 48 px for 96 units a
 * unit is half a px, and what leaves the 96 units is cut off.
 */
const frame = (content: string, delay: number, move = ''): Frame => ({
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 96 96"><g transform="${move}">${content}</g></svg>`,
  delay,
})
/**
 * Transforms for the steps before the rest, in units of the drawing. Turns name 48 48 as their
 * centre; scale works from 0, 0, so beat shifts back: 48 * 1.07 - 3.4 is about 48. An empty step
 * passes through rest.
 */
const moves = {
  nod: ['translate(0 4)', '', 'translate(0 4)'],
  shake: ['translate(-4 0)', 'translate(4 0)', 'translate(-4 0)', 'translate(4 0)'],
  tremble: ['translate(-2 0)', 'translate(2 0)', 'translate(-2 0)', 'translate(2 0)'],
  sway: ['rotate(-7 48 48)', '', 'rotate(7 48 48)'],
  hop: ['translate(0 -3)', 'translate(0 -6)', 'translate(0 -3)'],
  beat: ['translate(-3.4 -3.4) scale(1.07)', '', 'translate(-3.4 -3.4) scale(1.07)'],
  roll: ['rotate(60 48 48)', 'rotate(120 48 48)', 'rotate(180 48 48)', 'rotate(240 48 48)', 'rotate(300 48 48)'],
}
/** All end at rest, with the drawing that tells the emoji. */
const move = (how: keyof typeof moves, content: string) => [...moves[how].map(step => frame(content, 110, step)), frame(content, 900)]
/**
 * The first drawing returns at the end, so the animation stops on it: jumping with 0, 6, 10, 6
 * gives the heights 0, 6, 10, 6, 0.
 */
const change = (delay: number, content: string, ...others: string[]) => [content, ...others, content].map(drawing => frame(drawing, delay))
/**
 * Takes 900 + 220 + 300 = 1420 ms and, like change, ends on the drawing that it began with.
 */
const flash = (content: string, other: string) => [frame(content, 900), frame(other, 220), frame(content, 300)]

/** The emoji in the order of the app's list, which gives each picture its number. */
export const emoji: [name: string, frames: Frame[]][] = [
  ['憨笑', flash(face('open', 'grin', blush), face('joy', 'grin', blush))],
  ['媚眼', flash(face('flirt', 'smirk', blush), face('open', 'smirk', blush))],
  ['开心', move('sway', face('joy', 'grin'))],
  ['坏笑', move('nod', face('sly', 'smirk'))],
  ['可怜', move('tremble', face('pleading', 'sad', worry))],
  ['爱心', move('beat', face('joy', 'smile', blush + at(48, 76, heart())))],
  ['笑哭', move('sway', face('joy', 'laugh', tears))],
  ['拍手', move('beat', clapping)],
  ['惊喜', move('hop', face('stars', 'laugh'))],
  ['打气', move('hop', face('angry', 'grin', headband + at(76, 72, fist, 0.8)))],
  ['大哭', change(180, face('calm', 'wail', streams(32)), face('calm', 'wail', streams(27)))],
  ['流泪', change(420, face('open', 'sad', worry + at(27, 58, drop)), face('open', 'sad', worry + at(26, 68, drop)))],
  ['饥饿', move('nod', moved(face('open', 'yummy', at(29, 75, drop, 0.9)), 48, 44, 0.86) + cutlery)],
  ['难受', move('tremble', face('squeezed', 'wavy', sweat))],
  ['健身', move('hop', moved(face('squeezed', 'teeth'), 48, 56, 0.84) + barbell)],
  ['示爱', change(380, face('wink', 'kiss', at(70, 68, heart(), 0.6)), face('wink', 'kiss', at(78, 62, heart(), 0.8)))],
  ['色色', move('beat', face('hearts', 'grin'))],
  ['眨眼', flash(face('wink', 'smile'), face('open', 'smile'))],
  ['暴怒', move('tremble', face('angry', 'teeth', '', furious))],
  ['惊恐', move('tremble', face('wide', 'scream', fright + both(at(18, 69, palm, 0.44, -14))))],
  ['思考', move('nod', face('upward', 'flat', line('M56 23q8-6 16-2', 4.5) + at(36, 78, finger, 0.75)))],
  ['头晕', move('sway', face('dizzy', 'wavy'))],
  ['大吐', change(220, face('squeezed', 'none', vomit(3), sick), face('squeezed', 'none', vomit(6), sick))],
  ['酷笑', move('nod', face('none', 'smirk', sunglasses))],
  ['翻滚', move('roll', moved(face('joy', 'laugh'), 48, 48, 1, -24))],
  ['享受', move('sway', face('calm', 'small', blush + juice))],
  ['鼻涕', change(500, face('tired', 'small', snot(9)), face('tired', 'small', snot(13)))],
  ['快乐', move('hop', face('squeezed', 'laugh'))],
  ['雀跃', move('hop', confetti + legs('M38 72l-6 15h-7M58 72l6 15h7') + arms + moved(face('joy', 'laugh'), 48, 42, 0.74))],
  ['微笑', flash(face('open', 'smile'), face('joy', 'smile'))],
  ['贪婪', move('beat', face('money', 'yummy'))],
  ['红心', move('beat', at(48, 48, heart(), 2.3))],
  ['粉心', move('beat', at(42, 54, heart('#ff8fb8'), 1.8) + at(74, 24, heart('#ffb3cf'), 0.95))],
  ['星星', move('sway', at(48, 49, star(), 2.6))],
  ['大火', change(170, flame(1), flame(0.94))],
  ['眼睛', change(600, gaze(-6), gaze(6))],
  ['音符', move('sway', note)],
  ['叹号', move('hop', exclamation)],
  ['问号', move('sway', question)],
  ['绿叶', move('sway', leaf)],
  ['燃烧', change(170, burningHeart(1), burningHeart(0.94))],
  ['喇叭', move('sway', megaphone)],
  ['警告', move('beat', warning)],
  ['信封', move('hop', envelope)],
  ['房子', move('hop', house)],
  ['礼物', move('hop', gift)],
  ['点赞', move('nod', at(52, 46, thumb, 1.15))],
  ['举手', move('sway', at(46, 48, palm, 1.05))],
  ['拍手', move('beat', clapping)],
  ['点头', move('nod', moved(face('calm', 'smile'), 37, 48, 0.82) + upAndDown)],
  ['摇头', move('shake', moved(face('calm', 'flat'), 48, 37, 0.82) + leftAndRight)],
  ['偷瞄', move('nod', face('aside', 'none') + fence)],
  ['庆祝', move('sway', confetti + moved(face('joy', 'laugh'), 46, 56, 0.84) + partyHat)],
  ['疾跑', change(130, running('M44 72l-18 8-4 10M60 72l14 6-4 12'), running('M46 72l-6 16h-8M58 72l8 14h8'))],
  ['打滚', move('sway', shadow(36) + moved(face('squeezed', 'laugh', tears), 48, 48, 1, 78))],
  ['惊吓', move('hop', face('wide', 'gasp', fright + sweat))],
  ['起跳', change(130, jumping(0), jumping(6), jumping(10), jumping(6))],
]
