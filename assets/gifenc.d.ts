/**
 * Types the part of gifenc that makes a GIF from RGBA pixels: quantize finds a palette,
 * applyPalette turns pixels into indices for writeFrame, and finish closes the file before bytes
 * returns it.
 */
declare module 'gifenc' {
  type Palette = number[][]
  type Format = 'rgb565' | 'rgb444' | 'rgba4444'
  interface FrameOptions { palette?: Palette, transparent?: boolean, transparentIndex?: number, delay?: number, dispose?: number, repeat?: number }

  const gifenc: {
    GIFEncoder(): {
      writeFrame(index: Uint8Array, width: number, height: number, options: FrameOptions): void
      finish(): void
      bytes(): Uint8Array
    }
    quantize(rgba: Uint8ClampedArray, colours: number, options?: { format?: Format, oneBitAlpha?: boolean }): Palette
    applyPalette(rgba: Uint8ClampedArray, palette: Palette, format?: Format): Uint8Array
  }
  export default gifenc
}
