import { FontFamily } from '@/theme/theme';
import { loadFonts } from './fonts';
import type { TextMeasurement } from './textWidth';

let canvas: CanvasRenderingContext2D | null = null;

/** Returns the width of a text on one line in the app's regular font. */
export async function getTextWidth(text: string, fontSize: number): Promise<TextMeasurement> {
  const font = `${fontSize}px "${FontFamily.inter.normal}"`;
  await loadFonts();
  // The text may need the font file of another alphabet.
  await document.fonts.load(font, text);
  canvas ??= document.createElement('canvas').getContext('2d');
  if (!canvas) throw new Error('This browser cannot measure texts.');
  canvas.font = font;
  return { width: canvas.measureText(text).width };
}

export const TextMeasurer = () => null;
