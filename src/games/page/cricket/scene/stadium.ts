// What closes the ground in by night: a second tier full of people, the lamps on its rim, and the stars.
import {
  BackSide,
  BoxGeometry,
  BufferGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Object3D,
  Points,
  PointsMaterial,
  type Texture,
  TorusGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { crowd } from '../../../scene/crowd';
import { lerp, seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { heavyText, tex } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { PITCH_CENTRE_Z } from '../film';
import { around, toCentre } from './stands';

const SIDES = 60;
const TIER = { near: 52.4, far: 63, low: 9.4, high: 16, crowds: 7 };
const RIM_Y = 17.2;
const LAMPS_AT = [0.42, -0.42, 1.5, -1.5, 2.6, -2.6];
/**
 * An angle for around(), in radians: a little to the +x side of straight beyond the bowler,
 * between the two nearest lamps.
 */
const SCREEN_AT = 0.3;
/** The score on a wall of light, which hangs from the rim of the tier. */
export const SCREEN = {
  at: around(SCREEN_AT, TIER.near + 3.4, 13.6),
  yaw: toCentre(around(SCREEN_AT, 1)),
  size: 1.7,
};
const STARS = { count: 420, away: 280 };

/** A ring about the pitch, seen from inside. */
function ring(near: number, far: number, low: number, high: number, map: Texture | null, color = '#ffffff'): Mesh {
  // The cylinder takes its top radius first, so far is the upper edge: the tier leans outwards,
  // while equal radii make an upright wall. It is centred on its own middle, hence the mean of low
  // and high as its height: 12.7 for the tier.
  const shape = new CylinderGeometry(far, near, high - low, SIDES, 1, true);
  const mesh = new Mesh(shape, new MeshBasicMaterial({ map, color, side: BackSide }));
  mesh.position.set(0, (low + high) / 2, PITCH_CENTRE_Z);
  return mesh;
}

/** Letters of light along the front of the tier. */
function ribbon(): Texture {
  // Each word has 256 of the 1024 pixels, with centres from 128 to 896. Seen from inside, a
  // cylinder's picture is mirrored, and the negative count across turns the letters round again.
  const words = tex(1024, 64, (pen, width, height) => {
    pen.fillStyle = '#0a1238';
    pen.fillRect(0, 0, width, height);
    for (const place of range(0, 3))
      heavyText(
        pen,
        place % 2 ? 'HOWZAT!' : 'PLIX',
        (place + 0.5) * 256,
        35,
        46,
        place % 2 ? '#ffffff' : '#ffd400',
        false,
      );
  }).tiled(-9, 1);
  return words;
}

/**
 * The fixed seed gives the same sky each time. Each star is a unit direction stretched to 280, and
 * the power 1.6 crowds them towards the horizon: a draw of 0.5 gives up = 0.12 + 0.88 * 0.33 =
 * 0.41, so a height of about 115. The least, 0.12, is 33.6, still above the rim.
 */
function stars(): Points {
  const random = seededRandom(5);
  const places = range(1, STARS.count).flatMap(() => {
    const [turn, up] = [2 * Math.PI * random(), lerp(0.12, 1, random() ** 1.6)];
    const across = Math.sqrt(1 - up * up);
    return [across * Math.sin(turn), up, across * Math.cos(turn)].map((way) => way * STARS.away);
  });
  const shape = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places, 3));
  // Without attenuation the size is in pixels, whatever the distance.
  const light = { color: '#dfe8ff', size: 1.9, sizeAttenuation: false, transparent: true, opacity: 0.85, fog: false };
  const sky = new Points(shape, new PointsMaterial({ ...light, depthWrite: false }));
  sky.frustumCulled = false;
  sky.renderOrder = -9;
  return sky;
}

function floodlights(): Object3D[] {
  const masts = LAMPS_AT.map((angle) => {
    const { x, z } = around(angle, TIER.far + 1);
    return new CylinderGeometry(0.35, 0.5, 8, 8).translate(x, RIM_Y - 2, z);
  });
  const panels = LAMPS_AT.map((angle) => {
    const { x, z } = around(angle, TIER.far + 0.4);
    // Turned before it is moved, because rotateY after the shift would swing the panel round the
    // origin.
    return new BoxGeometry(9, 3.6, 0.5).rotateY(toCentre(around(angle, TIER.far))).translate(x, RIM_Y + 3.4, z);
  });
  const lit = new MeshBasicMaterial({ color: '#fffbe6', fog: false, toneMapped: false });
  const halos = LAMPS_AT.map((angle) => {
    const halo = glow('#cfdcff', 20, 0.4);
    // Nearer the pitch than the tier's front edge, 50.4 against 52.4, so the tier stands behind
    // the glow.
    halo.position.copy(around(angle, TIER.near - 2, RIM_Y + 2.4));
    return halo;
  });
  return [merged(masts, new MeshLambertMaterial({ color: '#39404c' })), merged(panels, lit), ...halos];
}

function bigScreen(): Object3D {
  const { at, yaw, size } = SCREEN;
  const [width, height] = [8 * size, 4 * size];
  const legs = [-0.36, 0.36].map((side) =>
    new CylinderGeometry(0.3, 0.3, 8, 8).translate(side * width, -height / 2 - 3.4, -0.8),
  );
  // The box's front is at z = -0.15, which leaves the plane of SCREEN.at free before it. The legs
  // reach up to -2.8, past the box's lower edge at -3.85, so no gap shows.
  const frame = merged(
    [new BoxGeometry(width + 0.9, height + 0.9, 0.7).translate(0, 0, -0.5), ...legs],
    new MeshLambertMaterial({ color: '#1a2140', emissive: '#0c1230' }),
  );
  frame.position.copy(at);
  frame.rotation.y = yaw;
  return frame;
}

/**
 * The rings share their edges, so the wall has no gaps: dark from 0 to 7.8, letters to 9.4, the
 * crowd to 16, then a plain band up to the rim at 17.2. Change a height in TIER and the neighbours
 * follow, except that RIM_Y must stay above TIER.high.
 */
export function stadium(): Object3D[] {
  const rim = new Mesh(
    new TorusGeometry(TIER.far, 0.16, 5, SIDES).rotateX(Math.PI / 2),
    new MeshBasicMaterial({ color: '#9fc4ff', toneMapped: false, fog: false }),
  );
  rim.position.set(0, RIM_Y, PITCH_CENTRE_Z);
  return [
    stars(),
    ring(TIER.near, TIER.far, TIER.low, TIER.high, crowd().tiled(-TIER.crowds, 1), '#c4cdea'),
    ring(TIER.near, TIER.near, TIER.low - 1.6, TIER.low, ribbon()),
    ring(TIER.near, TIER.near, 0, TIER.low - 1.6, null, '#0d1530'),
    ring(TIER.far, TIER.far, TIER.high, RIM_Y, null, '#18224a'),
    rim,
    bigScreen(),
    ...floodlights(),
  ];
}
