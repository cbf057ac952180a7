import type { Page } from '@playwright/test';

export interface FaintText {
  text: string;
  /** The contrast between the text and what is behind it, from 1 to 21. */
  ratio: number;
  color: string;
  background: string;
}

/** The least contrast at which people with weak eyes can read normal text, by the WCAG. */
const LEAST_CONTRAST = 4.5;

/**
 * Returns the visible texts that are hard to read. Texts of disabled controls are left out, and so are texts
 * on an image or a gradient, whose colours cannot be read from the page.
 */
export const findFaintTexts = (page: Page): Promise<FaintText[]> =>
  page.evaluate((leastContrast) => {
    type Color = [red: number, green: number, blue: number, alpha: number];
    const parse = (css: string): Color => {
      const [red = 0, green = 0, blue = 0, alpha = 1] = (css.match(/[\d.]+/g) ?? []).map(Number);
      return [red, green, blue, alpha];
    };
    const over = (top: Color, bottom: Color): Color => {
      const mix = (i: 0 | 1 | 2) => top[i] * top[3] + bottom[i] * (1 - top[3]);
      return [mix(0), mix(1), mix(2), 1];
    };
    const luminance = ([red, green, blue]: Color) => {
      const [r = 0, g = 0, b = 0] = [red, green, blue]
        .map((value) => value / 255)
        .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4));
      return 0.2126 * r + 0.7152 * g + 0.0722 * b;
    };
    const contrast = (a: Color, b: Color) => {
      const [dark = 0, light = 0] = [luminance(a), luminance(b)].sort((x, y) => x - y);
      return (light + 0.05) / (dark + 0.05);
    };
    const opacityOf = (element: Element | null): number =>
      element ? Number(getComputedStyle(element).opacity) * opacityOf(element.parentElement) : 1;

    const isImage = (layer: Element) =>
      layer.matches('img, video, canvas') || getComputedStyle(layer).backgroundImage !== 'none';
    const paintOf = (layer: Element) => parse(getComputedStyle(layer).backgroundColor);

    /** Returns the colour behind a point of the element, or undefined if it is an image or the text is covered. */
    function backgroundAt(element: Element, x: number, y: number): Color | undefined {
      const layers = document.elementsFromPoint(x, y);
      const top = layers.findIndex((layer) => layer.contains(element));
      const isCovered = layers
        .slice(0, Math.max(top, 0))
        .some((layer) => !element.contains(layer) && (isImage(layer) || paintOf(layer)[3] > 0));
      if (top < 0 || isCovered) return undefined;
      const behind = layers.slice(top);
      const end = behind.findIndex((layer) => isImage(layer) || paintOf(layer)[3] === 1);
      const last = behind[end];
      if (last && isImage(last)) return undefined;
      const white: Color = [255, 255, 255, 1];
      return behind
        .slice(0, end < 0 ? undefined : end + 1)
        .reduceRight((color, layer) => over(paintOf(layer), color), white);
    }

    // `elementsFromPoint` leaves out elements that ignore the pointer.
    const style = document.createElement('style');
    style.textContent = '* { pointer-events: auto !important }';
    document.head.append(style);
    const found: FaintText[] = [];
    const check = (element: Element, text: string, css: string, rect: DOMRect) => {
      if (element.closest('[aria-disabled=true], :disabled') || rect.width < 2) return;
      const background = backgroundAt(element, rect.x + rect.width / 2, rect.y + rect.height / 2);
      if (!background) return;
      const [red, green, blue, alpha] = parse(css);
      const color = over([red, green, blue, alpha * opacityOf(element)], background);
      const ratio = contrast(color, background);
      if (ratio < leastContrast) {
        const show = (shown: Color) => shown.slice(0, 3).map(Math.round).join();
        found.push({ text, ratio, color: show(color), background: show(background) });
      }
    };

    const alsoByStyle = { visibilityProperty: true, opacityProperty: true };
    const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (nodes.nextNode()) {
      const node = nodes.currentNode;
      const element = node.parentElement;
      const text = node.textContent?.trim();
      if (!element || !text || !element.checkVisibility(alsoByStyle)) continue;
      const range = document.createRange();
      range.selectNodeContents(node);
      const { color, fill } = getComputedStyle(element);
      const rect = range.getClientRects()[0];
      if (rect) check(element, text, element instanceof SVGElement ? fill : color, rect);
    }
    for (const input of document.querySelectorAll<HTMLInputElement>('input, textarea')) {
      if (input.value || !input.placeholder || !input.checkVisibility(alsoByStyle)) continue;
      const { color } = getComputedStyle(input, '::placeholder');
      check(input, input.placeholder, color, input.getBoundingClientRect());
    }
    style.remove();
    return found;
  }, LEAST_CONTRAST);
