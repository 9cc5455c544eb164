import { domToBlob } from 'modern-screenshot'
import { mostPixels } from './photos'
import { readCode } from './readCode'

/** Icons are letters, each with an empty text that is read aloud in its place. The drawing would show that text's slash, and has no fonts. */
function mendIcons(svg: SVGSVGElement) {
  const fonts = [...document.styleSheets].flatMap(sheet => [...sheet.cssRules]).filter(rule => rule instanceof CSSFontFaceRule)
  const style = svg.querySelector('style')!
  style.textContent = style.textContent.replaceAll(' / \';', '\';') + fonts.map(font => font.cssText).join('')
}

/** Chromium tells the drawing another `display` for a text of limited lines, which then ends without its dots. */
function mendClamp({ style }: Node & Partial<ElementCSSInlineStyle>) {
  if (style && Number(style.webkitLineClamp)) style.display = '-webkit-box'
}

/**
 * A part of a page as a picture, which counts only when the QR code in it can be read.
 * What the picture shows is centred by flex or grid: Chromium tells the drawing that a margin of `auto` is 0.
 */
export async function drawWithCode(element: HTMLElement, text: string): Promise<Blob> {
  const { offsetWidth: width, offsetHeight: height } = element
  // A long card, as that of a space with a hundred work units, is drawn smaller, since some browsers draw no picture higher than 16,384 pixels.
  const scale = Math.min(3, 16_000 / height, Math.sqrt(mostPixels / width / height))
  const picture = await domToBlob(element, { scale, font: false, onCloneEachNode: mendClamp, onCreateForeignObjectSvg: mendIcons })
  if (await readCode(picture) !== text) throw new Error('The code in the picture can\'t be read.')
  return picture
}
