import { range } from '../../../../common/numbers';
import { hashNoise as noise } from '../../../scene/easing';
import { type Painting, type Pen, softDisc, tex, trace, withStops } from '../../../scene/painting';

const hsl = (hue: number, saturation: number, lightness: number): string =>
  `hsl(${hue}, ${saturation}%, ${lightness}%)`;

function fillAll(pen: Pen, style: string): void {
  pen.fillStyle = style;
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
}

function stroke(pen: Pen, style: string, width: number): void {
  pen.strokeStyle = style;
  pen.lineWidth = width;
  pen.stroke();
}

export const stoneBlocks = (): Painting =>
  tex(256, 256, (pen, width, height) => {
    const [across, down] = [width / 3, height / 4];
    fillAll(pen, '#6a5748');
    pen.lineJoin = 'round';
    for (const row of range(0, 3)) {
      for (const column of range(-1, 2)) {
        const [x, y] = [(column + (row % 2) / 2) * across, row * down];
        const shade = noise((column + 3) % 3, row);
        const colour = hsl(28 + 10 * noise((column + 3) % 3, row, 1), 22, 56 + 13 * shade);
        pen.beginPath();
        pen.rect(x + 8, y + 8, across - 16, down - 16);
        pen.fillStyle = colour;
        pen.fill();
        stroke(pen, colour, 12);
        pen.fillStyle = 'rgba(255, 244, 220, 0.35)';
        pen.fillRect(x + 6, y + 3, across - 12, 4);
      }
    }
  });

/** One course, in the shadow of the one above. */
export const roofTiles = (): Painting =>
  tex(4, 32, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, '#707070'],
      [0.6, '#fff'],
    ]);
    pen.fillRect(0, 0, width, height);
  });

export const planks = (): Painting =>
  tex(256, 128, (pen, width, height) => {
    const across = width / 4;
    fillAll(pen, '#3d2413');
    for (const plank of range(0, 3)) {
      const x = plank * across;
      pen.fillStyle = hsl(26 + 6 * noise(plank, 2), 46, 42 + 11 * noise(plank, 5));
      pen.fillRect(x + 2, 0, across - 4, height);
      for (const line of range(1, 3)) {
        const grain = range(0, 16).flatMap((i) => [
          x + line * 16 + 3 * Math.sin(i * 0.7 + 9 * noise(plank, line)),
          i * 8,
        ]);
        trace(pen, grain);
        stroke(pen, 'rgba(60, 30, 10, 0.28)', 1.5);
      }
      for (const y of [7, height - 7]) softDisc(pen, x + across / 2, y, 4, '30, 22, 20');
    }
  });

export const rockStrata = (): Painting =>
  tex(512, 512, (pen, width, height) => {
    fillAll(pen, '#e9ddd0');
    for (const band of range(0, 25)) {
      const wave = (i: number) => 5 * Math.sin((i / 16) * 2 * Math.PI * (1 + (band % 3)) + 6 * noise(band, 1));
      trace(
        pen,
        range(-1, 17).flatMap((i) => [(i / 16) * width, ((band + 0.5) / 26) * height + wave(i)]),
      );
      stroke(
        pen,
        noise(band, 2) < 0.6 ? 'rgba(96, 66, 70, 0.12)' : 'rgba(255, 250, 235, 0.3)',
        3 + 12 * noise(band, 3),
      );
    }
    for (const crack of range(0, 21)) {
      const [x, y] = [noise(crack, 4) * width, noise(crack, 5) * (height - 70)];
      trace(
        pen,
        range(0, 5).flatMap((i) => [x + 14 * noise(crack, i, 6), y + i * 13]),
      );
      stroke(pen, 'rgba(70, 38, 30, 0.35)', 2);
    }
  });

/** Pale, to lie over the colours of grass, sand and leaves. */
export const tufts = (): Painting =>
  tex(256, 256, (pen, width, height) => {
    fillAll(pen, '#e4e4dc');
    pen.lineCap = 'round';
    for (const tuft of range(0, 219)) {
      const [x, y] = [8 + noise(tuft, 1) * (width - 16), 14 + noise(tuft, 2) * (height - 16)];
      trace(pen, [x - 5, y - 8, x - 2, y, x, y - 12, x + 2, y, x + 5, y - 7]);
      stroke(pen, tuft % 2 ? 'rgba(255, 255, 230, 0.7)' : 'rgba(60, 80, 50, 0.28)', 2.5);
    }
  });

/** The mist's shaded body as a share of its sunlit tops, in sRGB. */
export const MIST_SHADE = '246, 217, 208';

export const mistBank = (): Painting =>
  tex(512, 256, (pen, width, height) => {
    for (const blob of range(0, 45)) {
      const radius = 26 + 34 * noise(blob, 1);
      const [x, y] = [noise(blob, 2) * width, 62 + 2.7 * blob];
      for (const lap of [-width, 0, width]) {
        softDisc(pen, x + lap, y, radius, MIST_SHADE, 0.8);
        softDisc(pen, x + lap - 0.15 * radius, y - 0.3 * radius, 0.65 * radius, '255, 255, 255', 0.9);
      }
    }
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0.45, `rgba(${MIST_SHADE}, 0)`],
      [0.95, `rgb(${MIST_SHADE})`],
    ]);
    pen.fillRect(0, 0, width, height);
  });

/** What is left of a door: every plank has snapped off at a height of its own. */
export const breach = (): Painting =>
  tex(256, 320, (pen, width, height) => {
    const across = (width - 32) / 7;
    const stumps = range(0, 6).flatMap((plank) => {
      const x = 16 + plank * across;
      const y = 26 + 9 * (plank - 3) ** 2 + 46 * noise(plank, 7);
      const splinter = x + across * (0.25 + 0.5 * noise(plank, 8));
      return [x, y, splinter - 5, y + 6, splinter, y + 12 + 26 * noise(plank, 9), x + across, y - 8];
    });
    trace(pen, [22, height + 8, 10, 240, 26, 200, ...stumps, width - 28, 220, width - 12, 250, width - 24, height + 8]);
    pen.lineJoin = 'bevel';
    stroke(pen, '#c8935a', 11);
    stroke(pen, '#4a2a14', 5);
    pen.fillStyle = '#120a09';
    pen.fill();
    pen.clip();
    softDisc(pen, width / 2, height, 230, '255, 110, 30', 0.55);
  });

export const flame = (): Painting =>
  tex(64, 128, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createRadialGradient(32, 96, 2, 32, 80, 76), [
      [0, '#fffbe0'],
      [0.25, '#ffd24a'],
      [0.55, 'rgba(255, 110, 20, 0.9)'],
      [1, 'rgba(255, 60, 0, 0)'],
    ]);
    pen.moveTo(width / 2, 2);
    pen.bezierCurveTo(42, 44, 84, 112, width / 2, height - 4);
    pen.bezierCurveTo(-20, 112, 22, 44, width / 2, 2);
    pen.fill();
  });
