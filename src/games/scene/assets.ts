/*
 * Fetches a scene's models and pictures side by side and hands back whatever arrived, keyed by the
 * names asked for. A model comes as JSON, is rebuilt in memory as a binary glTF container and then
 * parsed by three's own loader; a picture goes straight through the texture loader. An item that
 * fails is logged and left out, so callers must cope with a missing key.
 */
import { type Object3D, SRGBColorSpace, type Texture, TextureLoader } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { isRecord } from '../../common/guard';
import { firstMesh } from './shapes';

/** What arrived, by name. Whatever failed to load is simply absent. */
export interface Assets {
  models: ReadonlyMap<string, Object3D>;
  pictures: ReadonlyMap<string, Texture>;
}

const GLB_MAGIC = 0x46546c67;
const JSON_CHUNK = 0x4e4f534a;
const BIN_CHUNK = 0x004e4942;
const HEADER_BYTES = 12;
const CHUNK_HEADER_BYTES = 8;
const SPACE = 0x20;

/**
 * Chunks in the container end on four-byte boundaries: a length of 5 becomes 8, and 8 stays 8.
 */
const padded = (length: number): number => Math.ceil(length / 4) * 4;

/** Joins a packed model, a glTF document with its one buffer as Base64, into a binary glTF container. */
export function toGlb(packed: unknown): ArrayBuffer {
  if (!isRecord(packed) || !isRecord(packed.gltf) || typeof packed.bin !== 'string') {
    throw new Error('not a packed model');
  }
  const json = new TextEncoder().encode(JSON.stringify(packed.gltf));
  const bin = atob(packed.bin);
  // With 5 bytes of JSON and 3 of data, the JSON lies from 20 to 28, the data starts at 36 and the
  // whole takes 40 bytes.
  const jsonStart = HEADER_BYTES + CHUNK_HEADER_BYTES;
  const jsonEnd = jsonStart + padded(json.length);
  const binStart = jsonEnd + CHUNK_HEADER_BYTES;
  const bytes = new Uint8Array(binStart + padded(bin.length));
  const view = new DataView(bytes.buffer);
  const writeWords = (start: number, words: number[]) => {
    for (const [index, word] of words.entries()) view.setUint32(start + 4 * index, word, true);
  };

  writeWords(0, [GLB_MAGIC, 2, bytes.length, padded(json.length), JSON_CHUNK]);
  // JSON has to be padded with spaces, as zero bytes wouldn't parse. The data's padding is the
  // zeros a new array already holds.
  bytes.fill(SPACE, jsonStart, jsonEnd).set(json, jsonStart);
  writeWords(jsonEnd, [padded(bin.length), BIN_CHUNK]);
  // `atob` gives one character per byte, so each character code is the byte itself.
  for (let i = 0; i < bin.length; i++) bytes[binStart + i] = bin.charCodeAt(i);
  return bytes.buffer;
}

async function loadModel(base: string, name: string): Promise<Object3D> {
  const response = await fetch(`${base}${name}.json`);
  if (!response.ok) throw new Error(`asset ${name} ${response.status}`);
  const { scene } = await new GLTFLoader().parseAsync(toGlb(await response.json()), base);
  const paint = firstMesh(scene).material.map;
  if (paint) paint.anisotropy = 4;
  return scene;
}

async function loadPicture(base: string, file: string): Promise<Texture> {
  const picture = await new TextureLoader().loadAsync(base + file);
  // Without this the colours would be taken for linear light and come out too pale.
  picture.colorSpace = SRGBColorSpace;
  return picture;
}

async function loadEach<T>(names: readonly string[], load: (name: string) => Promise<T>): Promise<Map<string, T>> {
  const arrived = new Map<string, T>();
  await Promise.all(
    names.map(async (name) => {
      // Caught for each name, so that one failure can't reject the `Promise.all` and lose the
      // rest.
      try {
        arrived.set(name, await load(name));
      } catch (error) {
        console.warn(`scene goes without ${name}`, error);
      }
    }),
  );
  return arrived;
}

export async function loadAssets(
  base: string,
  models: readonly string[],
  pictures: readonly string[],
): Promise<Assets> {
  // Both batches start before either is awaited, so they load at the same time.
  const loadingModels = loadEach(models, (name) => loadModel(base, name));
  const loadingPictures = loadEach(pictures, (file) => loadPicture(base, file));
  return { models: await loadingModels, pictures: await loadingPictures };
}
