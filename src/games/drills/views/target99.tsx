/*
 * Shows a fixed number of darts at one chosen number, counting all its rings or a single one. The
 * mode decides the rule text, the ring lit on the dial and the by-hand buttons. The settings offer
 * only the modes that fit the chosen number.
 */
import { BULL } from '../../../common/dart';
import { percent } from '../../../common/numbers';
import { grouped } from '../../../common/wording';
import { ONLY_RING, playableMode, T9_DARTS, T9_MODES, T9_NUMBERS, type Target99, targetLabel } from '../rules/target99';
import { DartsLeft, Dial, RingValues } from './card-parts';
import { DartMeter } from './progress-parts';
import { allDone, choicesOf, type DrillView, hitKey, orNone, ringKeys, thisVisit } from './view';

/**
 * Keyed by mode; the tag line, the rule and the settings share these names.
 */
const MODE_NAMES = { all: 'All rings · S1 D2 T3', trebles: 'Trebles only', doubles: 'Doubles only' };

function tag({ num, limit, mode }: Target99): string {
  // The suffix appears only when one ring counts: number 20 with 33 darts and trebles gives "20s ·
  // 33 DARTS · TREBLES ONLY".
  const only = mode === 'all' ? '' : ` · ${MODE_NAMES[mode].toUpperCase()}`;
  return `${num === BULL ? 'BULL' : `${num}s`} · ${limit} DARTS${only}`;
}

function Rule({ state: { num, mode } }: { state: Target99 }) {
  if (mode !== 'all') {
    return (
      <p>
        <em>{MODE_NAMES[mode]}</em>: a point each.
      </p>
    );
  }
  // Reached only when all rings count. The bull has two rings instead of three, so it gets its own
  // text.
  if (num !== BULL) return <RingValues />;
  return (
    <p>
      Outer bull <em>1</em>, bullseye <em>2</em>.
    </p>
  );
}

export const target99: DrillView<Target99> = {
  tag,
  corner: ({ score }) => ['POINTS', score],
  card: (state) => (
    <>
      <Dial
        kicker="EVERY DART AT"
        figure={targetLabel(state)}
        target={{ segment: state.num, multiplier: ONLY_RING[state.mode] }}
      />
      <Rule state={state} />
      <DartsLeft count={state.limit - state.used} of={state.limit} />
    </>
  ),
  doneKicker: allDone,
  figure: thisVisit,
  // The meter runs on used, while the percentage is taken over darts and waits for the first one
  // to avoid dividing by zero.
  progress: ({ used, limit, hits, darts }) => (
    <DartMeter used={used} limit={limit}>
      scoring darts <b>{hits}</b>
      {darts > 0 && ` · ${percent(hits, darts)}%`}
    </DartMeter>
  ),
  stats: ({ score, limit, used }, best) => [
    ['POINTS', score],
    ['DARTS LEFT', limit - used],
    ['BEST', orNone(best)],
  ],
  keys: ({ num, mode }) => (mode === 'all' ? ringKeys(num) : hitKey(num, ONLY_RING[mode])),
  end: (state) => ({
    head: `33 / 66 / 99 · ${tag(state)}`,
    result: grouped(state.score),
    third: ['SCORING DARTS', state.hits, `${percent(state.hits, state.darts)}%`],
  }),
  settings({ t9Num }) {
    // playableMode gives back the mode to play for a number, so a mode that comes back changed
    // does not fit and is not offered. The list depends on the number chosen in the first row.
    const modes = T9_MODES.filter((mode) => playableMode(t9Num, mode) === mode);
    return [
      { label: 'Number', choices: choicesOf('t9Num', T9_NUMBERS, (num) => (num === BULL ? 'Bull' : String(num))) },
      { label: 'Darts', choices: choicesOf('t9Darts', T9_DARTS) },
      { label: 'What counts', choices: choicesOf('t9Mode', modes, (mode) => MODE_NAMES[mode]) },
    ];
  },
  opensWithSetup: true,
};
