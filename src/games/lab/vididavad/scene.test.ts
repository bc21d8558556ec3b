/*
 * Drives the sea scene by a hand-cranked clock and checks what is heard and seen. Each test opens
 * a scene, starts a moment, advances by seconds and compares the log of callbacks, or the ids of
 * the visible objects, with what it expects. Red fires first after opening, so blue's sea is the
 * one on view until a turn or a new state changes that.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { mount, setStage } from '../../scene/test-stage';
import { createVididavad, type SeaScene } from './scene';
import { freshSea } from './sea';
import type { BySide, Cell, Landing, Sea, Ship } from './state';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

const FLEET: Ship[] = [
  { type: 'flagship', cells: ['O20', 'O1', 'O18', 'O4'] },
  { type: 'submarine', cells: ['O6', 'I6'] },
];
const FLEETS = { red: FLEET, blue: FLEET };
/**
 * Shared by the callbacks of every scene opened here, so it is emptied before each test.
 */
let heard: string[] = [];

beforeEach(() => {
  heard = [];
  setStage();
});
afterEach(() => void vi.restoreAllMocks());

async function open(base = 'src/games/lab/vididavad/vididavad-assets/') {
  const scene = await createVididavad(mount, {
    base,
    manual: true,
    onFire: () => heard.push('fire'),
    onHit: (cell, sea) => heard.push(`hit ${sea} ${cell}`),
    onMiss: (cell, sea) => heard.push(`miss ${sea} ${cell}`),
    onAlready: () => heard.push('already'),
    onSpotted: () => heard.push('spotted'),
    onSunk: () => heard.push('sunk'),
  });
  scene.play({ first: 'red', fleets: FLEETS });
  return scene;
}

const landings = (...cells: [Cell, Landing['result']][]) => cells.map(([cell, result]) => ({ cell, result }));

describe('a shot', () => {
  it('lands before its moment is over, on the other side’s sea', async () => {
    const scene = await open();
    expect(scene.shot({ cell: 'O20', result: 'hit' })).toBe(1700);
    // The shell flies for 0.95 s: nothing has landed at 0.9 s, and it is down by 1.1 s, well
    // within the 1.7 s that the page waits.
    scene.advance(0.9);
    expect(heard).toEqual(['fire']);
    scene.advance(0.2);
    expect(heard).toEqual(['fire', 'hit blue O20']);
  });

  it('runs a torpedo down each lane, through the outer cell to the inner one', async () => {
    const scene = await open();
    // 700 ms of fixed time and 1135 ms for the run down the lane.
    expect(scene.torpedo(landings(['I6', 'hit'], ['O6', 'miss']))).toBe(1835);
    scene.advance(0.7);
    expect(heard).toEqual(['miss blue O6']);
    scene.advance(0.6);
    expect(heard).toEqual(['miss blue O6', 'hit blue I6']);
    heard = [];
    // Moments answer in milliseconds, while the clock is advanced in seconds.
    scene.advance(scene.torpedo(landings(['O20', 'miss'], ['I20', 'miss'], ['O5', 'miss'], ['O1', 'already'])) / 1000);
    // I20 comes last although it was listed second, because its torpedo reaches the outer cell O20
    // first.
    expect(heard).toEqual(['miss blue O20', 'miss blue O5', 'already', 'miss blue I20']);
  });

  it('lands on its own sea when it shows after the other side’s first dart', async () => {
    const scene = await open();
    scene.advance(scene.turn('blue') / 1000);
    // After the turn, blue fires at red's sea. A late shot at blue's own sea is therefore fired,
    // but its hit is not heard.
    scene.advance(scene.shot({ cell: 'O20', result: 'hit' }, 'blue') / 1000);
    expect(heard).toEqual(['fire']);
  });

  it('fires a broadside one gun after another', async () => {
    const scene = await open();
    scene.vididavad(landings(['I20', 'miss'], ['I5', 'already'], ['I1', 'hit']));
    scene.advance(1.5);
    // The three guns fire at 0, 0.2 and 0.4 s, before the first landing at 1.05 s, so the first
    // three entries are skipped. The last shell lands at 1.45 s.
    expect(heard.slice(3)).toEqual(['miss blue I20', 'already', 'hit blue I1']);
  });
});

/**
 * Ids tell objects apart, so two equal lists mean that the very same objects are on view.
 */
function inSight({ world }: SeaScene): string[] {
  const names: string[] = [];
  world.traverseVisible(({ id }) => names.push(String(id)));
  return names;
}

it('leaves nothing of an undone moment to be heard, and shows the sea as it then was', async () => {
  const scene = await open();
  const seas = { red: freshSea(), blue: { fired: { O20: 'hit' }, spotted: [6], sunk: [] } as Sea };
  const state = { fleets: FLEETS, seas, side: 'red', phase: 'play', sd: null } as const;
  scene.setState(state);
  // Gives the eased movements time to settle, so that both snapshots are taken at rest.
  scene.advance(3);
  const before = inSight(scene);
  scene.vididavad(landings(['I20', 'miss'], ['I5', 'miss'], ['I1', 'hit']));
  scene.spot(6);
  scene.advance(0.5);
  // Leaves shells, a flare and delayed steps under way together, so that the state set next has
  // all of them to cancel.
  scene.celebrate('red');
  scene.advance(1);
  heard = [];
  scene.setState(state);
  scene.advance(3);
  expect(heard).toEqual([]);
  expect(inSight(scene)).toEqual(before);
  // The hits were written into the scene's own copy, so the caller's state must be unchanged.
  expect(seas.blue).toEqual({ fired: { O20: 'hit' }, spotted: [6], sunk: [] });
});

it('puts out a lane’s flare in its own sea alone', async () => {
  const scene = await open();
  // Lane 6 is lit in both seas, but with red to fire only blue's is on view. Putting out red's
  // must change nothing visible.
  const [red, blue] = [1, 2].map(() => ({ ...freshSea(), spotted: [6] })) as [Sea, Sea];
  scene.setState({ fleets: FLEETS, seas: { red, blue }, side: 'red', phase: 'play', sd: null });
  const shown = () => {
    scene.advance(3);
    return inSight(scene).length;
  };
  const lit = shown();
  scene.unspot(6, 'red');
  expect(shown()).toBe(lit);
  scene.unspot(6, 'blue');
  expect(shown()).toBeLessThan(lit);
});

it('shows the figure to beat in a duel: after an undo too, and none of the pair before', async () => {
  const scene = await open();
  const shown = (vals: Partial<BySide<number>>) => {
    const seas = { red: freshSea(), blue: freshSea() };
    scene.setState({ fleets: FLEETS, seas, side: 'red', phase: 'sudden', sd: { vals } });
    scene.advance(3);
    return inSight(scene);
  };
  // The same scene shows the three states in turn, so the last one leaves both figures up.
  const [none, red, both] = [shown({}), shown({ red: 20 }), shown({ red: 20, blue: 20 })];
  expect([red.length > none.length, both.length > red.length]).toEqual([true, true]);
  // With a full pair on show, red's next shot opens a new round: blue's old figure has to go,
  // which leaves the same objects as when red stood alone.
  scene.duel('red', 5);
  scene.advance(6);
  expect(inSight(scene)).toEqual(red);
});

it('leaves the winner’s sea alone when the last shell comes down after the end', async () => {
  const scene = await open();
  scene.shot({ cell: 'O20', result: 'hit' });
  scene.advance(0.5);
  // The end comes at 0.5 s and the shell at 0.95 s, so the landing finds the game over and stays
  // silent.
  scene.celebrate('blue');
  scene.advance(3);
  expect(heard).toEqual(['fire']);
});

it('plays on when no model has come', async () => {
  const scene = await open('nowhere/');
  // Without a plane, the flare and the strike take effect inside the call itself, before the clock
  // has moved.
  expect([scene.spot(20), scene.airStrike('O20'), scene.sunk('flagship', 'blue')]).toEqual([0, 600, 3400]);
  expect(heard).toEqual(['spotted', 'hit blue O20', 'sunk']);
  scene.advance(scene.celebrate('red') / 1000);
});
