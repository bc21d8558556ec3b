import {
  CanvasTexture,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RepeatWrapping,
  Sprite,
  SpriteMaterial,
  SRGBColorSpace,
} from 'three';

export type Pen = CanvasRenderingContext2D;
type Draw = (pen: Pen, width: number, height: number) => void;

const heavyFont = (px: number): string => `${px}px "Archivo Black", "Arial Black", Impact, Arial, sans-serif`;

/** A canvas does not wait for a typeface as the page does. */
export const loadTypeface = (): Promise<unknown> => document.fonts.load(heavyFont(16)).catch(() => null);

/** A texture painted on a canvas, which can be painted again. */
export class Painting extends CanvasTexture<HTMLCanvasElement> {
  #shows: string | undefined;

  constructor(width: number, height: number) {
    super(Object.assign(document.createElement('canvas'), { width, height }));
    this.colorSpace = SRGBColorSpace;
    this.anisotropy = 8;
  }

  paint(draw: Draw): this {
    const { width, height } = this.image;
    const pen = this.image.getContext('2d');
    if (!pen) throw new Error('No 2D canvas');
    pen.clearRect(0, 0, width, height);
    pen.save();
    draw(pen, width, height);
    pen.restore();
    this.needsUpdate = true;
    return this;
  }

  /** Paints only when `what` is not what it shows already. */
  show(what: string, draw: Draw): this {
    if (what === this.#shows) return this;
    this.#shows = what;
    return this.paint(draw);
  }

  tiled(across = 1, down = 1): this {
    this.wrapS = this.wrapT = RepeatWrapping;
    this.repeat.set(across, down);
    return this;
  }
}

export const tex = (width: number, height: number, draw: Draw): Painting => new Painting(width, height).paint(draw);

export function heavyText(pen: Pen, text: string, x: number, y: number, px: number, fill = '#fff', outline = true) {
  pen.font = heavyFont(px);
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.lineJoin = 'round';
  pen.lineWidth = px * 0.16;
  pen.strokeStyle = 'rgba(20, 10, 4, 0.7)';
  if (outline) pen.strokeText(text, x, y);
  pen.fillStyle = fill;
  pen.fillText(text, x, y);
}

/** `heavyText` as large as it may be, and no wider than `width`. */
export function fittedText(
  pen: Pen,
  text: string,
  x: number,
  y: number,
  { px, width, fill, outline }: { px: number; width: number; fill?: string; outline?: boolean },
): void {
  pen.font = heavyFont(px);
  heavyText(pen, text, x, y, Math.min(px, (px * width) / pen.measureText(text).width), fill, outline);
}

/** Breaks a text into lines no wider than `width`, in the pen's typeface. */
export function wrapped(pen: Pen, text: string, width: number): string[] {
  const lines: string[] = [];
  for (const word of text.split(/\s+/).filter(Boolean)) {
    const longer = `${lines.at(-1) ?? ''} ${word}`.trim();
    if (lines.length && pen.measureText(longer).width <= width) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

interface Block {
  /** The largest type, and the most lines. */
  px: number;
  lines: number;
  width: number;
  /** Between lines, as a share of the type. */
  leading?: number;
}

const SMALLER = 0.92;

/** The lines of a text, and the size of type at which they fit into their block. It sets the pen's typeface. */
export function fittedLines(
  pen: Pen,
  text: string,
  { px, lines: most, width }: Block,
): { px: number; lines: string[] } {
  pen.font = heavyFont(px);
  const lines = wrapped(pen, text, width);
  const widest = Math.max(0, ...lines.map((line) => pen.measureText(line).width));
  if (px < 12 || (lines.length <= most && widest <= width)) return { px, lines };
  return fittedLines(pen, text, { px: px * SMALLER, lines: most, width });
}

/** A text on several lines about the point x, y, as large as fits. */
export function textBlock(pen: Pen, text: string, x: number, y: number, block: Block & { fill: string }): void {
  const { px, lines } = fittedLines(pen, text, block);
  const step = (block.leading ?? 1.1) * px;
  for (const [row, line] of lines.entries()) {
    heavyText(pen, line, x, y + (row - (lines.length - 1) / 2) * step, px, block.fill, false);
  }
}

/** A painting that always faces the camera, `height` units high. `over` draws it in front of everything. */
export function card(map: Painting, height: number, over = false): Sprite {
  const sprite = new Sprite(new SpriteMaterial({ map, transparent: true, depthWrite: false, fog: false }));
  sprite.material.toneMapped = false;
  sprite.material.depthTest = !over;
  if (over) sprite.renderOrder = 20;
  sprite.scale.set((height * map.image.width) / map.image.height, height, 1);
  return sprite;
}

/** A painting on a flat plate that faces +z, `height` units high. */
export function plate(map: Painting, height: number): Mesh<PlaneGeometry, MeshBasicMaterial> {
  const paint = new MeshBasicMaterial({ map, transparent: true, toneMapped: false });
  return new Mesh(new PlaneGeometry((height * map.image.width) / map.image.height, height), paint);
}

type Stops = readonly (readonly [at: number, colour: string])[];

export function withStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  for (const [at, colour] of stops) gradient.addColorStop(at, colour);
  return gradient;
}

/** Starts a path through the corners, given as x, y, x, y… */
export function trace(pen: Pen, corners: readonly number[]): void {
  pen.beginPath();
  for (let i = 0; i < corners.length; i += 2) pen.lineTo(corners[i] ?? 0, corners[i + 1] ?? 0);
}

/** Starts a path round a star with five points. */
export function star(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  for (let point = 0; point < 10; point++) {
    const reach = point % 2 ? 0.45 * radius : radius;
    pen.lineTo(x + reach * Math.sin((point * Math.PI) / 5), y - reach * Math.cos((point * Math.PI) / 5));
  }
  pen.closePath();
}

/** A disc of `rgb` ("255, 255, 255") that fades to nothing at its edge. */
export function softDisc(pen: Pen, x: number, y: number, radius: number, rgb: string, alpha = 1): void {
  pen.fillStyle = withStops(pen.createRadialGradient(x, y, 0, x, y, radius), [
    [0, `rgba(${rgb}, ${alpha})`],
    [0.5, `rgba(${rgb}, ${alpha * 0.55})`],
    [1, `rgba(${rgb}, 0)`],
  ]);
  pen.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
}

/** Stands in for a cast shadow in the light look. */
export function blobShadow(width: number, depth: number): Mesh {
  const map = tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '0, 0, 0', 0.6));
  const ground = new PlaneGeometry(width, depth).rotateX(-Math.PI / 2).translate(0, 0.02, 0);
  return new Mesh(ground, new MeshBasicMaterial({ map, transparent: true, depthWrite: false }));
}
