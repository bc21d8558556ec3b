/*
 * Sets up round the clock as a classic game by handing its rules, banners, settings and results to
 * runClassic. The rules in the logic module stay free of side effects, so the banners are shown
 * here, around the calls to them. The chosen mode lives in a signal outside any game and is copied
 * into the state when one begins.
 */
import '../bridge';
import { signal } from '@preact/signals';
import { oneOf } from '../../common/fields';
import { showBanner } from '../../ui/banner';
import { Chips } from '../../ui/chips';
import { Field } from '../../ui/sheet';
import { runClassic } from '../classic/page';
import { aimAt, BULL_TARGET, type ClockState, MODES, type Mode, newGame, standings, throwDart, thrower } from './logic';
import meta from './meta.json';
import { Play, Ring, targetLabel } from './play';

/**
 * Outlives a game, so a rematch is played in the same mode.
 */
const mode = signal<Mode>('Singles');
const MODE_CHIPS = [
  ['Singles', 'ANY HIT'],
  ['Doubles', 'DOUBLES ONLY'],
  ['Trebles', 'TREBLES ONLY'],
] as const;

runClassic<ClockState>({
  meta,
  scoreOrder: 'low',
  kicker: 'Plix Games · Match',
  Settings: () => (
    <Field label="What counts">
      <Chips options={MODE_CHIPS} current={mode.value} set={(chosen) => (mode.value = chosen)} />
    </Field>
  ),
  // An option that is not one of MODES leaves the current choice as it is.
  takeOptions({ clock }) {
    mode.value = oneOf(clock, MODES) ?? mode.value;
  },
  begin(names) {
    showBanner('AIM FOR 1', `${names[0]} to throw`, 1300);
    return newGame(names, mode.value);
  },
  // The player in the step is the one after the dart: a hit on 20 has already moved the target to
  // 21, which brings up BULL NEXT.
  play(state, dart) {
    const step = throwDart(state, dart);
    const { name, darts, done, target } = step.player;
    if (done) showBanner('ROUND THE CLOCK', `${name} · ${darts} darts`, 1800);
    else if (step.hit && target === BULL_TARGET) showBanner('BULL NEXT', name, 1100);
    return step;
  },
  aim: (state) => aimAt(thrower(state).target, state.mode),
  // Ring is given 22, one past the bull, so that all the numbers are drawn as passed and the
  // centre is not lit.
  outcome(state) {
    const order = standings(state);
    const winners = order.filter(({ placed }) => placed === 1);
    return {
      kicker: 'ROUND THE CLOCK',
      headline: winners.map(({ name }) => name.toUpperCase()).join(' & '),
      line: `Round the clock in ${order[0]?.darts} darts`,
      backdrop: (
        <div class="clock-round">
          <Ring target={BULL_TARGET + 1} />
        </div>
      ),
      rows: order.map(({ seat, placed, name, done, darts, target }) => ({
        seat,
        placed,
        name,
        score: done ? darts : undefined,
        text: done ? `${darts} darts` : `on ${targetLabel(target)}`,
      })),
    };
  },
  Play,
});
