// The ring's name plates, drawn: the model's own lettering would be too coarse. One on either side, since the ring turns.
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  Mesh,
  MeshStandardMaterial,
  SRGBColorSpace,
  type Texture,
} from 'three';
import { range } from '../common/numbers';
import { BADGE, RING_RADIUS } from './sizes';

/** Of the badge's metal that stays to be seen round a plate. */
const RIM = 4;
const OUTER = BADGE.outer - RIM;
/**
 * RIM is a length, so dividing it by the radius makes it an angle: 0.27 - 4 / 402 is about 0.26
 * radians.
 */
const HALF_ANGLE = BADGE.halfAngle - RIM / BADGE.outer;
const SEGMENTS = 48;
const WIDTH = 1024;
const LIME = '#a4e400';

interface Side {
  /** Where its plate begins, above the ring's middle. */
  inner: number;
  z: number;
  /** 1 looks forwards, -1 backwards. */
  looks: 1 | -1;
  draw(brush: CanvasRenderingContext2D, height: number, ink: Ink): void;
}

/**
 * Builds the plate as a curved strip between two radii. Each step adds an inner and an outer
 * corner; the last step adds its two but no faces, since no further pair follows to join them to.
 */
function plate({ inner, z, looks }: Side): BufferGeometry {
  const positions: number[] = [];
  const uvs: number[] = [];
  const faces: number[] = [];
  for (const step of range(0, SEGMENTS)) {
    const share = step / SEGMENTS;
    // Sweeps from left to right as the viewer on that side sees it. With looks at -1 the sweep is
    // mirrored, so the words still read the right way and the same corner order makes faces that
    // point backwards.
    const angle = Math.PI / 2 + looks * HALF_ANGLE * (1 - 2 * share);
    for (const [v, radius] of [inner, OUTER].entries()) {
      positions.push(radius * Math.cos(angle), radius * Math.sin(angle), z);
      uvs.push(share, v);
    }
    const corner = step * 2;
    if (step < SEGMENTS) faces.push(corner, corner + 2, corner + 1, corner + 1, corner + 2, corner + 3);
  }
  const geometry = new BufferGeometry().setIndex(faces);
  geometry.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  geometry.setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
  geometry.computeVertexNormals();
  return geometry;
}

interface Ink {
  ground: string;
  name: string;
  games: string;
}

const PAINT: Ink = { ground: '#0b0d0f', name: '#f5f2e9', games: LIME };
/**
 * Black gives off no light in an emissive map, so just the letters glow.
 */
const GLOW: Ink = { ground: '#000', name: '#f5f2e9', games: LIME };

const nameFont = (size: number) => `${size}px "Archivo Black", "Arial Black", sans-serif`;

function drawFront(brush: CanvasRenderingContext2D, height: number, ink: Ink): void {
  brush.font = nameFont(height * 0.78);
  brush.fillStyle = ink.name;
  brush.fillText('PLIX', WIDTH / 2, height * 0.64);
  // Measured before the font changes, because the small word is spread to this width.
  const width = brush.measureText('PLIX').width;

  brush.font = `700 ${height * 0.21}px "JetBrains Mono Variable", monospace`;
  brush.fillStyle = ink.games;
  const letters = [...'GAMES'];
  const letterWidth = brush.measureText('G').width;
  for (const [index, letter] of letters.entries()) {
    // Runs from -0.5 at the first letter to 0.5 at the last, so the small word ends where the big
    // one does. The second of five letters gets (1 - 2) / 4 = -0.25.
    const along = (index - (letters.length - 1) / 2) / (letters.length - 1);
    brush.fillText(letter, WIDTH / 2 + (width - letterWidth) * along, height * 0.9);
  }
}

function drawBack(brush: CanvasRenderingContext2D, height: number, ink: Ink): void {
  brush.font = nameFont(height * 0.8);
  const wide = (word: string) => brush.measureText(word).width;
  brush.fillStyle = ink.name;
  // Both x values are the middles of words, since paint centres the text. Each word moves aside by
  // half the other's width.
  brush.fillText('PLIX', (WIDTH - wide('GAMES')) / 2, height * 0.78);
  brush.fillStyle = ink.games;
  brush.fillText('GAMES', (WIDTH + wide('PLIX ')) / 2, height * 0.78);
}

const SIDES: Side[] = [
  { inner: BADGE.inner + RIM, z: BADGE.face, looks: 1, draw: drawFront },
  { inner: RING_RADIUS + 1, z: BADGE.back, looks: -1, draw: drawBack },
];

function picture({ inner, draw }: Side, ink: Ink): { texture: Texture; paint(): void } {
  // Depth over the arc's mean length, so that letters are not stretched. For the front that is
  // 1024 * 65 / (0.26 * 731), about 350 pixels.
  const height = Math.round((WIDTH * (OUTER - inner)) / (HALF_ANGLE * (OUTER + inner)));
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height });
  const brush = canvas.getContext('2d');
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 8;
  const paint = () => {
    if (!brush) return;
    brush.textAlign = 'center';
    brush.fillStyle = ink.ground;
    brush.fillRect(0, 0, WIDTH, height);
    draw(brush, height, ink);
    // three.js uploads a canvas again only when this is set, which the second painting depends on.
    texture.needsUpdate = true;
  };
  paint();
  return { texture, paint };
}

export function namePlates(): Mesh[] {
  const faces = ['60px "Archivo Black"', '700 60px "JetBrains Mono Variable"'].map((face) => document.fonts.load(face));
  return SIDES.map((side) => {
    const [paint, glow] = [picture(side, PAINT), picture(side, GLOW)];
    // Text already on a canvas does not change when its font arrives, so both pictures are painted
    // once more.
    void Promise.all(faces).then(() => [paint, glow].forEach((each) => void each.paint()));
    // White emissive lets the glow picture's own colours through. The polygon offset pulls the
    // plate forwards in depth, so that it does not flicker against metal in the same plane.
    const material = new MeshStandardMaterial({
      map: paint.texture,
      emissive: '#fff',
      emissiveMap: glow.texture,
      emissiveIntensity: 0.55,
      roughness: 0.6,
      metalness: 0.12,
      polygonOffset: true,
      polygonOffsetFactor: -2,
      polygonOffsetUnits: -2,
    });
    return new Mesh(plate(side), material);
  });
}
