// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { mount, setStage } from '../../scene/test-stage';
import { createGate, type GateScene } from './scene';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

const ASSETS = 'src/games/lab/dazirererede/dazirererede-assets/';
let stage: ReturnType<typeof setStage>;
let heard: string[] = [];

beforeEach(() => {
  heard = [];
  stage = setStage();
});

afterEach(() => {
  vi.restoreAllMocks();
});

const open = (options: Parameters<typeof createGate>[1] = {}) =>
  createGate(mount, {
    base: ASSETS,
    manual: true,
    onHeave: (size) => heard.push(`heave ${size}`),
    onSlip: (team) => heard.push(`slip ${team}`),
    onSmash: (team) => heard.push(`smash ${team}`),
    onDrum: () => heard.push('drum'),
    ...options,
  });

const people = ({ world }: GateScene) => world.getObjectsByProperty('isSkinnedMesh', true).length;

describe('the frame', () => {
  it('caps the pixel ratio, and draws at 960 × 540 in a mount without a size', async () => {
    expect((await open()).renderer.setDrawingBufferSize).toHaveBeenLastCalledWith(960, 540, 2);
    expect((await open({ maxDpr: 1.5 })).renderer.setDrawingBufferSize).toHaveBeenLastCalledWith(960, 540, 1.5);
  });

  it('steps by thirtieths when told to, and has no loop of its own then', async () => {
    const scene = await open();
    const update = vi.spyOn(scene, 'update');
    const stepsIn = (seconds: number) => {
      update.mockClear();
      scene.advance(seconds);
      return update.mock.calls.length;
    };
    expect([0, 1 / 30, 0.1].map(stepsIn)).toEqual([0, 1, 3]);
    expect(stage.frame(0)).toBe(false);
  });

  it('keeps time with its page, however slowly frames come', async () => {
    const scene = await open({ manual: false });
    for (const ms of [5000, 5900, 6300]) stage.frame(ms);
    expect(scene.t).toBeCloseTo(1.3);
    scene.speed = 3;
    stage.frame(6400);
    expect(scene.t).toBeCloseTo(1.6);
  });

  it('does not jump after a pause, outlives a frame that throws, and stops for good when disposed', async () => {
    const scene = await open({ manual: false });
    const frame = (ms: number) => {
      stage.frame(ms);
      return scene.t;
    };
    expect([5000, 5020, 7020].map(frame)).toEqual([0, 0.02, 0.07]);
    vi.mocked(scene.renderer.render).mockImplementationOnce(() => JSON.parse('{'));
    expect(() => frame(7030)).toThrow();
    expect(frame(7040)).toBeCloseTo(0.09);

    scene.later(0, () => heard.push('timer'));
    scene.dispose();
    expect(frame(7050)).toBeCloseTo(0.09);
    expect([stage.frame(7060), heard]).toEqual([false, []]);
    expect(scene.renderer.domElement.remove).toHaveBeenCalled();
  });

  it('fills a canvas that the browser has emptied, also while it is paused', async () => {
    const scene = await open({ manual: false });
    scene.pause();
    const { domElement, render } = scene.renderer;
    vi.mocked(render).mockClear();
    domElement.dispatchEvent(new Event('webglcontextlost'));
    domElement.dispatchEvent(new Event('webglcontextrestored'));
    expect(render).toHaveBeenCalledOnce();
  });

  it('plays on when a callback throws, and when no model has come', async () => {
    const scene = await open({ base: 'nowhere/', onHeave: () => JSON.parse('{') });
    expect([people(scene), scene.slip(0)]).toEqual([0, 0]);
    scene.advance(scene.push(0, 4) / 1000);
    expect(scene.run.pos).toBe(4);
    scene.finalHeave();
    scene.advance(scene.smash(0) / 1000);
    expect(heard).toContain('smash 0');
  });
});

describe('the siege', () => {
  it.each([
    { to: 2, options: {}, ms: 1100, size: 0 },
    { to: 3, options: {}, ms: 1250, size: 1 },
    { to: 6, options: { sweet: true }, ms: 1500, size: 2 },
    { to: 2, options: { bonus: true }, ms: 1400, size: 0 },
    { to: 24, options: { sweet: true }, ms: 1900, size: 2 },
    { to: 0, options: { amount: 5 }, ms: 1100, size: 1 },
  ])('pushes to $to with $options in $ms ms, the flag never beyond it', async ({ to, options, ms, size }) => {
    const scene = await open();
    const end = Math.min(to, 15);
    expect(scene.push(0, to, options)).toBe(ms);
    const path = range(1, ms / 20).map(() => {
      scene.update(0.02);
      return { x: scene.run.x, shown: scene.run.shownPos };
    });
    expect(Math.max(...path.map(({ shown }) => shown))).toBe(end);
    expect(Math.max(...path.map(({ x }) => x))).toBeGreaterThan(0.3);
    expect(scene.run.x).toBeCloseTo((end * 6.68) / 15);
    expect(heard).toEqual([`heave ${size}`]);
  });

  it('completes a running push before the next show, and turns round only for the other team', async () => {
    const scene = await open();
    expect([scene.setTurn(0), scene.setTurn(1)]).toEqual([0, 450]);
    scene.push(0, 5);
    scene.push(1, 2);
    expect(scene.run).toMatchObject({ pos: 5, turn: 1 });
    scene.celebrate(0, 'position');
    expect(scene.run).toMatchObject({ pos: 2, push: null });
  });

  it.each([
    { pos: -15, ms: 3150, hitS: 0.72 },
    { pos: 0, ms: 4500, hitS: 2.07 },
  ])('smashes from $pos in $ms ms', async ({ pos, ms, hitS }) => {
    const scene = await open();
    scene.set({ pos, turn: 0 });
    expect(scene.smash(1)).toBe(ms);
    scene.advance(hitS - 0.05);
    expect(heard).toEqual([]);
    scene.advance(0.1);
    expect(heard).toEqual(['smash 1']);
    scene.advance(4);
    expect(heard).toEqual(['smash 1']);
    expect(scene.run.x).toBeCloseTo(-6.68 - 0.7);
  });

  it.each([
    { light: false, everyone: 8, slips: [1700, 1700, 1700, 0] },
    { light: true, everyone: 4, slips: [1700, 1700, 0, 0] },
  ])('lets each of a team slip once at a time (light: $light)', async ({ light, everyone, slips }) => {
    const scene = await open({ light });
    expect(people(scene)).toBe(everyone);
    expect(slips.map(() => scene.slip(1))).toEqual(slips);
    scene.advance(1.7);
    expect(heard).toEqual(slips.filter(Boolean).map(() => 'slip 1'));
    expect(scene.slip(1)).toBe(1700);
  });

  it('tussles silently in the lobby, drums at dusk and falls silent in the hush', async () => {
    const scene = await open();
    scene.lobby();
    scene.advance(3.8);
    expect([scene.run.pos, heard]).toEqual([5, []]);
    scene.set({ pos: 0, turn: 0, final: true });
    scene.advance(5);
    expect(heard).toEqual(range(1, 13).map(() => 'drum'));
    scene.set({ pos: 0, turn: 0, sudden: true });
    scene.advance(5);
    expect(heard).toHaveLength(13);
  });

  it('leaves nothing of a win in sight or to be heard once it is taken back', async () => {
    const scene = await open();
    const inSight = () => {
      const ids: number[] = [];
      scene.world.traverseVisible(({ id }) => ids.push(id));
      return ids;
    };
    const before = inSight();
    scene.advance(scene.smash(0) / 1000);
    scene.advance(scene.celebrate(0, 'smash') / 1000);
    expect(inSight()).not.toEqual(before);
    scene.slip(0);
    heard = [];
    scene.set({ pos: 3, turn: 1 });
    scene.advance(4);
    expect(inSight()).toEqual(before);
    expect(scene.run).toMatchObject({ pos: 3, offset: 0, flip: 1 });
    expect(heard).toEqual([]);
  });
});
