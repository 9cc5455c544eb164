export interface Size { width: number, height: number }

/** The chosen square of a picture: its centre in the picture's pixels, and how many times it is enlarged. */
export interface Crop { x: number, y: number, zoom: number }

export const MAX_ZOOM = 4

const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** At zoom 1 the square spans the picture's shorter side. */
export const sideOf = ({ width, height }: Size, zoom: number): number => Math.min(width, height) / zoom

/** Moves a square back inside its picture. */
export function keepInside(picture: Size, crop: Crop): Crop {
  const zoom = clamp(crop.zoom, 1, MAX_ZOOM)
  const half = sideOf(picture, zoom) / 2
  return { zoom, x: clamp(crop.x, half, picture.width - half), y: clamp(crop.y, half, picture.height - half) }
}
