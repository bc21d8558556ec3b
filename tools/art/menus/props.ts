// What the scenes share: light, weather, the board, darts and lettering.
import { angleOf, BOARD_ORDER, bedsOf, pointAt, type Radii } from '../../../src/common/board';
import {
  across,
  at,
  blurred,
  circle,
  down,
  ellipse,
  faded,
  HEIGHT,
  line,
  outward,
  type Place,
  path,
  rect,
  ring,
  type Shape,
  scatter,
  tag,
  text,
  times,
  WIDTH,
} from './svg';

/**
 * Turns a few numbers and colours into the parts that scenes are put together from: backdrops and
 * light, scattered weather, a dartboard, a dart and lettering. Most parts fill themselves with
 * gradients from the SVG helpers, and several fade out by appending opacity digits to a colour,
 * which therefore has to be six hex digits. The dartboard parts share the radii in `BOLD` and take
 * their geometry from the common board code, so bed shapes and number positions stay in step.
 */
export const sky = (...colours: string[]) => rect(0, 0, WIDTH, HEIGHT, down(...colours));

/** `colour` has six hex digits. */
export const glow = (x: number, y: number, radius: number, colour: string, strength = 1) =>
  faded(strength, circle(x, y, radius, outward(colour, `${colour}70`, `${colour}20`, `${colour}00`)));

/**
 * Clear as far as halfway out, then darkening. The ellipse reaches beyond the corners of the 1600
 * by 900 picture, so its own edge never shows: a bottom corner lies about 0.92 of the way out.
 */
export const vignette = (colour: string) =>
  ellipse(800, 420, 1150, 800, outward(`${colour}00`, `${colour}00`, `${colour}d0`));

/**
 * Eighteen wedges, one every 20 degrees. Each spans about 9 degrees, which leaves a slightly wider
 * gap between neighbours.
 */
export const rays = (x: number, y: number, colour: string, strength: number) =>
  faded(
    strength,
    times(18, (i) => at({ x, y, turn: i * 20 + 4 }, path('M0 0L1300 -105V105Z', across(colour, `${colour}00`)))),
  );

/**
 * The narrow end is at the origin, so a turn in `place` swings the beam about its lamp.
 */
export const beam = (place: Place, colour: string, strength: number) =>
  faded(strength, at(place, path('M-22 0H22L230 950H-230Z', down(colour, `${colour}00`))));

/**
 * The random draws run in the order opacity, x, y, radius. Reordering them, or adding one, moves
 * the specks of every scene. `lowest` limits the centres, which keeps them above a horizon.
 */
export const specks = (count: number, seed: number, colour: string, lowest = HEIGHT) =>
  scatter(count, seed, (r) => faded(0.25 + r() * 0.7, circle(r() * WIDTH, r() * lowest, 1.5 + r() * 3.5, colour)));

/**
 * The star is drawn with radius 10 and scaled up: a radius of 46 gives a scale of 4.6.
 */
export const sparkle = (x: number, y: number, radius: number, colour = '#fff') =>
  at({ x, y, scale: radius / 10 }, path('M0-10Q1-1 10 0Q1 1 0 10Q-1 1-10 0Q-1-1 0-10Z', colour));

/**
 * Colours go round by index, not by chance, so each gets an even share. An empty list falls back
 * to white.
 */
export const confetti = (count: number, seed: number, colours: string[]) =>
  scatter(count, seed, (r, i) =>
    at(
      { x: r() * WIDTH, y: r() * 640, turn: r() * 180, scale: 0.5 + r() },
      rect(-11, -5, 22, 10, colours[i % colours.length] ?? '#fff', 2),
    ),
  );

/**
 * The origin is the middle of the flat base. The arcs' steps add up to 340 across and 0 down, so
 * the closing line is level.
 */
export const cloud = (place: Place, fill: string) =>
  at(place, path('M-170 0a42 42 0 0 1 34-62a62 62 0 0 1 96-40a76 76 0 0 1 132 36a46 46 0 0 1 78 66Z', fill));

export function burst(x: number, y: number, radius: number, fill: string): string {
  // Corners come every 15 degrees, and the odd ones are the notches. Even ones alternate between
  // long and short points: a radius of 170 gives 170, 85, 139.4, 85 and so on round.
  const corners = Array.from({ length: 24 }, (_, i) =>
    pointAt(radius * (i % 2 ? 0.5 : i % 4 ? 0.82 : 1), (i * Math.PI) / 12),
  );
  return path(
    `M${corners.map((corner) => `${Math.round(x + corner.x)} ${Math.round(y + corner.y)}`).join('L')}Z`,
    fill,
  );
}

/** Bolder rings than a real board's, so that they read on a thumbnail. The whole board has radius 200. */
export const BOLD: Radii = { bull: 10, outerBull: 22, innerSingle: 88, treble: 104, outerSingle: 146, double: 162 };

type Paints = readonly [darkBed: string, lightBed: string, darkRing: string, lightRing: string];
const PUB_PAINTS: Paints = ['#17181c', '#f3e3bd', '#e8392f', '#14a05a'];

/**
 * The stroke is set on the group, and the beds inherit it because `path` sets none of its own.
 */
export const beds = (paints: Paints, wire = 'none') =>
  tag(
    'g',
    { stroke: wire, 'stroke-width': 0.9 },
    bedsOf(BOLD).map((bed) => path(bed.path, paints[(bed.ring ? 0 : 2) + (bed.dark ? 0 : 1)] ?? '')),
  );

/**
 * The y is negated because SVG's y grows downwards.
 */
export function spot(segment: number, radius: number): { x: number; y: number } {
  const { x, y } = pointAt(radius, angleOf(segment));
  return { x, y: -y };
}

/**
 * Radius 181 is midway between the outer edge of the doubles at 162 and the board's edge at 200.
 * The extra 6.5 lowers the baseline so that the figures look centred on their spot.
 */
export const numbers = (fill: (segment: number) => string) =>
  BOARD_ORDER.map((segment) => text(segment, spot(segment, 181).x, spot(segment, 181).y + 6.5, 18, fill(segment)));

/**
 * Painted from the shadow upwards. The rim's radius of 205 leaves a band of 5 around the face, and
 * the translucent sheen goes last, over beds and numbers alike.
 */
export const board = (rim: string, paints = PUB_PAINTS): Shape => [
  circle(8, 14, 222, outward('#000', '#000', '#000', '#000c', '#0000')),
  circle(0, 0, 205, down(rim, `${rim}50`)),
  circle(0, 0, 200, down('#26272d', '#0b0b0e')),
  beds(paints, '#ffffff70'),
  numbers(() => '#f5f2e9'),
  circle(0, 0, 200, down('#ffffff22', '#0000', '#00000070')),
];

/** Every outdoor scene has a dartboard for its sun or moon. */
export const boardSun = (x: number, y: number, radius: number, light: string, shade: string): Shape => [
  glow(x, y, radius * 2.5, shade, 0.85),
  at(
    { x, y, scale: radius / BOLD.double },
    circle(0, 0, 162, light),
    faded(0.55, beds([`${shade}70`, 'none', shade, `${shade}50`])),
  ),
];

/**
 * Shared by the flight and its shadow, so both keep the same outline.
 */
const FLIGHT = 'M232 0L282-50H338Q350-50 346-38L330 0L346 38Q350 50 338 50H282Z';

/** Its point is at the origin and its flight to the right. */
export const dart = (place: Place, flight: string, shade: string) =>
  at(
    place,
    blurred(5, faded(0.4, at({ turn: 24, scale: 0.8 }, line('M0 0H250', '#000', 13), path(FLIGHT, '#000')))),
    path('M0 0L64-4V4Z', '#e9eef2'),
    path('M56-5L78-12H156L172-7V7L156 12H78L56 5Z', down('#fff', '#c2cad2', '#4a525c')),
    times(7, (i) => line(`M${88 + i * 10}-10V10`, '#2a2f36', 2.5)),
    path('M170-7L262-4V4L170 7Z', down('#5a606a', '#15171b')),
    path(FLIGHT, flight),
    path('M232 0H330L346 38Q350 50 338 50H282Z', shade),
    path('M232 0L288-13H352L330 0Z', '#ffffffc0'),
  );

interface Lettering {
  x: number;
  /** The first line's baseline. */
  y: number;
  /**
   * Line spacing, letter spacing, outline and depth are all multiples of this.
   */
  size: number;
  /** The letters' lower colour, and the colour of their depth. */
  tint: string;
  depth: string;
  centred?: boolean;
}

/**
 * Four outlined copies, each 0.022 of the size lower, make the depth: at size 200 they drop by 0,
 * 4.4, 8.8 and 13.2. The face is painted after the depth of all lines, so a second line's depth
 * can't cover the first line's letters. Moving the origin to the first baseline before the skew
 * keeps that baseline at `x`.
 */
export function title(lines: string[], { x, y, size, tint, depth, centred }: Lettering): Shape {
  const layer = (drop: number, fill: string, outline: number) =>
    lines.map((words, row) =>
      text(words.toUpperCase(), 0, (row * 0.9 + drop) * size, size, fill, {
        'text-anchor': centred ? 'middle' : 'start',
        'letter-spacing': -0.025 * size,
        stroke: fill,
        'stroke-width': outline * size,
        'stroke-linejoin': 'round',
      }),
    );
  const layers = [times(4, (i) => layer(i * 0.022, depth, 0.12)), layer(0, down('#fff', '#fff', tint, tint), 0)];
  return tag('g', { transform: `translate(${x} ${y}) skewX(-8)` }, layers);
}

/**
 * The four ticks cross the ring: with a radius of 100 they run from 74 to 124.
 */
export const crosshair = (x: number, y: number, radius: number, colour: string, width: number): Shape => [
  ring(x, y, radius, colour, width),
  times(4, (i) => at({ x, y, turn: i * 90 }, line(`M${radius * 0.74} 0H${radius * 1.24}`, colour, width))),
];
