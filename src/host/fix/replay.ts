// Changing the past: step the game back to the wrong input, then play everything since again, visit by visit.
import { MISS, VISIT_DARTS } from '../../common/dart';
import { sum } from '../../common/numbers';
import { dartsOf, type Entry, type FixInput, visitsOf } from './history';

export interface UndoAnswer {
  ok: boolean;
  /** How many inputs came off: none when the step was one of the game's own. */
  inputs: number;
  /** That step had ended a visit, and `endVisit` can do so again. */
  endedVisit?: boolean;
}

/** The game as a replay handles it. */
export interface ReplayPort {
  stepBack(): Promise<UndoAnswer>;
  /** Waits until a dart would count, and answers for which seat (from 1); null when none will. */
  seatUp(): Promise<number | 'anyone' | null>;
  /** What the player who is up does now, in a game where that changes. */
  part(): string | undefined;
  /** Whether the game counted it. */
  play(entry: Entry): Promise<boolean>;
  /** Whether the game ended a visit on the input it counted last. */
  visitEnded(): boolean;
  /** Ends the visit without another dart; false where the game has no such step. */
  endVisit(): Promise<boolean>;
  progress(place: number, total: number): void;
}

export interface ReplayResult {
  /** Where the change was not made, why: the game would not go back, undid a step of its own, or refused the score. */
  failure: 'stuck' | 'own-step' | 'refused' | null;
  replayed: number;
  dropped: number;
}

interface PlannedVisit {
  seat: number;
  /** Darts of it that never came off. */
  standing: number;
  entries: Entry[];
  /** It was ended by hand. */
  givenUp: boolean;
  /** How many visits after it were, before a dart was thrown. */
  passes: number;
}

interface Past {
  inputs: readonly FixInput[];
  /** How many of them are still in the game. */
  kept: number;
  /** The last inputs of visits that were ended by hand. */
  givenUp: ReadonlySet<FixInput | undefined>;
  /** How many visits without a dart came after an input. */
  passes: ReadonlyMap<FixInput | undefined, number>;
}

/** The visits to play again, from the one that holds `first`. */
function plan({ inputs, kept, givenUp, passes }: Past, first: number, entryFor: (input: FixInput) => Entry | null) {
  const placeOf = (input: FixInput) => inputs.indexOf(input);
  return visitsOf(inputs)
    .filter((visit) => visit.inputs.some((input) => placeOf(input) >= first))
    .map(
      (visit): PlannedVisit => ({
        seat: visit.seat,
        standing: sum(visit.inputs.filter((input) => placeOf(input) < kept).map(({ entry }) => dartsOf(entry))),
        entries: visit.inputs.filter((input) => placeOf(input) >= kept).flatMap((input) => entryFor(input) ?? []),
        givenUp: givenUp.has(visit.inputs.at(-1)),
        passes: passes.get(visit.inputs.at(-1)) ?? 0,
      }),
    );
}

/** Gives each visit only to the seat that threw it. Stops at an entry that the game refuses, and names it. */
async function playVisits(game: ReplayPort, visits: readonly PlannedVisit[]) {
  const total = sum(visits.map(({ entries }) => entries.length));
  let place = 0;
  let replayed = 0;
  const outcome = (refused?: Entry) => ({ replayed, dropped: total - replayed, refused });

  const fill = (): Entry => ({ type: 'dart', dart: { ...MISS, src: 'fill' } });

  for (const [index, visit] of visits.entries()) {
    const next = visits[index + 1];
    // A visit that now runs longer ends where it did, in misses if need be, so that the next one begins where it did.
    const filler = Array.from({ length: next || visit.givenUp || visit.passes ? VISIT_DARTS : 0 }, fill);
    let darts = visit.standing;
    for (const entry of [...visit.entries, ...filler]) {
      const own = visit.entries.includes(entry);
      if (own) game.progress(++place, total);
      if (darts >= VISIT_DARTS) continue;
      const seat = await game.seatUp();
      if (seat === null) return outcome();
      const ended = darts > 0 && game.visitEnded();
      if (ended || (seat !== 'anyone' && seat !== visit.seat)) continue;
      if (!own && darts > 0 && (await game.endVisit())) break;
      // Darts thrown to bowl are none to bat with.
      if (own && entry.part !== game.part()) return outcome();
      if (!(await game.play(entry))) return outcome(entry);
      darts += dartsOf(entry);
      if (own) replayed++;
    }
    for (let passed = 0; passed < visit.passes && (await game.seatUp()) !== null; passed++) await game.endVisit();
    // A visit that the change has won for this player would swallow the next one's darts.
    if (!next || next.seat === visit.seat) continue;
    for (let miss = 0; miss < VISIT_DARTS && (await game.seatUp()) === visit.seat; miss++) {
      if (miss > 0 && (await game.endVisit())) break;
      await game.play(fill());
    }
  }
  return outcome();
}

/** Makes the input at `index` into `replacement`, or with null removes it. Failing that, puts back what came off. */
export async function replay(
  game: ReplayPort,
  inputs: readonly FixInput[],
  index: number,
  change: Entry | null,
): Promise<ReplayResult> {
  const replacement = change && { ...change, part: inputs[index]?.entry.part };
  const givenUp = new Set<FixInput | undefined>();
  const passes = new Map<FixInput | undefined, number>();
  let kept = inputs.length;
  const putBack = async (failure: ReplayResult['failure'], first = kept): Promise<ReplayResult> => {
    const visits = plan({ inputs, kept, givenUp, passes }, first, ({ entry }) => entry);
    const { replayed, dropped } = await playVisits(game, visits);
    return { failure, replayed, dropped };
  };

  while (kept > index) {
    const { ok, inputs: undone, endedVisit } = await game.stepBack();
    kept -= undone;
    const last = inputs[kept - 1];
    if (!ok) return putBack('stuck', givenUp.has(last) || passes.has(last) ? kept - 1 : kept);
    if (endedVisit && game.visitEnded()) passes.set(last, (passes.get(last) ?? 0) + 1);
    else if (endedVisit) givenUp.add(last);
    // That step may have been what ended the visit before, which then needs its misses.
    else if (!undone) return putBack('own-step', kept - 1);
  }

  const past = { inputs, kept, givenUp, passes };
  const corrected = plan(past, kept, (input) => (input === inputs[index] ? replacement : input.entry));
  const { replayed, dropped, refused } = await playVisits(game, corrected);
  if (refused !== replacement) return { failure: null, replayed, dropped };
  kept = index;
  return putBack('refused');
}
