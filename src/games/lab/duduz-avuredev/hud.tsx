/*
 * Turns a state and its view into the texts, pills and tiles of the HUD. A throw-off has its own
 * short model; otherwise the thrower and visit come from the state, and the lamp counts come from
 * the view. Fog replaces those counts and the lamp strip with question marks and changes the
 * thrower's task to words that reveal nothing.
 */
import { counted, dotted, NO_FIGURE } from '../../../common/wording';
import { LabCommon } from '../../show/common';
import { nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { Dawn } from './dawn';
import { foggy } from './fog';
import { litCount, MAX_WEBS, nightOf, visit, webCount } from './logic';
import type { LampState } from './state';
import { type Context, colorOf, GOLD, type LampView, PINK } from './view';

/**
 * Indexed by a lamp's numeric value and used as CSS classes, so the order must match the lamp
 * constants.
 */
const STATE_NAMES = ['dark', 'lit', 'shield', 'web'];
/**
 * Compared with the night's name, so it must stay equal to the entry in NIGHTS.
 */
const WINDY = 'Windy Night';

/** What the thrower has to do, in a few words. */
function task(lit: number, need: number, baron: boolean, fog: boolean): string {
  // Fog comes first, because the other texts would give the count away. The need itself is enough
  // for the Lamplighters, so the Baron has to get one below it: with 12 lit and 11 needed he must
  // put out 12 - 11 + 1 = 2. With 9 lit he is winning by 2.
  if (fog) return baron ? 'Foggy! Blow from memory' : 'Foggy! Light what you remember';
  if (baron) return lit >= need ? `Put out ${lit - need + 1} to win` : `Winning by ${need - lit} · keep them dark`;
  return lit >= need ? 'Safe for now · shield them' : `${counted(need - lit, 'more lamp')} for dawn`;
}

const hint = (state: LampState, baron: boolean): string =>
  baron
    ? dotted(`Gust ${state.gust}`, 'Double +1', 'Treble +2', nightOf(state).name === WINDY && 'blows anticlockwise')
    : 'Single lights · Double or treble lights and shields';

/** All twenty lamps at a glance, clockwise from 20, for the 3D view. */
function Strip({ state, view }: { state: LampState; view: LampView }) {
  // The strip goes round the board's order, while lamps are stored by number, hence the lookup at
  // number - 1.
  const fog = foggy(view);
  return (
    <div class="da-strip">
      <p>
        {LabCommon.ORDER.map((number) => (
          <i key={number} class={fog ? 'fog' : STATE_NAMES[view.lamps[number - 1] ?? 0]}>
            {fog ? '?' : number}
          </i>
        ))}
      </p>
      <Dawn state={state} view={view} />
    </div>
  );
}

function throwOffHud(state: LampState, { ids, vals }: NonNullable<LampState['throwoff']>): HudModel {
  const { cur } = state;
  // The throw-off's ids and vals run in parallel by place, not by seat. A player without a value
  // yet gets the placeholder figure.
  return {
    who: { name: `${nameOf(state, cur)} to throw`, color: colorOf(state, cur), sub: 'Baron of the Night throw-off' },
    pills: ids.map((seat, place) => ({
      k: nameOf(state, seat),
      v: vals[place] ?? NO_FIGURE,
      color: colorOf(state, seat),
      on: seat === cur,
    })),
    aim: { k: 'THROW-OFF', text: 'One dart each: number x ring, 25, bull 50. Highest wins' },
  };
}

export function hud(state: LampState, view: LampView, ctx: Context): HudModel {
  const { phase, throwoff, cur, players, need, plan, vi, over } = state;
  // Has to come before the rest, since the plan has run out by then and no visit says which side
  // is up.
  if (phase === 'throwoff' && throwoff) return throwOffHud(state, throwoff);
  const fog = foggy(view);
  const lit = litCount(view.lamps);
  const now = visit(state);
  const baron = now?.side === 'baron';
  // After the last visit vi equals the plan's length, so the visit tile is capped; a plan of 7
  // would otherwise read 8/7. The gold colour waits for clear air too, as it would betray that the
  // need is met. The strip is left out in the flat view, whose board already shows the lamps.
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: dotted(now?.dash && 'DAWN DASH', baron ? 'Duduz Avuredev' : 'Lamplighter', nightOf(state).name),
    },
    pills: players.map(({ name }, seat) => ({
      k: name,
      v: view.figures[seat],
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: { k: dotted(baron ? 'THE BARON' : 'LAMPLIGHTER', task(lit, need, baron, fog)), text: hint(state, baron) },
    tiles: [
      { k: 'Visit', v: `${Math.min(vi + 1, plan.length)}/${plan.length}` },
      { k: 'Webs', v: `${fog ? '?' : webCount(view.lamps)}/${MAX_WEBS}` },
    ],
    readout: { k: 'Lamps lit', v: `${fog ? '?' : lit}/${need}`, color: lit >= need && !fog ? GOLD : PINK },
    side: !ctx.flat && phase === 'play' && <Strip state={state} view={view} />,
  };
}
