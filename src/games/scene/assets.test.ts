/*
 * Checks how packed models are turned into GLB containers, loaded, sized and rigged. Small
 * hand-made inputs pin the byte layout and the handling of failures, and then each shipped model
 * found on disk goes through the real reader. The fitting tests measure a known model to confirm
 * its size, its front and that the source is left unscaled. Globals replaced by a test are
 * restored after it, so tests do not affect one another.
 */
import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { Box3, Vector3 } from 'three';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { loadAssets, toGlb } from './assets';
import { buildRigCharacter } from './rig/builder';
import { fit, frontAt } from './shapes';
import { readModel, readPacked, SOLDIER } from './test-models';

const LAB = 'src/games/lab';
/**
 * Paths come back relative to LAB and are joined to it again. The unescaped dot after -assets also
 * matches either kind of path separator.
 */
const SHIPPED = readdirSync(LAB, { recursive: true, encoding: 'utf8' })
  .filter((path) => /-assets.\w+\.json$/.test(path))
  .map((path) => join(LAB, path));

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('a packed model', () => {
  it('becomes a container whose chunks are padded by bytes, not letters', () => {
    const glb = Buffer.from(toGlb({ gltf: { a: 'é' }, bin: btoa('\x01\x02\x03\x04\xff') }));
    expect(glb.toString('latin1', 0, 4)).toBe('glTF');
    // The JSON has 9 letters but 10 bytes, because é takes two, and is padded to 12 with spaces.
    // The 5 binary bytes are padded to 8 with zeros. With a 12-byte header and two 8-byte chunk
    // headers that makes 12 + 8 + 12 + 8 + 8 = 48.
    expect([4, 8, 12, 32].map((at) => glb.readUInt32LE(at))).toEqual([2, 48, 12, 8]);
    expect(glb.toString('utf8', 16, 32)).toBe('JSON{"a":"é"}  ');
    expect(glb.toString('latin1', 36)).toBe('BIN\0\x01\x02\x03\x04\xff\0\0\0');
  });

  it('that is missing or broken is named in a warning, and the others arrive', async () => {
    const { gltf, bin } = readPacked(SOLDIER);
    // The broken file lacks its bin, and gone is not in the map, so the stub answers 404. The good
    // one gets a single empty material, which refers to no picture.
    const files = new Map([
      ['here/good.json', Response.json({ gltf: { ...gltf, materials: [{}] }, bin })],
      ['here/broken.json', Response.json({ gltf })],
    ]);
    vi.stubGlobal('fetch', async (url: string) => files.get(url) ?? new Response('', { status: 404 }));
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { models } = await loadAssets('here/', ['broken', 'good', 'gone'], []);
    expect([...models.keys()]).toEqual(['good']);
    // Sorted so that the order in which the failures arrive does not matter.
    expect(warn.mock.calls.map(([text, error]) => [text.split(' ').at(-1), error.message]).sort()).toEqual([
      ['broken', 'not a packed model'],
      ['gone', 'asset gone 404'],
    ]);
  });

  it.each(SHIPPED)('%s has its pictures beside it, and can be sized or rigged', async (path) => {
    const { gltf } = readPacked(path);
    expect(gltf.extensionsRequired).toEqual(['KHR_mesh_quantization', 'EXT_texture_webp']);
    for (const { uri } of gltf.images) expect(existsSync(join(dirname(path), uri)), uri).toBe(true);
    const model = await readModel(path);
    // Skinned models are tested by building a rig and return early; the size checks below are for
    // the rest.
    if (gltf.skins) {
      expect(buildRigCharacter(model, 0).rig.list.length).toBeGreaterThanOrEqual(22);
      return;
    }
    const box = new Box3().setFromObject(fit(model, 3), true);
    const { x, z } = box.getCenter(new Vector3());
    // Fitted to 3, a model must be 3 wide, stand on y = 0 and be centred in x and z.
    expect([box.max.x - box.min.x, box.min.y, x, z]).toEqual([3, 0, 0, 0].map((value) => expect.closeTo(value, 2)));
  });
});

describe('fitting', () => {
  const post = () => readModel(join(dirname(SOLDIER), 'markerpost.json'));

  it('sizes by height or stretches the depth, and leaves the model as it was', async () => {
    const model = await post();
    const { size } = fit(model, 2, { along: 'y' });
    expect(size.y).toBeCloseTo(2);
    // Asking for the width the first fit produced gives the same scale, so the depth factor alone
    // accounts for the difference in z.
    expect(fit(model, size.x, { depth: 1.6 }).size.z).toBeCloseTo(1.6 * size.z);
    expect(model.scale.toArray()).toEqual([1, 1, 1]);
  });

  it('finds the front of a board in the middle of its face, where it has no corners', async () => {
    const fitted = fit(await post(), 1.59);
    expect(frontAt(fitted, 0.421 * fitted.size.y)).toBeCloseTo(0.22);
  });
});
