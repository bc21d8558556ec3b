// What a canvas has written on it, and where.

export interface Word {
  text: string;
  /** Its corners from the top left, clockwise, as shares of the canvas from its top left. */
  corners: readonly (readonly [x: number, y: number])[];
}

/**
 * Held weakly by canvas, so the list goes when its canvas is dropped.
 */
const written = new WeakMap<object, Word[]>();

/**
 * Anything but an object, and a canvas with nothing recorded, gives an empty list.
 */
export const wordsOn = (image: unknown): readonly Word[] =>
  (typeof image === 'object' && image && written.get(image)) || [];

const READABLE = /[\p{L}\p{N}]/u;
const LEAST_ALPHA = 0.4;

/**
 * Wraps two methods of the shared prototype, so only writing done after this call is recorded, and
 * a second call would record each text twice.
 */
export function watchWriting(): void {
  const { fillText, clearRect } = CanvasRenderingContext2D.prototype;
  CanvasRenderingContext2D.prototype.fillText = function (text, x, y, ...rest) {
    fillText.call(this, text, x, y, ...rest);
    if (!READABLE.test(text) || this.globalAlpha < LEAST_ALPHA) return;
    const { canvas } = this;
    const ink = this.measureText(text);
    // The left bound counts leftwards from x, so it is subtracted: x 100 with bounds 2 and 40
    // spans 98 to 140.
    const [left, right] = [x - ink.actualBoundingBoxLeft, x + ink.actualBoundingBoxRight];
    const [top, bottom] = [y - ink.actualBoundingBoxAscent, y + ink.actualBoundingBoxDescent];
    // Taking each corner through the transform keeps the tilt and scale of the text.
    const transform = this.getTransform();
    const corner = (cx: number, cy: number) => {
      const at = transform.transformPoint({ x: cx, y: cy });
      return [at.x / canvas.width, at.y / canvas.height] as const;
    };
    const corners = [corner(left, top), corner(right, top), corner(right, bottom), corner(left, bottom)];
    const words = written.get(canvas) ?? [];
    // A new list, so one that wordsOn has already handed out doesn't grow under its reader.
    written.set(canvas, [...words, { text, corners }]);
  };
  CanvasRenderingContext2D.prototype.clearRect = function (x, y, width, height) {
    clearRect.call(this, x, y, width, height);
    if (width >= this.canvas.width && height >= this.canvas.height) written.delete(this.canvas);
  };
}
