/*
 * Draws the game in 2D: the dartboard with the sausage next to one rail per player, on which a
 * gull moves right as it fills. The state gives names, tummies and whose turn it is; the view
 * gives the chips told so far, the running act and the crowned seat. Position, belly and score
 * thus keep step with the banners instead of running ahead with the rules. Nothing is kept between
 * renders, and movement comes from classes and custom properties handed to the stylesheet.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { Confetti } from '../kit/confetti';
import { SausageBoard } from './hud';
import { fill, isFull, pct } from './logic';
import type { RadarState } from './state';
import { APPETITE_WORD, colorOf, pecking, type RadarView, shown } from './view';

/** How much rounder a full gull is. */
const BELLY = 0.42;
/**
 * An overfilled gull stops growing here: its belly factor ends at 1 + 0.42 × 1.15, about 1.48.
 */
const MOST_FAT = 1.15;
/**
 * The same for every splash, so they are built once. The radii repeat 3, 4, 5, and `--n` lets the
 * stylesheet tell the drops apart.
 */
const DROPS = range(0, 6).map((drop) => <circle key={drop} cy="-8" r={3 + (drop % 3)} style={{ '--n': drop }} />);

/** Stands on the origin and looks to the right. */
function Bird({ color, fat, king }: { color: string; fat: number; king: boolean }) {
  // Later shapes cover earlier ones, so the order matters: the wing lies over the belly, the
  // neckerchief over both. The crown sits inside the head's group to move along with it. `--round`
  // runs from 1 for an empty gull to 1.42 for a full one.
  return (
    <g class="bird" stroke-linecap="round" stroke-linejoin="round">
      <path stroke="#ff8a1f" stroke-width="5" fill="none" d="M-7-16V-3h10M8-16V-3h10" />
      <path fill="#8799ac" d="M-20-42l-27 7 5 9 26 4z" />
      <path fill="#fffdf6" d="M-6-44q2-26 8-34l24 6q0 20-6 34z" />
      <g class="belly" style={{ '--round': 1 + BELLY * fat }}>
        <ellipse cy="-33" rx="25" ry="20" fill="#fffdf6" />
        <path fill="#eadfcb" d="M-20-22q20 14 42-2-20 22-42 2z" />
      </g>
      <path fill="#9fb0c2" d="M-22-44q22-10 31 5-8 17-32 14l-18-3q2-12 19-16z" />
      <path fill="#2c313c" d="M-41-28l18 3q8 1 14-1-6 9-20 7-9-2-12-9z" />
      <g class="head">
        <circle cx="15" cy="-74" r="16.5" fill="#fffdf6" />
        <path class="jaw" fill="#f08c12" d="M28-70l19 3q-8 7-19 5z" />
        <path fill="#ffbd1c" d="M27-80q18-2 25 8 1 6-4 7l-21-4z" />
        <circle cx="46" cy="-69" r="2.4" fill="#e8382c" />
        <circle cx="20" cy="-80" r="6.4" fill="#fff" stroke="#c4ced6" />
        <circle cx="22" cy="-80" r="3.4" fill="#14161c" />
        <path stroke="#9aa7b3" stroke-width="3.4" fill="none" d="M12-88q8-5 15 0" />
        {king && (
          <g class="crown">
            <path fill="#fffaf0" stroke="#10243a" stroke-width="1.5" d="M0-90L24-128 32-86q-16 6-32-4z" />
            <path fill="#e0262f" d="M9-90L24-128 20-86zM27-88l-3-40 8 42z" />
            <path stroke="#ffc94a" stroke-width="5" d="M3-87l-3 7M12-84l-1 8M21-83l1 8M30-85l3 7" />
          </g>
        )}
      </g>
      <path fill={color} d="M-4-58q14 9 29 1l2 9q-16 9-33-1z" />
      <path fill={color} stroke="#0003" d="M12-50l11-2 5 23-12 3z" />
    </g>
  );
}

/**
 * The state may be several events ahead of the view, so whatever would spoil a dart must be read
 * from the view.
 */
interface Props {
  state: RadarState;
  view: RadarView;
}

function Row({ state, view, seat }: Props & { seat: number }) {
  const gull = state.players[seat];
  if (!gull) return null;
  // The gull as told so far; every measure below uses it and not `gull`, whose chips already
  // include darts still to be shown.
  const now = shown(gull, seat, view);
  // Held at 1 so that a gull past full stays at the rail's end. With a fill of 1.13 it stands at
  // 100.0% while its belly still grows, as that has its own, higher limit.
  const share = Math.min(1, fill(now));
  const stuffed = isFull(now);
  const act = view.act?.seat === seat ? view.act : null;
  const won = view.won === seat;
  const active = !state.over && state.cur === seat;
  // Outside a peck-off there is no list and the comparison gives false, so nobody is marked as
  // out. A plain `!` would mark everybody.
  const out = pecking(state)?.includes(seat) === false;
  // The act's id is the key of the posed group: a new id builds the group anew, which restarts its
  // animation even if the class is the same as before.
  return (
    <div
      class={classes('zr-row', active && 'on', out && 'out', stuffed && 'stuffed', won && 'won')}
      style={{ '--tint': colorOf(state, seat), '--at': `${(100 * share).toFixed(1)}%` }}
    >
      <div class="zr-name">
        <Fit>{gull.name}</Fit>
        <small>{APPETITE_WORD[gull.appetite]}</small>
        {!state.over && state.helpings.includes(seat) && <i class="zr-twice">×2</i>}
      </div>
      <div class="zr-rail">
        <i class="zr-fill" />
        <svg class="zr-gull" viewBox="-50 -100 104 100" aria-hidden="true">
          <g key={act?.id} class={classes('pose', act?.kind, won && 'king')}>
            <Bird color={colorOf(state, seat)} fat={Math.min(MOST_FAT, fill(now))} king={won} />
            {act?.kind === 'splash' && <g class="drops">{DROPS}</g>}
            {act?.figure && (
              <text class="figure" x="4" y="-104">
                {act.figure}
              </text>
            )}
          </g>
        </svg>
      </div>
      <div class="zr-score">
        <b>
          {now.chips}
          <small>/{gull.tummy}</small>
        </b>
        <small>{stuffed ? 'FULL UP' : `${pct(now)}%`}</small>
      </div>
    </div>
  );
}

/** The pier's rails one over another: each gull walks along its own as its tummy fills. */
export function FlatView({ state, view }: Props) {
  // Six players or more get the `many` layout. The winner is compared with null because seat 0 can
  // win too.
  return (
    <div class={classes('lk-duo zr-flat', state.players.length > 5 && 'many')}>
      <SausageBoard state={state} />
      <div class="zr-rows lk-said">
        {state.players.map((_, seat) => (
          <Row key={seat} state={state} view={view} seat={seat} />
        ))}
      </div>
      {view.won !== null && <Confetti color={colorOf(state, view.won)} />}
    </div>
  );
}
