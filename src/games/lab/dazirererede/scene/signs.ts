import { MeshLambertMaterial } from 'three';
import { range } from '../../../../common/numbers';
import { heavyText, type Painting, type Pen, trace, withStops } from '../../../scene/painting';
import type { ByTeam, Team } from '../state';
import { CREAM, GOLD, pushWay, RAM_TRAVEL } from './layout';

export const TRACK_BOARD_LENGTH = 2 * RAM_TRAVEL + 1.6;
const INK = '#3a2410';

/** Mostly its own glow, so that figures read the same by sun, torch and spotlight. */
export const sign = (map: Painting): MeshLambertMaterial =>
  new MeshLambertMaterial({ map, color: 0xb0b0b0, emissiveMap: map, emissive: 0xb8b8b8, alphaTest: 0.5 });

/** Fills the traced cloth, shaded towards its foot, inside a gold border. */
function hem(pen: Pen, color: string, borderPx: number): void {
  pen.closePath();
  pen.clip();
  pen.fillStyle = color;
  pen.fill();
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, pen.canvas.height), [
    [0, 'rgba(255, 255, 255, 0.1)'],
    [1, 'rgba(40, 0, 20, 0.2)'],
  ]);
  pen.fill();
  pen.strokeStyle = GOLD;
  pen.lineWidth = 2 * borderPx;
  pen.stroke();
}

function disc(pen: Pen, x: number, y: number, radius: number, color: string): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 2 * Math.PI);
  pen.fillStyle = color;
  pen.fill();
}

/** 128 × 384. */
export function drawBanner(pen: Pen, color: string): void {
  trace(pen, [0, 0, 128, 0, 128, 384, 64, 384 - 46, 0, 384]);
  hem(pen, color, 10);
  disc(pen, 64, 130, 30, GOLD);
  disc(pen, 64, 130, 17, color);
  pen.fillStyle = GOLD;
  pen.fillRect(34, 186, 60, 12);
}

/** 384 × 256. */
export function drawFlag(pen: Pen, colors: ByTeam<string>, distance: number, ahead: Team | null): void {
  trace(pen, [0, 0, 384, 0, 384, 256, 288, 216, 192, 256, 96, 216, 0, 256]);
  hem(pen, ahead === null ? CREAM : colors[ahead], 11);
  if (ahead === null) {
    heavyText(pen, String(distance), 192, 120, 190, INK, false);
    return;
  }
  const way = pushWay(ahead);
  heavyText(pen, String(distance), 192 - way * 26, 120, 190);
  trace(pen, [192 + way * 116, 72, 192 + way * 168, 116, 192 + way * 116, 160]);
  pen.fillStyle = GOLD;
  pen.fill();
}

/** 256 × 128, for the post at this track position. */
export function drawPlaque(pen: Pen, colors: ByTeam<string>, pos: number): void {
  const color = pos === 0 ? GOLD : colors[pos < 0 ? 0 : 1];
  pen.beginPath();
  pen.rect(24, 24, 208, 80);
  pen.lineJoin = 'round';
  pen.strokeStyle = CREAM;
  pen.lineWidth = 46;
  pen.stroke();
  pen.strokeStyle = pen.fillStyle = color;
  pen.lineWidth = 32;
  pen.stroke();
  pen.fill();
  heavyText(pen, String(Math.abs(pos)), 128, 68, 92, pos === 0 ? INK : '#fff', pos !== 0);
}

/** 2048 × 80. */
export function drawTrack(pen: Pen, colors: ByTeam<string>, len: number): void {
  const { width, height } = pen.canvas;
  const tickX = (pos: number) => width * (0.5 + (pos / len) * (RAM_TRAVEL / TRACK_BOARD_LENGTH));
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, width, 0), [
    [0.12, colors[0]],
    [0.47, '#d9bfa4'],
    [0.53, '#d9bfa4'],
    [0.88, colors[1]],
  ]);
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = INK;
  pen.fillRect(0, 0, width, 6);
  pen.fillRect(0, height - 6, width, 6);
  for (const pos of range(-len, len)) {
    const x = tickX(pos);
    pen.fillStyle = pos === 0 ? GOLD : CREAM;
    if (pos === 0) pen.fillRect(x - 6, 0, 12, height);
    else if (pos % 5) pen.fillRect(x - 2, 6, 4, 22);
    else pen.fillRect(x - 3.5, 0, 7, height);
  }
  // The board is taller than the picture's shape, so the figures are drawn wide to come out in proportion.
  const stretch = 1.5;
  pen.scale(stretch, 1);
  for (const pos of range(-len, len).filter((step) => step !== 0 && step % 5 === 0)) {
    const x = tickX(pos);
    const text = String(Math.abs(pos));
    heavyText(pen, text, (x - Math.sign(pos) * 12) / stretch - Math.sign(pos) * 15 * text.length, 49, 46);
  }
}
