/*
 * Builds the HUD from the rules' state and the view: a card for each wrestler, then the aim line,
 * tiles and readout. Stamina, rungs, damage and whereabouts are read from the view, while names,
 * limits and whose turn it is come from the state, so a figure added here has to be taken from the
 * right one.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { Corners } from './corners';
import { makingEntrance } from './logic';
import type { RingState } from './state';
import { GOLD, hint, PINK, RED, type RingView, roundLine } from './view';

const MANY = 8;
const TAGS = { ring: '', side: 'ringside', gone: 'out for good' };

function Card({ state, view, seat }: { state: RingState; view: RingView; seat: number }) {
  // A seat that the view lacks is shown as gone, without pips.
  const { stamina, where, rungs, comebacks } = view.w[seat] ?? { stamina: 0, where: 'gone', rungs: 0, comebacks: 0 };
  const wrestler = state.w[seat];
  const climbing = where === 'side';
  // Ringside the pips count rungs, so 2 of 3 gives three pips with two full; otherwise they count
  // Stamina out of its maximum.
  const [filled, most] = climbing ? [rungs, state.set.rungTarget] : [stamina, wrestler?.max ?? 0];
  // Only the state knows `entered`, but the view must also have the wrestler in the ring.
  const entering = view.winner === null && where === 'ring' && !!wrestler && makingEntrance(wrestler);
  const tag = entering ? 'entrance' : TAGS[where];
  const on = seat === state.cur && view.winner === null;
  const name = nameOf(state, seat);
  // `repeat(0)` is an empty string, so a wrestler with no comebacks left gets one hollow star; if
  // the settings allow none, the stars are left out.
  return (
    <div
      class={classes('tr-card', where, on && 'on')}
      style={{ '--tint': colorOf(state, seat), '--letters': name.length }}
    >
      <b>{name}</b>
      {state.set.comebacks > 0 && <i class={classes(!comebacks && 'none')}>{'★'.repeat(comebacks) || '☆'}</i>}
      <span class="tr-pips">
        {where !== 'gone' && range(1, most).map((pip) => <u key={pip} class={classes(pip <= filled && 'full')} />)}
      </span>
      {tag && <small>{tag}</small>}
    </div>
  );
}

export function hud(state: RingState, view: RingView, { flat }: { flat: boolean }): HudModel {
  const { cur, phase, kind, set, w, sd, round } = state;
  const cards = (
    <div class="tr-cards">
      {w.map((_, seat) => (
        <Card key={seat} state={state} view={view} seat={seat} />
      ))}
    </div>
  );
  const look = classes('tr', w.length > MANY && 'tr-many', view.sd && 'tr-sd');
  const figures = (seat: number) => view.w[seat] ?? { dmg: 0, stamina: 0, rungs: 0 };
  if (state.over) {
    // Until the view names a winner, the damage shown is that of the last thrower.
    return { look, lower: cards, readout: { k: 'Damage', v: figures(view.winner ?? cur).dmg, color: PINK } };
  }
  // The phase is tested too, because `kind` keeps its last value during a throw-off.
  const climbing = kind === 'runin' && phase === 'play';
  const entering = !!w[cur] && makingEntrance(w[cur]);
  const aimed =
    phase === 'tiebreak' ? 'THROW-OFF' : climbing ? 'RUN-IN · 1 DART' : entering ? 'MAKING ENTRANCE · AIM' : 'AIM';
  return {
    look,
    lower: cards,
    corner: !flat && <Corners state={state} />,
    who: { name: `${nameOf(state, cur)} to throw`, color: colorOf(state, cur), sub: roundLine(state) },
    aim: { k: aimed, text: hint(state) },
    tiles: [
      { k: 'Round', v: round },
      { k: 'Damage', v: figures(cur).dmg },
    ],
    readout: climbing
      ? { k: 'Rungs', v: `${figures(cur).rungs}/${set.rungTarget}`, color: GOLD }
      : { k: 'Stamina', v: figures(cur).stamina, color: sd ? RED : PINK },
  };
}
