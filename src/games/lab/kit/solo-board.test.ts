/*
 * Runs SoloBoard on a memory store, from what was stored beforehand to the rows that `count`
 * answers. The terms split games by frames and rank them by score. `play` begins a new game before
 * it counts, whereas a bare `board.count` replaces the ending of the game before.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { memoryStore } from '../../../common/storage';
import { SoloBoard, type SoloTerms } from './solo-board';

type Round = { name: string; score: number; frames: number; alone?: boolean };

const terms: SoloTerms<Round> = {
  key: 'bowls',
  entry: ({ alone = true, ...game }) => (alone ? game : null),
  league: ({ frames }) => `${frames} FRAMES`,
  // A stored game without a score ranks as NaN, which keeps it off the board.
  ranks: ({ score }) => [Number(score)],
  figures: ({ score }) => ['points', score ?? 0],
};

function open(stored?: unknown) {
  const store = memoryStore();
  if (stored !== undefined) store.setJson('bowls', stored);
  const board = new SoloBoard(store, terms);
  const play = (name: string, score: number, frames = 10) => {
    board.beginGame(false);
    return board.count({ name, score, frames });
  };
  return { store, board, play };
}

it('ranks games of the same settings, the older first where they are level', () => {
  // A stored text is no list, so the board starts empty.
  const { play } = open('unreadable');
  play('Ann', 120);
  play('Ben', 150, 5);
  play('Cat', 200);
  const board = play('Dan', 120);
  expect(board?.league).toBe('10 FRAMES');
  expect(board?.rows.map(({ place, name, now }) => `${place} ${name} ${now}`)).toEqual([
    '1 Cat false',
    '2 Ann false',
    '3 Dan true',
  ]);
});

it('counts a game once, however often its end is undone', () => {
  const { play, board } = open();
  play('Ann', 90);
  // No `beginGame` comes between, so 140 takes the place of 90.
  const again = board.count({ name: 'Ann', score: 140, frames: 10 });
  expect(again?.rows.map(({ value }) => value)).toEqual([140]);
  expect(board.count({ name: 'Ann', score: 1, frames: 10, alone: false })).toBeNull();
});

it('keeps two hundred: the newest, and the oldest while a board shows them', () => {
  // Ann's game makes 201. Game 1 stays for its 999 and game 2 as the only one of 5 frames, so game
  // 3 is the oldest that no board shows, and goes.
  const old = range(1, 200).map((at) => ({ name: 'Old', score: at === 1 ? 999 : at, frames: at === 2 ? 5 : 10, at }));
  const { play, store } = open([...old, null]);
  expect(play('Ann', 500)?.rows.map(({ value }) => value)).toEqual([999, 500, 200, 199, 198, 197, 196, 195]);
  expect(store.getJson('bowls')).toMatchObject([...old.filter(({ at }) => at !== 3), { name: 'Ann' }]);
});

it('leaves out what it can’t read', () => {
  const { play } = open([null, { name: 'Odd', frames: 10 }]);
  expect(play('Ann', 5)?.rows.map(({ name }) => name)).toEqual(['Ann']);
});
