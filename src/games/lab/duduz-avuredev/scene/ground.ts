/*
 * Paints a round cobbled square on a canvas and lays it over a wide flat plane. `cobbles` picks
 * the resolution, and `paint` layers base colour, stones, a brass disc, dark spots at the lamps'
 * feet and a dusk that closes in from outside. World and picture share one mapping: the origin is
 * the picture's middle and `scale` is pixels per unit, so world x and z serve as canvas x and y.
 */
import { type CanvasTexture, Mesh, MeshStandardMaterial, PlaneGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { type Painting, type Pen, softDisc, tex, withStops } from '../../../scene/painting';
import { FAR_Z, FEET } from './layout';

/** Units that are painted, and how much of them is paved. Beyond, the last colour goes on. */
const SIZE = 58;
const WIDTH = 240;
const PAVED = 26;
const RING_STEP = 0.46;
const STONE = 0.62;

/** Stones under the lamps are warm, those in the middle pale, all others blue. */
function stoneColour(radius: number, light: number): string {
  // Rings start at 0.75 and grow by 0.46, so this catches those at 7.19, 7.65, 8.11 and 8.57.
  if (Math.abs(radius - 7.8) < 0.78) return `hsl(34 34% ${46 + 14 * light}%)`;
  if (radius < 1.9) return `hsl(228 26% ${52 + 12 * light}%)`;
  return `hsl(${228 + 10 * light} 24% ${33 + 13 * light}%)`;
}

function pave(pen: Pen, scale: number): void {
  const random = seededRandom(7);
  pen.lineCap = 'butt';
  for (const ring of range(0, Math.floor((PAVED - 0.75) / RING_STEP))) {
    const radius = 0.75 + ring * RING_STEP;
    const stones = Math.max(6, Math.round((2 * Math.PI * radius) / STONE));
    // Ring offsets and stone shades draw on one seeded sequence, so an extra call to `random`
    // changes all stones after it.
    const first = 2 * Math.PI * random();
    const share = (2 * Math.PI) / stones;
    for (const stone of range(0, stones - 1)) {
      const from = first + stone * share;
      const light = random();
      const arc = (at: number, wide: number, colour: string) => {
        pen.beginPath();
        // The last tenth of the share stays open as the joint, about 0.06 units. Round line caps
        // would close it.
        pen.arc(0, 0, at * scale, from, from + 0.9 * share);
        pen.lineWidth = wide * scale;
        pen.strokeStyle = colour;
        pen.stroke();
      };
      arc(radius, 0.4, stoneColour(radius, light));
      arc(radius - 0.14, 0.08, 'rgba(255, 255, 255, 0.09)');
    }
  }
}

function paint(size: number): Painting {
  const scale = size / SIZE;
  return tex(size, size, (pen) => {
    pen.fillStyle = '#2c3058';
    pen.fillRect(0, 0, size, size);
    pen.translate(size / 2, size / 2);
    pave(pen, scale);
    const brass = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 0.7 * scale), [
      [0, '#ffe7a0'],
      [0.8, '#c99036'],
      [1, '#6b4a1c'],
    ]);
    pen.beginPath();
    pen.arc(0, 0, 0.7 * scale, 0, 7);
    pen.fillStyle = brass;
    pen.fill();
    for (const { x, z } of FEET) softDisc(pen, x * scale, z * scale, 0.95 * scale, '8, 9, 30', 0.7);
    const dusk = withStops(pen.createRadialGradient(0, 0, 8 * scale, 0, 0, 25 * scale), [
      [0, 'rgba(22, 24, 64, 0)'],
      [1, 'rgb(22, 24, 64)'],
    ]);
    // Has to come last: it is opaque from radius 25 on, so the paving's end vanishes and the
    // picture's border has a single colour.
    pen.fillStyle = dusk;
    pen.fillRect(-size / 2, -size / 2, size, size);
  });
}

/** Cobbles in rings, as the lamps stand. Behind the houses the ground ends, where the sky's picture begins. */
export function cobbles(light: boolean): Mesh<PlaneGeometry, MeshStandardMaterial> {
  const map: CanvasTexture = paint(light ? 1024 : 2048);
  const plane = new PlaneGeometry(WIDTH, SIZE).rotateX(-Math.PI / 2).translate(0, 0, FAR_Z + SIZE / 2);
  const [places, uv] = [plane.getAttribute('position'), plane.getAttribute('uv')];
  for (let at = 0; at < places.count; at++) {
    // Reads places already turned and moved. x = 29 gives u = 1, and the plane's edge at x = 120
    // about 2.57, where clamping repeats the border colour.
    uv.setXY(at, 0.5 + places.getX(at) / SIZE, 0.5 - places.getZ(at) / SIZE);
  }
  const ground = new Mesh(plane, new MeshStandardMaterial({ map, roughness: 0.82 }));
  ground.receiveShadow = true;
  return ground;
}
