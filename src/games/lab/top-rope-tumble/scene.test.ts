/*
 * Plays whole moves on a scene whose drawing is replaced, and checks where the wrestlers end up.
 * `open` starts a match, the tests call moves and advance the clock by hand, then read the
 * wrestlers back from the scene graph. `heard` is shared between tests and emptied by `open`, so
 * each test opens its own scene first.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { mount, setStage } from '../../scene/test-stage';
import { createTopRope, type TopRopeScene } from './scene';
import { RING } from './scene/layout';
import { Wrestler } from './scene/wrestler';

// Vitest lifts this call above the imports, so the factory has to import its helper itself.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const SET = { stamina: 3, rungTarget: 2 };
let heard: string[] = [];

async function open(players: number): Promise<TopRopeScene> {
  heard = [];
  const base = 'src/games/lab/top-rope-tumble/top-rope-tumble-assets/';
  const scene = await createTopRope(mount, { base, manual: true, onMoment: (moment) => heard.push(moment) });
  // `range` includes both ends, so five players are P1 to P5 in seats 0 to 4.
  scene.play(
    range(1, players).map((seat) => ({ name: `P${seat}`, color: '' })),
    SET,
  );
  return scene;
}

/**
 * The tests read this list as seat order. `traverse` also visits hidden objects, hence the check
 * on `visible`.
 */
const wrestlers = ({ world }: TopRopeScene): Wrestler[] => {
  const found: Wrestler[] = [];
  world.traverse((object) => object instanceof Wrestler && object.visible && found.push(object));
  return found;
};

it('lets everybody land before the party when one splash clears a full ring', async () => {
  const scene = await open(12);
  const victims = range(1, 11);
  const landed: number[] = [];
  const ms = scene.bodySplash(0, victims, {
    stamina: victims.map(() => 0),
    out: victims.map(() => true),
    lands: (index) => landed.push(index),
  });
  // Moves answer milliseconds, `advance` takes seconds.
  scene.advance(ms / 1000);
  expect(landed).toHaveLength(11);
  expect(heard.filter((moment) => moment === 'land')).toHaveLength(11);
  const out = wrestlers(scene).slice(1);
  expect(out.every(({ airborne, position }) => !airborne && position.y === 0)).toBe(true);
  // Eleven different indexes mean that no two of them share a place beside the ring.
  expect(new Set(out.map(({ slot }) => slot?.index)).size).toBe(11);

  scene.celebrate(0);
  scene.advance(4);
  expect(out.every(({ tilt, character }) => tilt === 0 && character.fall < 0.1)).toBe(true);
});

it('keeps whoever is knocked over inside the ropes', async () => {
  const scene = await open(5);
  for (const victim of range(1, 4))
    scene.advance(scene.slam(0, victim, { mult: 3, stamina: 1, out: false, lands() {} }) / 1000);
  for (const { position } of wrestlers(scene)) {
    expect(position.y).toBeCloseTo(RING.matY);
    // The ring is square, so the larger of the two offsets decides.
    expect(Math.max(Math.abs(position.x), Math.abs(position.z))).toBeLessThan(RING.ropeAt);
  }
});

it('shows nothing more of a moment that is undone, and puts everybody where the rules have them', async () => {
  const scene = await open(3);
  const lands = vi.fn();
  scene.slam(0, 1, { mult: 3, stamina: 0, out: true, lands });
  // Shorter than the 0.32 s that the quickest slam needs before it hits, so the blow is still
  // pending when `play` starts over.
  scene.advance(0.1);
  scene.play(
    [
      { name: 'A', color: '' },
      { name: 'B', color: '' },
      { name: 'C', color: '' },
    ],
    SET,
  );
  const usual = { max: 3, comebacks: 1, entered: true, dmg: 0, kos: 0, cbs: 0, outAt: null };
  const at = (where: 'ring' | 'side' | 'gone', rungs = 0) => ({
    ...usual,
    where,
    rungs,
    stamina: where === 'ring' ? 3 : 0,
  });
  // One rung out of a target of 2 puts the climber halfway up, hence the height expected below.
  scene.set([at('ring'), at('side', 1), at('gone')], true);
  scene.advance(1);
  const [first, climber, gone] = wrestlers(scene);
  expect(lands).not.toHaveBeenCalled();
  expect(first?.position.y).toBe(RING.matY);
  expect(climber?.position.y).toBeGreaterThan(0.3);
  expect([gone?.position.y, gone?.character.sit]).toEqual([0, 1]);
});
