// For tests: the shipped models, read from disk. Their pictures need a browser and are left out.
import { readFileSync } from 'node:fs';
import type { Object3D } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { toGlb } from './assets';

export const SOLDIER = 'src/games/lab/dazirererede/dazirererede-assets/soldier.json';

export const readPacked = (path: string) => JSON.parse(readFileSync(path, 'utf8'));

export async function readModel(path: string): Promise<Object3D> {
  const { gltf, bin } = readPacked(path);
  const { scene } = await new GLTFLoader().parseAsync(toGlb({ gltf: { ...gltf, materials: [{}] }, bin }), '');
  return scene;
}
