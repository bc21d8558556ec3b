import { DataTexture, LinearFilter, LinearMipmapLinearFilter, RepeatWrapping, RGFormat, Vector2 } from 'three';
import { clamp, range } from '../../../common/numbers';
import { seededRandom, smoothStep } from '../easing';

const TILE_PX = 256;

/** Clouds that tile, by adding ever finer lattices of random values. */
function cloudAt(lattice: readonly number[], cells: number, x: number, y: number): number {
  const [column, row] = [Math.floor(x * cells), Math.floor(y * cells)];
  const [u, v] = [smoothStep(x * cells - column), smoothStep(y * cells - row)];
  const at = (i: number, j: number) => lattice[((row + j) % cells) * cells + ((column + i) % cells)] ?? 0;
  const [near, far] = [at(0, 0) + (at(1, 0) - at(0, 0)) * u, at(0, 1) + (at(1, 1) - at(0, 1)) * u];
  return near + (far - near) * v;
}

/** How close a place is to the border between its two nearest stones, as light gathers between waves. */
function veinAt(stones: readonly Vector2[], cells: number, x: number, y: number): number {
  const [column, row] = [Math.floor(x * cells), Math.floor(y * cells)];
  let [nearest, second] = [9, 9];
  for (let j = -1; j <= 1; j++) {
    for (let i = -1; i <= 1; i++) {
      const stone = stones[((row + j + cells) % cells) * cells + ((column + i + cells) % cells)];
      if (!stone) continue;
      const distance = Math.hypot(column + i + stone.x - x * cells, row + j + stone.y - y * cells);
      if (distance < nearest) [nearest, second] = [distance, nearest];
      else if (distance < second) second = distance;
    }
  }
  return 1 - smoothStep((second - nearest) / 0.34);
}

/** GLSL for the light that waves gather on the ground below them. It wants the tile as `noise`, and `time`. */
export const VEINS = `
float veins(vec2 at) {
  vec2 drift = vec2(time * 0.012, time * 0.008);
  float bend = texture2D(noise, at * 0.05 - drift).r * 0.12;
  return min(texture2D(noise, at * 0.085 + drift + bend).g, texture2D(noise, at * 0.067 - drift * 1.3 - bend).g);
}`;

/** One small picture for all the noise of sea, fog and clouds: clouds in red, veins of light in green. */
export function noiseTile(): DataTexture {
  const random = seededRandom(11);
  const octaves = [4, 8, 16, 32].map((cells) => ({ cells, lattice: range(1, cells * cells).map(random) }));
  const cells = 7;
  const stones = range(1, cells * cells).map(() => new Vector2(random(), random()));
  const texels = new Uint8Array(TILE_PX * TILE_PX * 2);
  for (const index of range(0, TILE_PX * TILE_PX - 1)) {
    const [x, y] = [(index % TILE_PX) / TILE_PX, Math.floor(index / TILE_PX) / TILE_PX];
    let cloud = 0;
    let weight = 0.5;
    for (const octave of octaves) {
      cloud += weight * cloudAt(octave.lattice, octave.cells, x, y);
      weight /= 2;
    }
    texels[2 * index] = 255 * clamp(cloud / 0.9375, 0, 1);
    texels[2 * index + 1] = 255 * veinAt(stones, cells, x, y);
  }
  const tile = new DataTexture(texels, TILE_PX, TILE_PX, RGFormat);
  tile.wrapS = tile.wrapT = RepeatWrapping;
  tile.magFilter = LinearFilter;
  tile.minFilter = LinearMipmapLinearFilter;
  tile.generateMipmaps = true;
  tile.anisotropy = 4;
  tile.needsUpdate = true;
  return tile;
}
