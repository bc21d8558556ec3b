/*
 * Runs `replay` against a small game held in memory and checks the darts it ends up with, who is
 * up and what the player is told. A script builds the past, then `fix` passes the game's own
 * inputs to `replay`, which steps the same object back and plays it forward again. `steps` and
 * `now` have to move together, since each step remembers the state before it.
 */
import { expect, test } from 'vitest';
import type { Entry, FixInput } from './history';
import { type ReplayPort, replay } from './replay';
import { resultText } from './wording';

const dart = (segment: number): Entry => ({ type: 'dart', dart: { segment, multiplier: segment ? 1 : 0 } });

/**
 * A 13 ends the visit, a 7 also costs the next seat its turn, an 18 as its last dart wins another, after a 15 everybody
 * bats, a 20 ends the game and a 19 is refused.
 */
class ToyGame implements ReplayPort {
  /** The undo stack; a step without an input is the game's own "end visit". */
  steps: { input?: FixInput; before: { seat: number; darts: number } }[] = [];
  now = { seat: 1, darts: 0 };
  undosLeft = Infinity;
  /** A replay may use "end visit" too. */
  endsVisits = false;

  constructor(
    readonly seats: number,
    script: string,
  ) {
    // `play` is async but awaits nothing, so each call has done its work before the next word is
    // read. An await inside it would let the words overtake each other.
    for (const word of script.split(' ')) {
      if (word === 'pass') this.pass();
      else void this.play(dart(Number(word)));
    }
  }

  get inputs(): FixInput[] {
    return this.steps.flatMap(({ input }) => input ?? []);
  }

  /** As "A1 A2 B3". */
  get thrown(): string {
    return this.inputs.map(({ acks: [{ seat, segment }] }) => `${'ABC'[seat - 1]}${segment}`).join(' ');
  }

  moveOn(by: number): void {
    // Moving by 0 gives the same seat a new visit, by 2 passes one seat over. With three seats,
    // seat 1 moved by 2 gives (0 + 2) % 3 + 1 = 3. A lone player stays at 1.
    this.now = { seat: ((this.now.seat - 1 + by) % this.seats) + 1, darts: 0 };
    this.markVisit(true);
  }

  markVisit(endsVisit: boolean): void {
    const last = this.steps.findLast(({ input }) => input);
    // Puts in a copy rather than changing the input, so the inputs that `fix` has already handed
    // to `replay` keep the `endsVisit` they had.
    if (last?.input) last.input = { ...last.input, endsVisit };
  }

  pass(): void {
    this.steps.push({ before: this.now });
    this.moveOn(1);
  }

  async play(entry: Entry): Promise<boolean> {
    // Refuses before a step is pushed, so a refused score leaves nothing to undo.
    if (entry.type !== 'dart' || entry.dart.segment === 19) return false;
    const { seat, darts } = this.now;
    const { segment } = entry.dart;
    // Pushed before `moveOn`, which marks the newest input as the end of the visit. The part is
    // worked out before the push, so a 15 itself still belongs to the earlier part.
    this.steps.push({
      before: this.now,
      input: { id: 0, entry: { ...entry, part: this.part() }, acks: [{ ...entry.dart, seat }], endsVisit: false },
    });
    this.now = { seat, darts: darts + 1 };
    // `darts` is the count before this one, so 2 means the third dart. An 18 thrown earlier in the
    // visit is an ordinary score.
    if (darts === 2 || segment === 13 || segment === 7) this.moveOn(segment === 7 ? 2 : segment === 18 ? 0 : 1);
    return true;
  }

  async stepBack() {
    const step = this.undosLeft-- > 0 ? this.steps.pop() : undefined;
    if (step) this.now = step.before;
    // Taking back a "pass" opens the visit again only if it had darts. After an empty visit, the
    // last dart still ends the visit before.
    if (step && !step.input && step.before.darts) this.markVisit(false);
    return { ok: !!step, inputs: step?.input ? 1 : 0, endedVisit: this.endsVisits && !!step && !step.input };
  }

  async endVisit() {
    if (this.endsVisits) this.pass();
    return this.endsVisits;
  }

  seatUp = async () => (this.thrown.endsWith('20') ? null : this.now.seat);
  /**
   * Worked out from the darts still in the game, so undoing the 15 also undoes the change of
   * parts.
   */
  part = () => (/[A-C]15/.test(this.thrown) ? 'bat' : undefined);
  visitEnded = () => !!this.inputs.at(-1)?.endsVisit;
  progress(): void {}

  async fix(index: number, segment: number | null): Promise<string> {
    // Taken before the replay starts, as the getter builds its list from steps that the replay is
    // about to pop. The index counts darts only, not a "pass".
    const { inputs } = this;
    const replacement = segment === null ? null : dart(segment);
    return resultText(await replay(this, inputs, index, replacement), 'Ann', inputs[index] as FixInput, replacement);
  }
}

const ended = (darts: string) => `Fixed — that ended the turn, so the ${darts} after it didn’t count`;

// When 13 becomes 1 in "13 4 5", two misses fill the visit up, so that B still throws 4 and 5.
// When the 2 in "1 2 3 4" becomes 15, the part is now "bat" while 3 and 4 were thrown without one,
// so both are dropped.
test.each([
  ['a plain change', 2, '1 2 3 4 5 6 8', 1, 9, 'A1 A9 A3 B4 B5 B6 A8', 'Fixed: Ann’s S2 is now S9'],
  ['a visit ends early', 2, '1 2 3 4 5 6 8', 0, 13, 'A13 B4 B5 B6 A8', ended('2 darts')],
  ['… for a lone player', 1, '1 2 3 4', 1, 13, 'A1 A13 A4', ended('1 dart')],
  ['a visit runs longer', 2, '13 4 5', 0, 1, 'A1 A0 A0 B4 B5', 'Fixed: Ann’s S13 is now S1'],
  ['… for a lone player', 1, '1 13 4', 1, 2, 'A1 A2 A0 A4', 'Fixed: Ann’s S13 is now S2'],
  ['the latest visit is left open', 2, '1 13', 1, 2, 'A1 A2', 'Fixed: Ann’s S13 is now S2'],
  ['a dart is removed', 2, '1 2 3 4', 1, null, 'A1 A3 A0 B4', 'Removed Ann’s S2'],
  ['a visit’s only dart is removed', 2, '13 4', 0, null, 'A0 A0 A0 B4', 'Removed Ann’s S13'],
  ['a seat is passed over', 3, '1 2 3 4 5 6 8', 2, 7, 'A1 A2 A7 C8', ended('3 darts')],
  ['a visit wins another', 2, '1 2 3 4 5 6 8', 2, 18, 'A1 A2 A18 A0 A0 A0 B4 B5 B6 A8', 'Fixed: Ann’s S3 is now S18'],
  ['the players change parts', 2, '1 2 3 4', 1, 15, 'A1 A15', ended('2 darts')],
  ['… and it was in the later part', 2, '15 2 3 4', 1, 9, 'A15 A9 A3 B4', 'Fixed: Ann’s S2 is now S9'],
  ['the game ends', 2, '1 2 3 4', 0, 20, 'A20', ended('3 darts')],
  ['the score is refused', 2, '1 2 3 4', 1, 19, 'A1 A2 A3 B4', 'This game didn’t take that score — nothing changed'],
])('%s', async (_, seats, script, index, segment, thrown, said) => {
  const game = new ToyGame(seats, script);
  expect(await game.fix(index, segment)).toBe(said);
  expect(game.thrown).toBe(thrown);
});

// Here "end visit" takes the place of most filler misses. It needs a dart first: with its only
// dart removed, A's visit gets one miss and is then ended, hence "A0 B4".
test.each([
  ['a visit that its player ended', 2, '1 2 pass 4 5 6', 0, 9, 'A9 A2 B4 B5 B6', 1],
  ['… for a lone player', 1, '1 pass 2 3', 0, 9, 'A9 A2 A3', 1],
  ['… as the latest', 2, '1 2 pass', 1, 9, 'A1 A9', 2],
  ['one without a dart', 2, '1 2 pass pass 3', 0, 9, 'A9 A2 A3', 1],
  ['… for a lone player', 1, '13 pass pass 2 pass', 0, 9, 'A9 A2', 1],
  ['… as the latest', 2, '1 2 3 pass', 1, 9, 'A1 A9 A3', 1],
  ['a visit that now runs longer', 2, '13 4', 0, 1, 'A1 B4', 2],
  ['… or has lost its only dart', 2, '13 4', 0, null, 'A0 B4', 2],
  ['a visit that the change has won', 2, '1 2 3 4', 2, 18, 'A1 A2 A18 A0 B4', 2],
])('in a game with an "end visit", %s ends so', async (_, seats, script, index, segment, thrown, up) => {
  const game = new ToyGame(seats, script);
  game.endsVisits = true;
  await game.fix(index, segment);
  expect([game.thrown, game.now.seat]).toEqual([thrown, up]);
});

test('a game that will not go back far enough gets back just what came off', async () => {
  const game = new ToyGame(2, '1 2 3 4');
  // Only B4 and A3 come off before the third step back fails, so just those two are played again.
  game.undosLeft = 2;
  expect(await game.fix(0, 9)).toBe('Couldn’t go back that far in this game — nothing changed');
  expect(game.thrown).toBe('A1 A2 A3 B4');
});

test.each([
  [2, '1 2 pass', 'A1 A2', 2],
  [1, '13 pass', 'A13', 1],
])('… and ends again what it has opened', async (seats, script, thrown, up) => {
  const game = new ToyGame(seats, script);
  Object.assign(game, { endsVisits: true, undosLeft: 1 });
  await game.fix(0, 9);
  // The number of steps shows an "end visit" that is lost or made twice, which the seat can't show
  // for a lone player.
  expect([game.thrown, game.now.seat, game.steps.length]).toEqual([thrown, up, script.split(' ').length]);
});

// This game can't repeat its "pass", so the fix stops there. With a 4 to put back, a miss ends A's
// visit in its place, hence the A0.
test.each([
  ['1 2 pass', 'A1 A2'],
  ['1 2 pass 4', 'A1 A2 A0 B4'],
])('a step of the game’s own in "%s" scores no dart twice, and is owned up to', async (script, thrown) => {
  const game = new ToyGame(2, script);
  expect(await game.fix(1, 9)).toContain('a move of its own may be undone');
  expect(game.thrown).toBe(thrown);
});

test('darts that cannot be put back are owned up to', async () => {
  const game = new ToyGame(2, '1 2 3 4');
  game.undosLeft = 2;
  // With nobody up, the two darts that came off have nowhere to go, and the message has to count
  // them.
  game.seatUp = async () => null;
  expect(await game.fix(0, 9)).toContain('2 darts couldn’t be put back');
});
