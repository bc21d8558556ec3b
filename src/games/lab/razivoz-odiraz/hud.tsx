/*
 * Builds the texts and panels around the game: what to aim at, the menu, the station picker and
 * the HUD model. Advice on aiming is worked out from `state`, so it fits the next dart, while the
 * crate, the cooked stock and the ticks come from `view` and change as the events land. `hud` puts
 * it all together, and the 2D page reuses `HitBox` and `Menu`.
 */
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { LabCommon } from '../../show/common';
import { colorOf, nameOf } from '../kit/players';
import { RolePicker } from '../kit/role-picker';
import type { HudModel } from '../kit/types';
import { quarterLetter, STATIONS } from './banquet';
import {
  bookingOf,
  CHOP_MAX,
  courseOf,
  heatNums,
  heatQuarter,
  holders,
  jobOf,
  locked,
  openTables,
  stationOf,
} from './logic';
import type { KitchenState } from './state';
import { TargetBoard } from './target';
import { taskOf } from './task';
import { type Context, type KitchenView, STATION } from './view';

export const ASSETS = './razivoz-odiraz-assets';
/**
 * Above this many players, so from six on, the HUD gets the class `ro-many`.
 */
const MANY = 5;

/** The numbers to throw at, as large as the page has type. */
export function HitBox({ state }: { state: KitchenState }) {
  // An empty `numbers` means that any number will do, which shows as "ANY NUMBER" with a class of
  // its own.
  const { kind, caption, numbers, note } = taskOf(state);
  return (
    <div class={classes('ro-hit lk-said', !numbers.length && 'any')} style={{ '--tint': STATION[kind].color }}>
      <small>{caption}</small>
      <p>{numbers.length ? numbers.map((number) => <b key={number}>{number}</b>) : <b>ANY NUMBER</b>}</p>
      <span>{note}</span>
    </div>
  );
}

/** Every course with its tables, ticked off as they are served. */
export function Menu({ state, view }: { state: KitchenState; view: KitchenView }) {
  const { courses, over } = state;
  return (
    <ol class="ro-menu">
      {courses.map(({ key, name, tables, top }, course) => {
        const served = view.served[course] ?? [];
        // Tables of later courses show as "?" until their course begins. The top table is marked
        // under the same condition, so it isn't given away early.
        const known = course <= state.ci;
        return (
          <li
            key={key}
            class={classes(course === state.ci && !over && 'now', served.length === tables.length && 'done')}
          >
            <b>{name}</b>
            {tables.map((table) => (
              <i key={table} class={classes(served.includes(table) && 'served', known && table === top && 'top')}>
                {served.includes(table) ? '✓' : known ? table : '?'}
              </i>
            ))}
          </li>
        );
      })}
    </ol>
  );
}

/**
 * The order of the checks matters: station first, then whether there is anything to work with, and
 * then whether there is room. The texts must agree with what the rules do with the dart.
 */
function aim(state: KitchenState): HudModel['aim'] {
  const { chopped, cooked, cookMax, phase, wobbly } = state;
  const station = stationOf(state);
  const heat = heatNums(state).join(', ');
  if (station === 'chop') {
    return chopped === CHOP_MAX
      ? { k: 'CHOP · CRATE FULL', text: 'The crate is full: anything chopped now is lost' }
      : { k: `CHOP · CRATE ${chopped}/${CHOP_MAX}`, text: 'Any hit chops. Treble or bullseye adds 3' };
  }
  if (station === 'cook') {
    // Comes before the check for a full shelf: without anything chopped the dart chops 1, even if
    // the shelf is full.
    if (!chopped) return { k: 'COOK · LEND A HAND', text: 'Nothing to cook: any dart chops 1' };
    // Here a hit has no effect but a miss still costs a chopped piece, so the text warns of it.
    return cooked === cookMax
      ? {
          k: 'COOK · SHELF FULL',
          text: `The shelf is full (${cookMax}): cooking does nothing. A miss still feeds the dog`,
        }
      : {
          k: `COOK · HEAT ${quarterLetter(heatQuarter(state))}`,
          text: `Heat quarter ${heat} or a bull. Treble cooks 3`,
        };
  }
  // With nothing cooked the server helps out. Chopped stock makes the heat quarter count; an empty
  // crate means that any dart chops 1.
  if (!cooked) {
    const text = chopped ? `heat quarter ${heat} or a bull cooks 1` : 'any dart chops 1';
    return { k: 'SERVE · LEND A HAND', text: `Nothing to serve: ${text}` };
  }
  const open = openTables(state);
  const top = locked(state);
  // Set only when one table is left and no top table is held back. With 16 open and 17 locked it
  // stays undefined, because 16 isn't the last.
  const last = open.length === 1 && top === null ? open[0] : undefined;
  const where =
    last === undefined
      ? `${open.length > 1 ? 'Tables' : 'Table'} ${open.join(', ')}.`
      : `Last ${courseOf(state).name.toLowerCase()} table is ${last}.`;
  // Neighbours are named just for a last table: for 9 they are 14 and 12. With several open the
  // list would be too long, so the text stays general.
  const wobbles = last === undefined ? ' Neighbours wobble' : ` ${LabCommon.neighbours(last).join(' or ')} will wobble`;
  return {
    k: `${phase === 'panic' ? 'PUDDING PANIC' : 'SERVE'} · ${cooked} READY`,
    text: dotted(where + (wobbly ? wobbles : ''), top !== null && `top table ${top} last`),
  };
}

/**
 * Shows a card for each station with its holders and places, and a seat for each player. A tap
 * sends a `pick` action and the last button sends `autoJobs`; the logic decides whether they
 * count.
 */
export function Stations({ state, ctx }: { state: KitchenState; ctx: Context }) {
  const { players, pick, crew } = state;
  return (
    <RolePicker
      ctx={ctx}
      kicker={`PICK YOUR STATION · ${bookingOf(state).name.toUpperCase()}`}
      picker={{ name: nameOf(state, pick), color: colorOf(state, pick) }}
      cards={STATIONS.map((station) => ({
        ...STATION[station],
        sign: <img class="ro-face" src={`${ASSETS}/${station}.webp`} alt="" />,
        holders: holders(state, station).map(({ name }) => name),
        places: crew[station],
        action: { type: 'pick', station },
      }))}
      seats={players.map(({ name, job }, seat) => ({
        name,
        color: colorOf(state, seat),
        role: job ? STATION[job].name : undefined,
        on: seat === pick,
      }))}
      rest={{ label: 'AUTO-PLACE THE REST', action: { type: 'autoJobs' } }}
    />
  );
}

export function hud(state: KitchenState, view: KitchenView, ctx: Context): HudModel {
  const { phase, pick, cur, players, over, won, rounds, cookMax } = state;
  const booking = bookingOf(state).name;
  const panic = phase === 'panic';
  // Returns early, since nobody has a station yet and the rest of the model needs one.
  if (phase === 'pick') {
    return {
      who: { name: 'Pick your stations', color: colorOf(state, pick), sub: booking },
      aim: { k: 'STATIONS', text: 'Tap a station for each player' },
    };
  }
  // Empty once the game is over. That switches `who` to the result and drops the aim and the side
  // panels.
  const station = stationOf(state);
  return {
    look: classes('ro', players.length > MANY && 'ro-many', panic && 'ro-panic'),
    who: station
      ? {
          name: `${nameOf(state, cur)} to ${STATION[station].verb}`,
          color: colorOf(state, cur),
          sub: dotted(phase === 'panic' && 'PUDDING PANIC', courseOf(state).name, booking),
        }
      : { name: won ? 'Direvuz served' : 'Chips for the Mayor', color: STATION.chop.color, sub: booking },
    pills: players.map(({ name }, seat) => ({
      k: name,
      v: jobOf(state, seat)?.toUpperCase() ?? '–',
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: station ? aim(state) : undefined,
    tiles: [
      { k: 'Round', v: panic ? 'PANIC' : `${state.round + 1}/${rounds}` },
      { k: 'Crate', v: `${view.chopped}/${CHOP_MAX}` },
      { k: 'Cooked', v: `${view.cooked}/${cookMax}` },
    ],
    ...(!ctx.flat &&
      station && {
        side: <Menu state={state} view={view} />,
        lower: <HitBox state={state} />,
        corner: (
          <div class="lk-plan">
            <TargetBoard state={state} />
          </div>
        ),
      }),
  };
}
