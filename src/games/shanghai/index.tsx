/*
 * Plugs the rules of Shanghai into the shared page for classic games and adds what is said and
 * shown. Each dart goes through `throwDart`, whose step decides between the Shanghai call, the
 * call of an ended visit and silence. The latest state is also kept in `newest`, because a banner
 * may ask for its text after further darts.
 */
import { shortName } from '../../common/names';
import { showBanner } from '../../ui/banner';
import { LINGER_MS } from '../../ui/visit-slots';
import { postToHost } from '../bridge';
import { visitCall } from '../classic/caller';
import { type Outcome, runClassic } from '../classic/page';
import {
  aimOf,
  LUCKY_ROUND,
  newGame,
  ROUNDS,
  type ShanghaiState,
  type Step,
  standings,
  throwDart,
  thrower,
} from './logic';
import meta from './meta.json';
import { Play, Street } from './play';

const BANNER_MS = 1400;
const SHANGHAI_BANNER_MS = 2200;
const RESULTS_AFTER_SHANGHAI_MS = 1600;

const say = (text: string) => postToHost({ type: 'plix:say', text });

let newest: ShanghaiState;

/** Whoever is quick has thrown before it appears. */
function announceRound({ round }: ShanghaiState, waitMs?: number): void {
  const lucky = round === LUCKY_ROUND;
  // A function, so that the thrower is looked up in `newest` when the text is asked for; the round
  // stays the one announced.
  const line = () => `${lucky ? 'Double points' : `Aim for the ${round}s`} · ${thrower(newest).name} to throw`;
  showBanner(lucky ? 'LUCKY 8' : `ROUND ${round}`, line, BANNER_MS, { waitMs });
}

function announceShanghai({ state, player }: Step): void {
  say(`Shanghai! ${shortName(player.name)}.`);
  postToHost({ type: 'plix:announce', clips: ['shanghai'] });
  showBanner('SHANGHAI!', `${player.name} wins on the ${state.round}s`, SHANGHAI_BANNER_MS);
}

function announceVisit({ state, player: { name, score }, total, halvedFrom }: Step): void {
  // The turn is back at the first seat only when a new round begins, and a finished game announces
  // none.
  const announceNewRound = (waitMs?: number) => state.cur === 0 && !state.over && announceRound(state, waitMs);
  if (halvedFrom === null) {
    say(visitCall(name, total));
    // The last dart still shows, with its thrower and round.
    announceNewRound(LINGER_MS);
    return;
  }
  // A score of 75 halved to 37 is spoken as "Halved to 37" and shown as 75 → 37.
  say(`${visitCall(name, 0)} Halved to ${score}.`);
  // The round's banner waits its turn, or the last seat would never see why its score fell.
  showBanner('HALVED', `${name} · ${halvedFrom} → ${score}`, BANNER_MS, { bad: true, after: () => announceNewRound() });
}

/**
 * Equal scores share a place, so a draw gives several winners.
 */
const winners = (state: ShanghaiState) => standings(state).filter(({ placed }) => placed === 1);

function outcome(state: ShanghaiState): Outcome {
  const top = winners(state);
  // `shanghai` is a seat number or null. Compare it with null, because the first seat is 0 and
  // would count as false.
  const words =
    state.shanghai === null
      ? { kicker: top.length > 1 ? 'A DRAW' : 'WINNER', line: `${top[0]?.score} points after ${ROUNDS} rounds` }
      : { kicker: 'SHANGHAI!', line: `Single, double and treble ${state.round} in one visit` };
  return {
    ...words,
    headline: top.map(({ name }) => name.toUpperCase()).join(' & '),
    backdrop: <Street />,
    rows: standings(state).map(({ seat, placed, name, score }) => ({
      seat,
      placed,
      score,
      name: seat === state.shanghai ? `${name} · SHANGHAI` : name,
      text: `${score} pts`,
    })),
  };
}

runClassic<ShanghaiState>({
  meta,
  scoreOrder: 'high',
  kicker: 'PLIX Games · Classic',
  begin(names) {
    // Must be set before the announcement, whose text reads it.
    newest = newGame(names);
    announceRound(newest);
    return newest;
  },
  play(state, dart) {
    const step = throwDart(state, dart);
    newest = step.state;
    // A Shanghai comes first, so the winning visit gets no call of its total and no banner for a
    // next round.
    if (step.state.shanghai !== null) announceShanghai(step);
    else if (step.visitEnded) announceVisit(step);
    return step;
  },
  resultsIn: ({ shanghai }) => (shanghai === null ? null : RESULTS_AFTER_SHANGHAI_MS),
  aim: aimOf,
  outcome,
  finished(state) {
    const [winner, ...level] = winners(state);
    // A Shanghai was already called when it was thrown, so it isn't spoken again here.
    if (!winner || state.shanghai !== null) return;
    say(`${level.length ? "It's a draw" : `${shortName(winner.name)} wins`}, with ${winner.score}.`);
  },
  Play,
});
