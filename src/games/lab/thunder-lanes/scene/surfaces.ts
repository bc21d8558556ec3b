// Everything in the alley that is painted.
import { range } from '../../../../common/numbers';
import { luck, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { heavyText, type Painting, type Pen, softDisc, tex, trace, withStops } from '../../../scene/painting';
import { numbersFor } from '../pins';
import { turkey } from '../turkey';
import { CYAN, HEAD_Z, LANE, LANE_LENGTH, PINK, PURPLE, SPOTS, YELLOW } from './layout';

const DARK = '#2a1030';
const { sin, cos, PI } = Math;

function wood(pen: Pen, width: number, height: number, boards: number): void {
  // A fixed seed paints the same boards each time. The numbers are drawn in order, so an extra
  // call shifts all that follow.
  const random = seededRandom(7);
  const board = width / boards;
  for (const index of range(0, boards - 1)) {
    const lightness = 46 + 10 * random();
    pen.fillStyle = `hsl(${26 + 8 * random()}, 72%, ${lightness}%)`;
    // One pixel wider than the board, so that no gap shows where the width does not divide evenly,
    // as with 512 over 39.
    pen.fillRect(index * board, 0, board + 1, height);
  }
  pen.globalAlpha = 0.16;
  // Five lines of grain for each board, strewn over the whole width and not bound to single
  // boards.
  for (const grain of range(0, 5 * boards - 1)) {
    const x = width * random();
    pen.strokeStyle = random() < 0.5 ? '#8a4a1c' : '#ffd9a0';
    pen.lineWidth = 0.6 + 1.2 * random();
    pen.beginPath();
    for (const step of range(0, 16)) {
      const y = (height * step) / 16;
      pen.lineTo(x + 2.2 * sin(0.01 * y + grain), y);
    }
    pen.stroke();
  }
  pen.globalAlpha = 0.35;
  pen.fillStyle = '#6a3412';
  for (const seam of range(1, boards - 1)) pen.fillRect(seam * board, 0, 1, height);
  // Put back, or what the caller paints next would be see-through.
  pen.globalAlpha = 1;
}

function dots(pen: Pen, places: readonly number[], gap: number, y: number, radius: number): void {
  pen.fillStyle = DARK;
  for (const place of places) {
    pen.beginPath();
    // Place 0 is the middle of a canvas 512 wide; other widths would need another centre.
    pen.arc(256 + place * gap, y, radius, 0, 2 * PI);
    pen.fill();
  }
}

/** Its top edge lies behind the pins, its bottom edge at the foul line. */
export const laneWood = (): Painting =>
  tex(512, 2048, (pen, width, height) => {
    // Turns a z of the scene into a height on the canvas: the foul line gives 2048, the far end 0,
    // and the front pin at -4.9 about 772.
    const along = (z: number) => height * (1 - (LANE.foulZ - z) / LANE_LENGTH);
    wood(pen, width, height, 39);
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, along(HEAD_Z + 0.5)), [
      [0, 'rgba(255, 240, 215, 0.22)'],
      [1, 'rgba(255, 240, 215, 0)'],
    ]);
    pen.fillRect(0, 0, width, height);
    pen.fillStyle = DARK;
    for (const arrow of range(-3, 3)) {
      // The middle arrow is the furthest up the lane; each step to the side brings an arrow 34
      // pixels nearer the foul line.
      const [x, y] = [width / 2 + (arrow * width) / 8.5, 0.66 * height + 34 * Math.abs(arrow)];
      trace(pen, [x - 11, y, x, y - 56, x + 11, y]);
      pen.fill();
    }
    // Leaving out the two middle marks makes two groups of four, from 1.5 to 4.5 gaps either side
    // of the centre.
    const marks = range(0, 9).filter((mark) => mark !== 4 && mark !== 5);
    dots(
      pen,
      marks.map((mark) => mark - 4.5),
      width / 11,
      0.9 * height,
      5,
    );
    pen.fillStyle = 'rgba(60, 20, 40, 0.5)';
    for (const { at } of SPOTS) {
      pen.beginPath();
      // The lane's half width reaches from the centre to the canvas edge, so a pin at x 0.4 is
      // marked at about 328. This keeps the marks under the pins when the layout changes.
      pen.arc(width / 2 + (width * at.x) / (2 * LANE.half), along(at.z), 9, 0, 2 * PI);
      pen.fill();
    }
  });

export const approachWood = (): Painting =>
  tex(512, 1024, (pen, width, height) => {
    wood(pen, width, height, 26);
    for (const share of [0.2, 0.55]) dots(pen, range(-3, 3), width / 9, share * height, 6);
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(20, 0, 30, 0)'],
      [1, 'rgba(20, 0, 30, 0.45)'],
    ]);
    pen.fillRect(0, 0, width, height);
  });

export const bedWood = (): Painting => tex(256, 1024, (pen, width, height) => wood(pen, width, height, 20));

/** What neon bowling alleys have had on their floors since 1989. */
export const carpet = (): Painting =>
  tex(256, 256, (pen, size) => {
    const random = seededRandom(3);
    pen.fillStyle = '#1a0830';
    pen.fillRect(0, 0, size, size);
    pen.globalAlpha = 0.75;
    pen.lineWidth = 3;
    for (const shape of range(0, 45)) {
      const [x, y] = [size * random(), size * random()];
      // Colour and form go by the same remainder: pink rings, cyan zigzags, yellow stars and
      // purple dots.
      pen.fillStyle = pen.strokeStyle = [PINK, CYAN, YELLOW, PURPLE][shape % 4] ?? PINK;
      pen.beginPath();
      if (shape % 4 === 0) pen.arc(x, y, 6 + 6 * random(), 0, 2 * PI);
      else if (shape % 4 === 1) for (const step of range(0, 4)) pen.lineTo(x + 6 * step, y + (step % 2 ? 6 : 0));
      else if (shape % 4 === 2) {
        // Eight corners, in turn 7.5 and 3 from the centre, make a star with four points; filling
        // closes it.
        for (const point of range(0, 7)) {
          const reach = point % 2 ? 3 : 7.5;
          pen.lineTo(x + reach * cos((point * PI) / 4), y + reach * sin((point * PI) / 4));
        }
      } else pen.arc(x, y, 3, 0, 2 * PI);
      // Rings and zigzags are outlines, stars and dots are solid.
      if (shape % 4 < 2) pen.stroke();
      else pen.fill();
    }
  }).tiled(4, 4);

export const curtain = (): Painting =>
  tex(256, 64, (pen, width, height) => {
    // 32 folds of 8 pixels fill the width exactly, dark at both edges, so the pattern meets itself
    // when tiled.
    for (const fold of range(0, 31)) {
      pen.fillStyle = withStops(pen.createLinearGradient(8 * fold, 0, 8 * fold + 8, 0), [
        [0, '#12051f'],
        [0.5, '#3a1460'],
        [1, '#12051f'],
      ]);
      pen.fillRect(8 * fold, 0, 8, height);
    }
    // Laid over the folds, as if the curtain hung out of a shadow.
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(0, 0, 0, 0.6)'],
      [1, 'rgba(0, 0, 0, 0)'],
    ]);
    pen.fillRect(0, 0, width, height);
  }).tiled(3, 1);

export const wallPanels = (): Painting =>
  tex(256, 128, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, '#1a0733'],
      [1, '#2c0f52'],
    ]);
    pen.fillRect(0, 0, width, height);
    pen.strokeStyle = 'rgba(255, 255, 255, 0.05)';
    for (const panel of range(0, 7)) pen.strokeRect(32 * panel + 2, 4, 28, height - 8);
  }).tiled(6, 1);

/** White at the left, fading to the right. */
export const streak = (): Painting =>
  tex(64, 8, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, width, 0), [
      [0, 'rgba(255, 255, 255, 0.9)'],
      [0.35, 'rgba(255, 255, 255, 0.25)'],
      [1, 'rgba(255, 255, 255, 0)'],
    ]);
    pen.fillRect(0, 0, width, height);
  });

export const spark = (): Painting => tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '255, 255, 255'));
/**
 * Soft black, used for the shadows under the pins.
 */
export const shade = (): Painting => tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '0, 0, 0', 0.75));

/** Strokes a path as a glass tube that shines: a wide glow, the tube, and its white core. */
function tube(pen: Pen, draw: () => void, color: string, width: number, blur: number): void {
  pen.lineCap = pen.lineJoin = 'round';
  // Painted from wide to narrow, so the core ends on top. A width of 6.5 gives a glow of 16.9, a
  // tube of 9.1 and a core of 3.25.
  const layers = [
    [2.6, 0.3, blur, color],
    [1.4, 0.85, blur / 2, color],
    [0.5, 1, 0, '#fff'],
  ] as const;
  for (const [thickness, alpha, glow, paint] of layers) {
    pen.globalAlpha = alpha;
    pen.lineWidth = thickness * width;
    pen.strokeStyle = pen.shadowColor = paint;
    pen.shadowBlur = glow;
    // Called once per layer, so it has to stroke the same path each time and leave width, colour
    // and shadow alone.
    draw();
  }
  // Without this reset, later painting with the same pen would glow too. The round caps and joins
  // stay.
  pen.globalAlpha = 1;
  pen.shadowBlur = 0;
}

export const masking = (): Painting =>
  tex(1024, 128, (pen, width, height) => {
    pen.fillStyle = '#1c0838';
    pen.fillRect(0, 0, width, height);
    for (const [y, color] of [
      [14, PINK],
      [height - 14, CYAN],
    ] as const) {
      const line = () => {
        trace(pen, [16, y, width - 16, y]);
        pen.stroke();
      };
      tube(pen, line, color, 5, 20);
    }
    // Nine bulbs 108 apart, with 80 pixels left at both ends: first the wide halos, then the
    // bright centres over them.
    for (const bulb of range(0, 8)) softDisc(pen, 80 + 108 * bulb, height / 2, 26, '255, 226, 120');
    for (const bulb of range(0, 8)) softDisc(pen, 80 + 108 * bulb, height / 2, 12, '255, 252, 220');
  });

const PIN_SIGN =
  'M128 30C160 30 180 62 178 104C176 140 160 160 158 186C158 240 220 280 220 362C220 420 196 462 168 482H88C60 462 36 420 36 362C36 280 98 240 98 186C96 160 80 140 78 104C76 62 96 30 128 30zM94 150H162M98 178H158';
/**
 * Path data for a canvas of 256 by 512, drawn without scaling.
 */
const SIGNS = {
  pin: PIN_SIGN,
  bolt: 'M150 20L60 250H128L80 492L210 200H138L196 20z',
  ball: 'M228 256A100 100 0 1 1 28 256A100 100 0 1 1 228 256zM136 218a18 18 0 1 1-36 0a18 18 0 1 1 36 0zM178 240a16 16 0 1 1-32 0a16 16 0 1 1 32 0zM157 278a15 15 0 1 1-30 0a15 15 0 1 1 30 0z',
};
export type NeonSign = keyof typeof SIGNS;

/** White, for the material to colour. */
export const neon = (kind: NeonSign): Painting =>
  tex(256, 512, (pen) => tube(pen, () => pen.stroke(new Path2D(SIGNS[kind])), '#fff', 6.5, 30));

/** A pin's two numbers. */
export const pinLabel = (pin: number): Painting =>
  tex(256, 100, (pen, width, height) => {
    pen.beginPath();
    pen.roundRect(6, 6, width - 12, height - 12, 44);
    pen.fillStyle = 'rgba(22, 6, 44, 0.92)';
    pen.fill();
    pen.lineWidth = 6;
    pen.strokeStyle = PINK;
    pen.stroke();
    // The second number is set in another colour, to tell the two apart.
    const [number, again] = numbersFor(pin);
    heavyText(pen, String(number), 0.27 * width, 53, 62, '#fff', false);
    heavyText(pen, '/', 0.5 * width, 51, 44, 'rgba(255, 255, 255, 0.55)', false);
    heavyText(pen, String(again), 0.73 * width, 53, 62, '#7fe9ff', false);
  });

export const lightning = (): Painting =>
  tex(128, 512, (pen, width, height) => {
    const corners = [width / 2, 0];
    // Steps down 30 to 70 pixels at a time until it is past the bottom, so the bolt runs off the
    // edge instead of ending in view. Sideways it stays 16 pixels inside the canvas, which leaves
    // room for the tube.
    for (let [x, y] = [width / 2, 0]; y < height; ) {
      y += randomIn(30, 70);
      x = Math.min(width - 16, Math.max(16, x + randomAround(35)));
      corners.push(x, y);
    }
    // The corners are chosen beforehand because tube() draws the bolt three times; random steps in
    // here would give three different bolts.
    const bolt = () => {
      trace(pen, corners);
      pen.stroke();
    };
    tube(pen, bolt, '#7fd8ff', 6, 30);
  });

/** One stride of the neon turkey. */
export const turkeyStride = (stride: 0 | 1): Painting =>
  tex(512, 512, (pen) => {
    for (const { d, color, width, filled } of turkey(stride)) {
      const path = new Path2D(d);
      pen.fillStyle = 'rgba(40, 6, 60, 0.9)';
      // Filled before its outline, so the dark body hides parts painted earlier but not its own
      // tube.
      if (filled) pen.fill(path);
      tube(pen, () => pen.stroke(path), color, width, 26);
    }
  });

/** The wall behind the pins: a storm over a retro sunset. */
export const mural = (): Painting =>
  tex(1024, 320, (pen, width, height) => {
    // The same 0.74 as the gradient's stop below, where the sky changes to the ground; the two
    // have to move together.
    const horizon = 0.74 * height;
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, '#0d0420'],
      [0.45, '#34105e'],
      [0.72, '#a02a8c'],
      [0.74, '#2a0c4c'],
      [1, '#160630'],
    ]);
    pen.fillRect(0, 0, width, height);
    softDisc(pen, width / 2, horizon - 20, 300, '255, 80, 190', 0.5);
    // The clip to the sun's disc can only be undone by restoring the saved state.
    pen.save();
    pen.beginPath();
    pen.arc(width / 2, horizon - 34, 128, 0, 2 * PI);
    pen.clip();
    pen.fillStyle = withStops(pen.createLinearGradient(0, horizon - 162, 0, horizon), [
      [0, '#fff2a0'],
      [0.5, '#ff9a3c'],
      [1, '#ff3f9e'],
    ]);
    // Ends at the horizon, which cuts off the lower part of the disc and makes the sun set.
    pen.fillRect(0, 0, width, horizon);
    pen.fillStyle = '#5a1a70';
    // Seven slits 13 pixels apart, growing from 1.5 to 7.5 in thickness towards the horizon.
    for (const slit of range(0, 6)) pen.fillRect(0, horizon - 82 + 13 * slit, width, 1.5 + slit);
    pen.restore();
    pen.strokeStyle = 'rgba(47, 216, 255, 0.55)';
    pen.lineWidth = 1.6;
    for (const line of range(-22, 22)) {
      trace(pen, [width / 2 + 16 * line, horizon, width / 2 + 90 * line, height]);
      pen.stroke();
    }
    for (const line of range(0, 6)) {
      // The power crowds the lines at the horizon: the first lies about 4 pixels below it, while
      // the last two are 22 apart.
      const y = horizon + (height - horizon) * (line / 6) ** 1.7;
      trace(pen, [0, y, width, y]);
      pen.stroke();
    }
    for (const side of [0, 1]) {
      pen.fillStyle = '#1d0a3c';
      pen.beginPath();
      pen.moveTo(side * width, horizon);
      for (const peak of range(0, 9)) {
        const x = peak * 40;
        // High and low peaks take turns and shrink towards the middle, from 78 pixels at the edge
        // to 2.6 at the last. The right side mirrors the left.
        pen.lineTo(side ? width - x : x, horizon - (peak % 2 ? 26 : 78) * (1 - peak / 10));
      }
      pen.lineTo(side ? width - 380 : 380, horizon);
      pen.fill();
    }
  });

/**
 * An empty list answers undefined.
 */
export const boltOf = (bolts: readonly Painting[]): Painting | undefined => bolts[Math.floor(luck() * bolts.length)];
