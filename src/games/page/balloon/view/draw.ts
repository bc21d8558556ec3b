// The 2D view's pictures. Their unit is the board's millimetre, with the origin at its centre.
import { clamp, range } from '../../../../common/numbers';
import { GOLD, SIDES } from '../look';
import { type Paint, SIZE } from '../paint';
import type { Balloon, Sky } from '../sky';

/** The picture is half as fine as the raster, which smooths its edges. */
export const PICTURE = SIZE / 2;
/**
 * Distance in the raster to the pixel five rows down and five columns right; subtracted, it leads
 * up and left.
 */
const RELIEF = 5 * SIZE + 5;
/**
 * Indexed by a pixel's value, where 0 is bare board.
 */
const RGB = [
  [0, 0, 0],
  [255, 79, 163],
  [47, 210, 122],
] as const;

/** Paint as a wet, raised layer: lit along its upper left edges, shaded along the lower right ones. */
export function drawPaint(pen: CanvasRenderingContext2D, image: ImageData, { pixels }: Paint): void {
  const { data } = image;
  for (let row = 0, to = 0; row < PICTURE; row++) {
    for (let column = 0; column < PICTURE; column++, to += 4) {
      // One picture pixel covers a block of two by two in the raster: row 3, column 4 starts at 6
      // * SIZE + 8.
      const from = 2 * row * SIZE + 2 * column;
      const [a, b, c, d] = [pixels[from], pixels[from + 1], pixels[from + SIZE], pixels[from + SIZE + 1]];
      const owner = a || b || c || d || 0;
      // Each painted pixel of the block adds 60 to the alpha, so a full block gets 240 and a lone
      // corner 60. Without an owner it is 0, which also hides the old colour that the next line
      // leaves in place.
      data[to + 3] = owner && 60 * ((a ? 1 : 0) + (b ? 1 : 0) + (c ? 1 : 0) + (d ? 1 : 0));
      if (!owner) continue;
      // A pixel is on an edge if the one five steps up and left has another owner or none. Light
      // wins where a thin strip has both edges.
      const lit = pixels[from - RELIEF] !== owner ? 85 : 0;
      const light = lit || (pixels[from + RELIEF] !== owner ? -60 : 0);
      const [red, green, blue] = RGB[owner as 1 | 2];
      // Image data clamps to 0 to 255, so 255 + 85 stays 255 and 47 - 60 becomes 0.
      data[to] = red + light;
      data[to + 1] = green + light;
      data[to + 2] = blue + light;
    }
  }
  pen.putImageData(image, 0, 0);
}

function drawBalloon(pen: CanvasRenderingContext2D, balloon: Balloon, wind: number): void {
  const { x, y, owner, size, sway } = balloon;
  const { colour, light, dark } = owner === 'gold' ? GOLD : SIDES[owner];
  const r = 17 * size;
  pen.save();
  // Fades between 204 and 228 mm from the centre along the farther axis: at 216 the alpha is 0.5.
  // Balloons thus vanish before the canvas ends.
  pen.globalAlpha = clamp((228 - Math.max(Math.abs(x), Math.abs(y))) / 24, 0, 1);
  // The board's y points up, the canvas's down.
  pen.translate(x, -y);
  pen.fillStyle = 'rgb(20 4 40 / 0.28)';
  pen.beginPath();
  // Drawn before the rotation, so the shadow keeps falling to the lower right however the balloon
  // tilts. An end angle of 7 is more than a full turn and closes the ellipse.
  pen.ellipse(7, 10, r, r * 1.12, 0, 0, 7);
  pen.fill();
  pen.rotate(0.07 * Math.sin(1.3 * sway) + 0.25 * wind);
  pen.strokeStyle = 'rgb(255 255 255 / 0.85)';
  pen.lineWidth = 1.1;
  pen.beginPath();
  pen.moveTo(0, r * 1.3);
  const wave = 5 * Math.sin(2 * sway);
  pen.bezierCurveTo(wave, r * 1.7, -wave - 12 * wind, r * 2.1, wave / 2 - 20 * wind, r * 2.6);
  pen.stroke();
  pen.fillStyle = dark;
  pen.beginPath();
  pen.moveTo(0, r * 1.1);
  pen.lineTo(r * 0.2, r * 1.38);
  pen.lineTo(-r * 0.2, r * 1.38);
  pen.fill();
  const skin = pen.createRadialGradient(-r * 0.35, -r * 0.45, r * 0.05, 0, 0, r * 1.25);
  skin.addColorStop(0, light);
  skin.addColorStop(0.45, colour);
  skin.addColorStop(1, dark);
  if (owner === 'gold') {
    pen.shadowColor = GOLD.colour;
    pen.shadowBlur = 24;
  }
  pen.fillStyle = skin;
  pen.beginPath();
  pen.moveTo(0, r * 1.2);
  pen.bezierCurveTo(-r * 0.55, r * 0.95, -r, r * 0.4, -r, -r * 0.1);
  pen.bezierCurveTo(-r, -r * 0.75, -r * 0.55, -r * 1.12, 0, -r * 1.12);
  pen.bezierCurveTo(r * 0.55, -r * 1.12, r, -r * 0.75, r, -r * 0.1);
  pen.bezierCurveTo(r, r * 0.4, r * 0.55, r * 0.95, 0, r * 1.2);
  pen.fill();
  // Ends the golden glow, which would otherwise surround the highlight as well.
  pen.shadowBlur = 0;
  pen.strokeStyle = 'rgb(255 255 255 / 0.8)';
  pen.lineWidth = r * 0.16;
  pen.lineCap = 'round';
  pen.beginPath();
  pen.arc(0, -r * 0.1, r * 0.7, 3.35, 4.2);
  pen.stroke();
  pen.restore();
}

function drawWind(pen: CanvasRenderingContext2D, wind: number, seconds: number): void {
  if (Math.abs(wind) < 0.15) return;
  pen.strokeStyle = `rgb(255 255 255 / ${Math.min(0.5, Math.abs(wind) * 0.5)})`;
  pen.lineWidth = 1.6;
  // The streaks share one path and one stroke, so their half-clear white doesn't add up where they
  // cross.
  pen.beginPath();
  for (const streak of range(0, 13)) {
    // Runs from -280 to 280 and starts over, faster for higher streaks. Streak 1 after 2 seconds:
    // 566 + 97 = 663, which wraps to 103 and gives -177.
    const way = ((seconds * (260 + 23 * streak) + 97 * streak) % 560) - 280;
    const x = way * Math.sign(wind);
    const y = ((streak * 83) % 380) - 190;
    pen.moveTo(x, y);
    pen.quadraticCurveTo(x + 25, y - 5, x + 50, y);
  }
  pen.stroke();
}

function drawCloud(pen: CanvasRenderingContext2D, crossed: number): void {
  const x = -165 + 330 * crossed;
  pen.globalAlpha = clamp(8 * Math.min(crossed, 1 - crossed), 0, 1);
  pen.strokeStyle = '#9fd8ff';
  pen.lineWidth = 2;
  pen.beginPath();
  for (const drop of range(0, 39)) {
    // The fall follows the cloud's way and not the clock, so the drops stand still if the cloud
    // does. They wrap at 330, nearly six times in one crossing.
    const fall = (drop * 61 + crossed * 1900) % 330;
    const from = x - 62 + ((drop * 37) % 124) - fall * 0.12;
    pen.moveTo(from, -150 + fall);
    pen.lineTo(from - 1.5, -138 + fall);
  }
  pen.stroke();
  for (const [dx, dy, r] of PUFFS) {
    const puff = pen.createRadialGradient(x + dx - r * 0.3, dy - r * 0.5, 0, x + dx, dy, r);
    puff.addColorStop(0, '#ffffff');
    puff.addColorStop(1, '#a9b4d0');
    pen.fillStyle = puff;
    pen.beginPath();
    pen.arc(x + dx, dy, r, 0, 7);
    pen.fill();
  }
  // No save and restore here, so the alpha is put back by hand; the next frame's wind would
  // otherwise be drawn faded.
  pen.globalAlpha = 1;
}

/**
 * Offset from the cloud's middle across, height and radius, in the order they are painted, later
 * ones on top.
 */
const PUFFS = [
  [-58, -160, 22],
  [58, -160, 24],
  [-34, -176, 30],
  [32, -178, 32],
  [0, -190, 36],
  [-18, -160, 28],
  [20, -158, 28],
] as const;

/**
 * Later drawings cover earlier ones: wind lies under the balloons, newer balloons over older ones,
 * and the cloud over all. A cloud of 0 is one just setting out, so only null skips it.
 */
export function drawSky(pen: CanvasRenderingContext2D, sky: Sky, cloud: number | null, seconds: number): void {
  drawWind(pen, sky.wind, seconds);
  for (const balloon of sky.balloons) drawBalloon(pen, balloon, sky.wind);
  for (const balloon of sky.party) drawBalloon(pen, balloon, sky.wind);
  if (cloud !== null) drawCloud(pen, cloud);
}
