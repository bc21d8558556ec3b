/*
 * Draws the banquet in 2D: three stations, the menu, the Mayor and the target board. Whose turn it
 * is and which course is on come from `state`, while stocks, ticked tables and the running moment
 * come from `view`, which the event handlers update as things land. Animations run off class names
 * made from the moment's kind, and keys made from its id restart them.
 */
import { PawPrint } from 'lucide';
import { hyphenated } from '../../../common/names';
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { Confetti } from '../kit/confetti';
import { nameOf } from '../kit/players';
import { STATIONS } from './banquet';
import { ASSETS, HitBox, Menu } from './hud';
import { CHOP_MAX, stationOf } from './logic';
import type { KitchenState, Station } from './state';
import { CRATE } from './stock';
import { TargetBoard } from './target';
import { GREEN, type KitchenView, STATION } from './view';

interface Props {
  state: KitchenState;
  view: KitchenView;
}

/**
 * Slots count from 0 here, so 4 chopped fills slots 0 to 3.
 */
const Crate = ({ chopped }: { chopped: number }) => (
  <p class="ro-crate">
    {CRATE.map((kind, slot) => (
      <i key={slot} class={classes(slot < chopped && 'in')}>
        <img src={`${ASSETS}/${kind}.webp`} alt="" />
      </i>
    ))}
  </p>
);

/**
 * Slots count from 1 here, hence `<=` where the crate has `<`. The number of slots follows
 * `cookMax`, which differs between bookings.
 */
const Shelf = ({ state, view }: Props) => (
  <p class="ro-shelf">
    {range(1, state.cookMax).map((slot) => (
      <i key={slot} class={classes(slot <= view.cooked && 'in')}>
        <img src={`${ASSETS}/${state.courses[state.ci]?.key}.webp`} alt="" />
      </i>
    ))}
  </p>
);

/** The course's tables, each with its number until its plate has come. */
function Hall({ state, view }: Props) {
  // May be undefined, and then the hall is drawn empty.
  const course = state.courses[state.ci];
  return (
    <p class="ro-hall">
      {course?.tables.map((table) => {
        // Read from the view and not from `course.served`, so that the plate appears when its
        // delivery lands.
        const served = view.served[state.ci]?.includes(table);
        return (
          <i key={table} class={classes(served && 'in', table === course.top && 'top')}>
            {served ? <img src={`${ASSETS}/${course.key}.webp`} alt={`${table} served`} /> : table}
          </i>
        );
      })}
    </p>
  );
}

/**
 * One station with its chef, stock and caption. The caption names the thrower while the station is
 * up, and otherwise says what the number counts.
 */
function StationBox({ state, view, station }: Props & { station: Station }) {
  const { moment } = view;
  const up = stationOf(state) === station;
  const course = state.courses[state.ci];
  // Three tables with one ticked in the view gives "2 left". Missing lists count as empty.
  const left = (course?.tables.length ?? 0) - (view.served[state.ci]?.length ?? 0);
  // All three rows are built on each render and one is used; `things` holds what is drawn on the
  // counter.
  const stock = {
    chop: [`${view.chopped}`, `/${CHOP_MAX}`, 'chopped', <Crate key="stock" chopped={view.chopped} />],
    cook: [`${view.cooked}`, `/${state.cookMax}`, 'cooked', <Shelf key="stock" state={state} view={view} />],
    serve: [`${left}`, ' left', course?.name, <Hall key="stock" state={state} view={view} />],
  } as const;
  const [count, of, what, things] = stock[station];
  // `cleared`, `won` and `lost` carry no station and move every chef. For any other kind, just the
  // chef whose station matches acts, while the others keep key 0 and are not remounted.
  const acts = moment && (moment.station === station || ['cleared', 'won', 'lost'].includes(moment.kind));
  return (
    <section class={classes('ro-station', station, up && 'up')} style={{ '--tint': STATION[station].color }}>
      <h3>{STATION[station].name.toUpperCase()}</h3>
      <div key={acts ? moment.id : 0} class={classes('ro-chef', acts && moment.kind)}>
        <img src={`${ASSETS}/${station}.webp`} alt="" decoding="sync" />
        {acts && moment.text && <b>{moment.text}</b>}
      </div>
      <div class="ro-counter">
        <strong>
          {count}
          <small>{of}</small>
        </strong>
        {things}
      </div>
      <small>{up ? hyphenated(nameOf(state, state.cur)) : what}</small>
    </section>
  );
}

/** The kitchen from the front, and the board beside it. */
export function FlatView({ state, view }: Props) {
  // The Mayor's figure below is keyed by the moment's id alone, so he reacts to every moment; the
  // dog keeps key 0 until a `dog` moment comes, and then runs.
  const { moment } = view;
  const panic = state.phase === 'panic';
  // While stations are being picked there is no thrower or station to show, so only the empty
  // frame is drawn.
  if (state.phase === 'pick') return <div class="ro-flat" />;
  return (
    <div class={classes('lk-duo board-last ro-flat', panic && 'panic', moment?.kind)}>
      <div class="ro-kitchen">
        {!state.over && <HitBox state={state} />}
        <div class="ro-line">
          {STATIONS.map((station) => (
            <StationBox key={station} state={state} view={view} station={station} />
          ))}
          <figure
            key={moment?.kind === 'dog' ? moment.id : 0}
            class={classes('ro-dog', moment?.kind === 'dog' && 'runs')}
          >
            <Icon of={PawPrint} />
          </figure>
        </div>
        <Menu state={state} view={view} />
      </div>
      <div class="ro-target">
        <figure key={moment?.id} class={classes('ro-mayor', moment?.kind)}>
          <img src={`${ASSETS}/mayor.webp`} alt="" decoding="sync" />
        </figure>
        <TargetBoard state={state} />
      </div>
      {moment?.kind === 'won' && <Confetti color={GREEN} />}
    </div>
  );
}
