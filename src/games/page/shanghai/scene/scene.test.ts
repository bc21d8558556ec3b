/*
 * Drives the valley through whole moves and checks the outcome: where the stones lie, where a
 * lantern ends, and what a restore leaves behind. `open` puts two players on chosen stones and
 * reads lanterns and serpents out of the world's children. The tests move time on themselves with
 * `advance`, so they can stop a move half way.
 */
import { Vector3 } from 'three';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../../scene/test-stage';
import { begin, lobby } from '../logic';
import { BASE_SERPENTS, EXTRA_SERPENTS, type State, type Way } from '../state';
import { createValley } from '.';
import { Lantern } from './lanterns';
import { stoneAt } from './path';
import { Serpent } from './serpents';

vi.mock('three', async (original) => (await import('../../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/**
 * A seat without an entry in `stones` stands on 0.
 */
async function open(stones: readonly number[]) {
  const { state } = begin(['Ann', 'Bob']);
  const game: State = {
    ...state,
    players: state.players.map((player, seat) => ({ ...player, stone: stones[seat] ?? 0 })),
  };
  const scene = await createValley(mount, { manual: true, bloom: false });
  scene.restore(game);
  const all = <Part>(kind: new (...args: never[]) => Part) =>
    scene.world.children.filter((part) => part instanceof kind) as Part[];
  return { scene, game, lanterns: () => all(Lantern), serpents: () => all(Serpent) };
}

it('lays the path to and fro up the valley', () => {
  const at = (stone: number) =>
    stoneAt(stone)
      .toArray()
      .map((value) => Math.round(10 * value) / 10);
  expect([0, 1, 10, 11, 100].map(at)).toEqual([
    [-19.5, 0.2, 21],
    [-16.2, 0.4, 18],
    [16.2, 0.4, 18.3],
    [16.5, 1.2, 14],
    [-16.2, 7.6, -17],
  ]);
});

it('carries a lantern up a ladder, down a serpent and into the river to the right stones', async () => {
  const { scene, lanterns } = await open([4, 31]);
  const [ann, bob] = lanterns();
  // The moves run one after another in the same scene, so Ann is swallowed from 25, where her
  // climb left her.
  for (const [move, lantern, stone] of [
    [() => scene.climb(0, 0), ann, 25],
    [() => scene.slide(1, 0, 9), bob, 9],
    [() => scene.swallow(0, 12), ann, 12],
  ] as const) {
    // A move returns its length in milliseconds while `advance` takes seconds; the extra tenth
    // carries the lantern past the end.
    scene.advance(move() / 1000 + 0.1);
    expect(lantern?.stone).toBe(stone);
    expect(lantern?.foot.distanceTo(stoneAt(stone))).toBeCloseTo(0);
  }
});

it('an undo in the middle of everything leaves nothing of it behind', async () => {
  const { scene, game, lanterns, serpents } = await open([31, 3]);
  scene.slide(0, 0, 9);
  scene.swallow(1, 1);
  scene.newSerpent(EXTRA_SERPENTS[0] as Way);
  scene.advance(0.8);
  scene.restore(game);
  // Five more seconds, in which an animation left over from before the restore would still show.
  scene.advance(5);
  expect(lanterns().map(({ stone, shown }) => [stone, shown])).toEqual([
    [31, 1],
    [3, 1],
  ]);
  expect(lanterns().map(({ foot }, seat) => foot.distanceTo(stoneAt([31, 3][seat] ?? 0)))).toEqual([0, 0]);
  // A serpent too many would lengthen the list, and one half grown would fail on its scale.
  expect(serpents().map(({ scale }) => scale.equals(new Vector3(1, 1, 1)))).toEqual(BASE_SERPENTS.map(() => true));
});

it('adds the serpents that a restored game has and the valley lacks, and clears it for the next', async () => {
  const { scene, game, lanterns, serpents } = await open([31, 3]);
  scene.restore({ ...game, serpents: [...BASE_SERPENTS, ...EXTRA_SERPENTS] });
  // The restored game already holds this serpent, so it is asked for a second time.
  scene.newSerpent(EXTRA_SERPENTS[2] as Way);
  expect(serpents()).toHaveLength(9);
  scene.restore(lobby());
  expect([serpents().length, lanterns().length]).toEqual([6, 0]);
});
