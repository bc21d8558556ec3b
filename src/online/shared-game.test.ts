/*
 * Tests that two SharedGame ends keep the same game, using devices whose whole game is a list of
 * darts. Messages collect in each device's outbox until a test delivers them: by hand, all in
 * order, or over a line that loses, doubles and reorders them. Each dart is checked against whose
 * turn it is as it is counted, and the tests then compare the lists at both ends. The last test
 * repeats this for many seeded random runs with restarts.
 */
import { expect, test } from 'vitest';
import { mulberry32, type Random } from '../common/random';
import type { GameInput } from '../contract/messages';
import { SharedGame, type Step, type StepMessage } from './shared-game';

const dart = (segment: number): GameInput => ({ type: 'dart', dart: { segment, multiplier: 1 } });

/** A device whose game is the list of darts thrown, three to a visit, each with who threw it. */
class Device {
  steps: { by: number; segment: number }[] = [];
  heard: string[] = [];
  outbox: StepMessage[] = [];
  game: SharedGame;
  /**
   * The only thing handed to the new game after a restart.
   */
  #kept: Step[] = [];

  constructor(
    readonly me: number,
    private readonly agrees = true,
  ) {
    this.game = this.#join();
  }

  /** The app is closed and opened again: it has only what it kept, and its page starts over. */
  restart(): void {
    // Emptied because start() replays the kept steps into it. Messages still in the outbox stay
    // there.
    this.steps = [];
    // The copy keeps the past as it was at the restart, while new steps go on being added to the
    // kept list.
    this.game = this.#join(structuredClone(this.#kept));
  }

  #join(past?: Step[]): SharedGame {
    const around = {
      keep: (step: Step) => void this.#kept.push(step),
      replay: (input: GameInput, _: unknown, mine: boolean) => this.#count(mine ? this.me : 1 - this.me, input),
      // Cloned as if sent over a wire, so the two ends never share an object.
      send: (message: StepMessage) => void this.outbox.push(structuredClone(message)),
      play: (input: GameInput) => this.#count(1 - this.me, input),
      stepBack: () => !!this.steps.pop(),
      answered: (outcome: string) => void this.heard.push(outcome),
      tookBack: () => void this.heard.push('took back'),
    };
    return new SharedGame(around, this.agrees, past);
  }

  get up(): number {
    // Players swap after three darts: 0 to 2 steps give player 0, 3 to 5 give player 1, and 6
    // gives player 0 again.
    return Math.floor(this.steps.length / 3) % 2;
  }

  throw(segment: number): void {
    if (this.up !== this.me || this.game.undoing) return;
    const input = dart(segment);
    // SharedGame only keeps and sends an own input, so the device has to count it itself.
    this.#count(this.me, input);
    this.game.input(input, null);
  }

  /**
   * The other end reports what it has, which makes this one resend what is lacking or ask for what
   * it lacks itself. An undo question still open is also asked again.
   */
  ping(other: Device): void {
    other.game.tellWhatIHave();
    this.game.repeatQuestion();
  }

  #count(by: number, input: GameInput): void {
    if (input.type !== 'dart') return;
    // Nobody's dart may ever count for the other.
    expect(by).toBe(this.up);
    this.steps.push({ by, segment: input.dart.segment });
  }
}

function pair(agrees = true): [Device, Device] {
  return [new Device(0, agrees), new Device(1, agrees)];
}

/** Delivers all that was said, until nobody has more to say. */
function settle(a: Device, b: Device): void {
  // Each splice empties the outbox before delivery, so replies made on the way are picked up in a
  // later pass.
  while (a.outbox.length + b.outbox.length > 0) {
    for (const message of a.outbox.splice(0)) b.game.receive(message);
    for (const message of b.outbox.splice(0)) a.game.receive(message);
  }
}

test('inputs that overtake each other wait for the missing one, which is asked for', () => {
  const [ann, bob] = pair();
  ann.game.start();
  bob.game.start();
  for (const segment of [1, 2, 3]) ann.throw(segment);
  expect(ann.game.unanswered).toBe(true);
  const [first, second, third] = ann.outbox.splice(0) as [StepMessage, StepMessage, StepMessage];
  bob.game.receive(second);
  bob.game.receive(third);
  expect(bob.steps).toEqual([]);
  expect(bob.outbox).toContainEqual({ t: 'need', from: 1 });
  bob.game.receive(first);
  expect(bob.steps.map(({ segment }) => segment)).toEqual([1, 2, 3]);
  // Bob asked for input 1 twice, once for each early dart, so Ann now sends all three twice more.
  // He ignores them, as their numbers are below the next one he expects.
  settle(ann, bob);
  expect(bob.steps).toEqual(ann.steps);
});

test('an undo asked for while the other page still loads waits for the dart that it takes back', () => {
  const [ann, bob] = pair();
  ann.game.start();
  ann.throw(20);
  ann.game.undo();
  // Does nothing, because Ann's undo is still open.
  ann.throw(1);
  settle(ann, bob);
  expect(ann.steps).toHaveLength(1);
  // Bob plays the waiting 20 first, and only then can he grant the undo that counts it.
  bob.game.start();
  settle(ann, bob);
  ann.throw(5);
  settle(ann, bob);
  expect(ann.steps).toEqual([{ by: 0, segment: 5 }]);
  expect(bob.steps).toEqual(ann.steps);
  expect([ann.heard, bob.heard]).toEqual([['undone'], ['took back']]);
});

test('an undo that crosses the other player’s dart is refused', () => {
  const [ann, bob] = pair();
  ann.game.start();
  bob.game.start();
  for (const segment of [1, 2, 3]) ann.throw(segment);
  settle(ann, bob);
  ann.game.undo();
  bob.throw(7);
  settle(ann, bob);
  expect(ann.steps).toHaveLength(4);
  expect(bob.steps).toEqual(ann.steps);
  // Bob's dart reaches Ann before his refusal and already settles her question, so the refusal
  // that follows adds no second outcome.
  expect(ann.heard).toEqual(['too late']);
});

test('an app that knows no questions undoes at once, and is undone at once', () => {
  const [ann, bob] = pair(false);
  ann.game.start();
  bob.game.start();
  ann.throw(1);
  settle(ann, bob);
  ann.game.undo();
  // The bare message carries no numbers, which tells the receiver to step back without answering.
  expect(ann.outbox).toEqual([{ t: 'undo' }]);
  settle(ann, bob);
  expect([ann.steps, bob.steps]).toEqual([[], []]);
});

/** A line that loses a fifth of all messages, repeats some and lets them overtake each other. */
function deliverSome(from: Device, to: Device, line: StepMessage[], random: Random): void {
  for (const message of from.outbox.splice(0)) {
    if (random() < 0.8) line.push(message);
    // Drawn separately from the line above: a message is lost when both draws miss, 0.2 × 0.9 =
    // 0.18, and doubled when both hit, 0.8 × 0.1 = 0.08.
    if (random() < 0.1) line.push(message);
  }
  // What isn't delivered stays on the line for a later moment.
  while (line.length > 0 && random() < 0.6) {
    const [message] = line.splice(Math.floor(random() * line.length), 1);
    if (message) to.game.receive(message);
  }
}

test('whatever the line does, and whoever restarts, both ends keep the same steps', () => {
  for (let seed = 1; seed <= 1500; seed++) {
    // All chances in a run come from this one generator, so the seed named in a failure replays it
    // exactly.
    const random = mulberry32(seed);
    const [ann, bob] = pair();
    const lines: [StepMessage[], StepMessage[]] = [[], []];
    for (let moment = 0; moment < 60; moment++) {
      // A page takes a while to load, at first and after a restart.
      for (const device of [ann, bob]) if (!device.game.ready && random() < 0.2) device.game.start();
      const [one, other] = random() < 0.5 ? [ann, bob] : [bob, ann];
      const deed = random();
      // The moment serves as the segment, which makes each dart of a run distinct. A device that
      // is still loading falls through to the ping for any deed below 0.75.
      if (one.game.ready && deed < 0.5) one.throw(moment);
      else if (one.game.ready && deed < 0.65) one.game.undo();
      else if (deed < 0.75) one.ping(other);
      else if (deed < 0.77) one.restart();
      deliverSome(ann, bob, lines[0], random);
      deliverSome(bob, ann, lines[1], random);
    }
    for (const device of [ann, bob]) if (!device.game.ready) device.game.start();
    for (const message of lines[0]) bob.game.receive(message);
    for (const message of lines[1]) ann.game.receive(message);
    // From here nothing is lost. SharedGame has no timer of its own, so earlier losses are made
    // good only when a ping prompts it. The last pings leave messages behind, hence the settle
    // after the loop.
    for (let round = 0; round < 3; round++) {
      settle(ann, bob);
      ann.ping(bob);
      bob.ping(ann);
    }
    settle(ann, bob);
    expect(bob.steps, `seed ${seed}`).toEqual(ann.steps);
    expect(ann.game.unanswered || bob.game.unanswered, `seed ${seed}`).toBe(false);
  }
});
