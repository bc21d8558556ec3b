// The ring's name plate, drawn: the model's own lettering would be too coarse.
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  MathUtils,
  Mesh,
  MeshStandardMaterial,
  SRGBColorSpace,
} from 'three';
import { range } from '../common/numbers';

const RADIUS = { inner: 333.5, outer: 362.5 };
const HALF_ANGLE = MathUtils.degToRad(12.7);
const DEPTH = 34.9;
const SEGMENTS = 64;
const WIDTH = 2048;
const HEIGHT = Math.round((WIDTH * (RADIUS.outer - RADIUS.inner)) / (2 * HALF_ANGLE * 348));
const LIME = '#a4e400';

function plate(): BufferGeometry {
  const positions: number[] = [];
  const uvs: number[] = [];
  const faces: number[] = [];
  for (const step of range(0, SEGMENTS)) {
    const share = step / SEGMENTS;
    const angle = Math.PI / 2 + HALF_ANGLE * (1 - 2 * share);
    for (const [v, radius] of [RADIUS.inner, RADIUS.outer].entries()) {
      positions.push(radius * Math.cos(angle), radius * Math.sin(angle), DEPTH);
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
  border: string;
  name: string;
  bar: string;
  games: string;
}

const PAINT: Ink = { ground: '#24272b', border: '#4a4f57', name: '#f5f2e9', bar: LIME, games: '#c9ccc4' };
const GLOW: Ink = { ground: '#000', border: '#000', name: '#8f8d86', bar: LIME, games: '#5e605b' };

function draw(brush: CanvasRenderingContext2D, ink: Ink): void {
  brush.fillStyle = ink.ground;
  brush.fillRect(0, 0, WIDTH, HEIGHT);
  brush.strokeStyle = ink.border;
  brush.lineWidth = 10;
  brush.strokeRect(14, 14, WIDTH - 28, HEIGHT - 28);

  const size = HEIGHT / 2;
  brush.textBaseline = 'alphabetic';
  brush.font = `${size}px "Archivo Black", "Arial Black", sans-serif`;
  const width = brush.measureText('PLIX').width;
  const left = (WIDTH - width) / 2;
  brush.fillStyle = ink.name;
  brush.fillText('PLIX', left, HEIGHT * 0.54);
  brush.fillStyle = ink.bar;
  brush.fillRect(left, HEIGHT * 0.6, width, HEIGHT * 0.045);

  brush.fillStyle = ink.games;
  brush.font = `700 ${HEIGHT * 0.17}px "JetBrains Mono Variable", monospace`;
  const letters = [...'GAMES'];
  const letterWidth = brush.measureText('G').width;
  for (const [index, letter] of letters.entries()) {
    brush.fillText(letter, left + ((width - letterWidth) * index) / (letters.length - 1), HEIGHT * 0.83);
  }
}

function picture(ink: Ink): { texture: CanvasTexture; paint(): void } {
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  const brush = canvas.getContext('2d');
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 8;
  const paint = () => {
    if (brush) draw(brush, ink);
    texture.needsUpdate = true;
  };
  paint();
  return { texture, paint };
}

export function namePlate(): Mesh {
  const pictures = [picture(PAINT), picture(GLOW)] as const;
  const faces = ['60px "Archivo Black"', '700 60px "JetBrains Mono Variable"'].map((face) => document.fonts.load(face));
  void Promise.all(faces).then(() => pictures.forEach(({ paint }) => void paint()));
  const material = new MeshStandardMaterial({
    map: pictures[0].texture,
    emissive: '#fff',
    emissiveMap: pictures[1].texture,
    emissiveIntensity: 0.55,
    roughness: 0.42,
    metalness: 0.12,
    polygonOffset: true,
    polygonOffsetFactor: -2,
    polygonOffsetUnits: -2,
  });
  return new Mesh(plate(), material);
}
