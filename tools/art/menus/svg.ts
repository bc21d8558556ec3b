// A small vocabulary for writing SVG pictures as plain functions.
import { range } from '../../../src/common/numbers';
import { mulberry32, type Random } from '../../../src/common/random';

/**
 * Turns nested lists of shapes into one SVG document that carries its own font. Shape functions
 * return markup at once, while gradients, clips and filters go into a shared map and come back as
 * a `url(#…)` reference to use as a fill or attribute. `svgDocument` joins the shapes and writes
 * out just the definitions that its body refers to. Shapes are therefore built first, in the same
 * run, and the document is written last.
 */
export const WIDTH = 1600;
export const HEIGHT = 900;

/**
 * Lists may nest to any depth and are joined in order, which is also the painting order. An empty
 * string draws nothing.
 */
export type Shape = string | readonly Shape[];
type Attributes = Record<string, string | number>;

const join = (shape: Shape): string => (typeof shape === 'string' ? shape : shape.map(join).join(''));
/**
 * Three decimals keep the markup small, and going back through `Number` drops trailing zeros: 0.5
 * stays `0.5`, not `0.500`.
 */
const short = (value: string | number) => (typeof value === 'number' ? Number(value.toFixed(3)) : value);

export function tag(name: string, attributes: Attributes, ...children: Shape[]): string {
  const written = Object.entries(attributes).map(([key, value]) => ` ${key}="${short(value)}"`);
  return `<${name}${written.join('')}>${join(children)}</${name}>`;
}

/**
 * Keyed by the markup without its id. It lives as long as the module and is never emptied, so a
 * gradient made at load time can serve several pictures.
 */
const definitions = new Map<string, string>();

/**
 * Equal definitions share one id: the eighteen equal gradients of `rays` make a single entry. The
 * id is the key's position in the map, and setting a key again keeps its position, so references
 * already handed out stay right.
 */
function define(name: string, attributes: Attributes, content: Shape): string {
  const key = tag(name, attributes, content);
  const id = `d${[...new Set([...definitions.keys(), key])].indexOf(key)}`;
  definitions.set(key, tag(name, { id, ...attributes }, content));
  return `url(#${id})`;
}

/**
 * Spaces the colours evenly from 0 to 1, so four of them sit at 0, 0.333, 0.667 and 1. Needs at
 * least two, since one alone would divide 0 by 0.
 */
const stops = (colours: string[]) =>
  colours.map((colour, index) => tag('stop', { offset: index / (colours.length - 1), 'stop-color': colour }));

export const down = (...colours: string[]) => define('linearGradient', { x2: 0, y2: 1 }, stops(colours));
export const across = (...colours: string[]) => define('linearGradient', {}, stops(colours));
export const outward = (...colours: string[]) => define('radialGradient', {}, stops(colours));
/** A round thing lit from the upper left. */
export const ball = (...colours: string[]) => define('radialGradient', { cx: 0.35, cy: 0.28, r: 0.8 }, stops(colours));

export const path = (d: string, fill: string) => tag('path', { d, fill });
export const circle = (cx: number, cy: number, r: number, fill: string) => tag('circle', { cx, cy, r, fill });
export const ellipse = (cx: number, cy: number, rx: number, ry: number, fill: string) =>
  tag('ellipse', { cx, cy, rx, ry, fill });
export const rect = (x: number, y: number, width: number, height: number, fill: string, rx = 0) =>
  tag('rect', { x, y, width, height, rx, fill });

/**
 * Without `fill: 'none'` SVG would fill the outline with black.
 */
const pen = (stroke: string, width: number, dashes?: string): Attributes => ({
  fill: 'none',
  stroke,
  'stroke-width': width,
  'stroke-linecap': 'round',
  'stroke-linejoin': 'round',
  ...(dashes && { 'stroke-dasharray': dashes }),
});
export const line = (d: string, colour: string, width: number, dashes?: string) =>
  tag('path', { d, ...pen(colour, width, dashes) });
export const ring = (cx: number, cy: number, r: number, colour: string, width: number, dashes?: string) =>
  tag('circle', { cx, cy, r, ...pen(colour, width, dashes) });

/**
 * `more` is spread last, so it can replace a default, as `title` does with the anchor.
 */
export const text = (words: string | number, x: number, y: number, size: number, fill: string, more: Attributes = {}) =>
  tag('text', { x, y, fill, 'font-size': size, 'text-anchor': 'middle', ...more }, String(words));

export interface Place {
  x?: number;
  y?: number;
  scale?: number;
  /** Degrees, clockwise. */
  turn?: number;
  flip?: boolean;
  /** Below 1, the shape lies back on the ground. */
  squash?: number;
}

/**
 * SVG applies the transforms from right to left: children are scaled, then turned, then moved.
 * Since `flip` mirrors before the turn, a positive `turn` stays clockwise on a flipped shape.
 */
export function at({ x = 0, y = 0, scale = 1, turn = 0, flip, squash = 1 }: Place, ...children: Shape[]): string {
  const size = `scale(${short(flip ? -scale : scale)} ${short(scale * squash)})`;
  return tag('g', { transform: `translate(${short(x)} ${short(y)}) rotate(${short(turn)}) ${size}` }, children);
}

/**
 * The opacity is the group's, so overlapping children fade as one picture and don't show through
 * each other.
 */
export const faded = (opacity: number, ...children: Shape[]) => tag('g', { opacity }, children);

/**
 * Only the geometry of `outline` counts for the clip; its fill is ignored.
 */
export const within = (outline: string, ...children: Shape[]) =>
  tag('g', { 'clip-path': define('clipPath', {}, outline) }, children);

export function blurred(radius: number, ...children: Shape[]): string {
  const blur = tag('feGaussianBlur', { stdDeviation: radius });
  // The default filter region reaches just a tenth beyond the bounding box, which leaves out
  // stroke widths, and would cut a wide blur off. This one is a fixed square of 4800 around the
  // picture.
  const region = { filterUnits: 'userSpaceOnUse', x: -WIDTH, y: -WIDTH, width: 3 * WIDTH, height: 3 * WIDTH };
  return tag('g', { filter: define('filter', region, blur) }, children);
}

export const times = (count: number, draw: (index: number) => Shape): Shape => range(0, count - 1).map(draw);

/** Seeded, so that drawing the pictures again changes no file. */
export function scatter(count: number, seed: number, draw: (random: Random, index: number) => Shape): Shape {
  // One generator serves all the items in turn, so an extra draw in one item shifts all those
  // after it.
  const random = mulberry32(seed);
  return times(count, (index) => draw(random, index));
}

export function svgDocument(shape: Shape, font: string, width = WIDTH, height = HEIGHT): string {
  const body = join(shape);
  // A definition's place in the map is also its id's number. The closing bracket in the search
  // keeps `d1` from matching `d12`.
  const used = [...definitions.values()].filter((_, index) => body.includes(`url(#d${index})`));
  const face = `@font-face{font-family:Title;src:url(data:font/woff2;base64,${font})}text{font-family:Title}`;
  const size = { width, height, viewBox: `0 0 ${width} ${height}` };
  return tag(
    'svg',
    { xmlns: 'http://www.w3.org/2000/svg', ...size },
    tag('defs', {}, tag('style', {}, face), used),
    body,
  );
}
