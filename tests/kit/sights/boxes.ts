// What the page paints over its scene.

const LEAST_ALPHA = 0.35;

/** The game's own canvas, and whatever lies under it. */
const isScene = (element: Element): boolean => element instanceof HTMLCanvasElement && !!element.dataset.engine;

/**
 * The pattern takes the last number before the bracket, which for "rgb(1, 2, 3)" is the blue 3. So
 * its result counts only where the colour is written with an alpha; others are opaque.
 */
function alphaOf(colour: string): number {
  const [, alpha] = /rgba?\([^)]*[,/]\s*([\d.]+)\)$/.exec(colour) ?? [];
  return colour === 'transparent' ? 0 : colour.startsWith('rgba') || colour.includes('/') ? Number(alpha) : 1;
}

/** By the clearest colour of a gradient, since it may fade out. */
function pictureAlpha(image: string): number {
  if (image === 'none') return 0;
  // A gradient from an alpha of 0.8 to transparent gives 0. A picture without colours in its text,
  // such as a `url(...)`, counts as opaque.
  const colours = image.match(/rgba?\([^)]*\)|transparent/g);
  return colours ? Math.min(...colours.map(alphaOf)) : 1;
}

/**
 * Opacity multiplies on the way up to the root: 0.5 within 0.5 leaves 0.25, too faint to count.
 */
function opacityOf(element: Element | null): number {
  return element ? Number(getComputedStyle(element).opacity) * opacityOf(element.parentElement) : 1;
}

/**
 * Remembers each element's styles and text lines after the first question, so one instance is good
 * for one unmoving moment of the page.
 */
export class Boxes {
  readonly #paints = new Map<Element, boolean>();
  readonly #texts = new Map<Element, DOMRect[]>();

  /** What the page shows over its scene at this point. */
  at(x: number, y: number): Element | undefined {
    // The list runs from the topmost element down, so the first that covers the point wins, and
    // nothing beneath the scene is asked.
    for (const element of document.elementsFromPoint(x, y)) {
      if (isScene(element)) return undefined;
      if (this.#covers(element, x, y)) return element;
    }
    return undefined;
  }

  #covers(element: Element, x: number, y: number): boolean {
    let paints = this.#paints.get(element);
    if (paints === undefined) {
      const { backgroundColor, backgroundImage, fill } = getComputedStyle(element);
      // Shapes inside an SVG paint by their fill; the `svg` element itself is just a frame.
      const shape = element instanceof SVGElement && !(element instanceof SVGSVGElement) && fill !== 'none';
      const alpha = Math.max(alphaOf(backgroundColor), pictureAlpha(backgroundImage), shape ? 1 : 0);
      const picture = element instanceof HTMLImageElement || element instanceof HTMLCanvasElement;
      paints = (picture ? 1 : alpha) * opacityOf(element) > LEAST_ALPHA;
      this.#paints.set(element, paints);
    }
    // A box that paints covers all its area. Otherwise only its lines of text do.
    return paints || this.#linesOf(element).some((l) => x >= l.left && x <= l.right && y >= l.top && y <= l.bottom);
  }

  #linesOf(element: Element): DOMRect[] {
    let lines = this.#texts.get(element);
    if (!lines) {
      lines = [];
      const shown = opacityOf(element) > LEAST_ALPHA;
      for (const node of shown ? element.childNodes : []) {
        if (!(node instanceof Text) || !node.data.trim()) continue;
        // A range yields a rectangle for each line, so the space beside a short last line stays
        // open. Text of child elements is found when they are asked themselves.
        const range = document.createRange();
        range.selectNodeContents(node);
        lines.push(...range.getClientRects());
      }
      this.#texts.set(element, lines);
    }
    return lines;
  }
}

export const nameOf = (element: Element): string => {
  const text = (element.textContent ?? '').replace(/\s+/g, ' ').trim();
  return text ? `"${text.slice(0, 24)}"` : `.${element.closest('[class]')?.classList[0] ?? element.tagName}`;
};
