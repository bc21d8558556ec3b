/*
 * Draws the climb: a lane of stones for each team, number plates, names, the flag and the goats.
 * Stones are outlines in a stretched drawing, while the rest are elements placed in per cent, and
 * both get their places from `spot`, so a goat stands on its stone on any screen. Ledges come from
 * the view and not from the game's state, which lets a goat go up one by one while the state is
 * already ahead.
 */
import { useMemo } from 'preact/hooks';
import { hyphenated } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { classes, tint } from '../../../../ui/classes';
import { colorOf } from '../../kit/players';
import type { GoatsState } from '../state';
import type { MountainView } from '../view';
import { GOAT } from './goat';
import { ROCK } from './land';

// All places are shares of the mountain's box in per cent, from its left and lower edges, so that it fits any screen.
const FOOT = { y: 11, width: 94 };
/**
 * Must agree with the flat top of the rock drawing, which lies at y 24 counted from above.
 */
const TOP = { y: 76, width: 74 };
/**
 * Shifts of the ledges to the right or left, by turns of four.
 */
const ZIGZAG = [0, 1, 0, -1];
const PLATES_EVERY = 5;

interface Lanes {
  teams: number;
  height: number;
}

/**
 * Lanes narrow evenly on the way up: with two teams from 47 at the foot to 37 at the summit.
 */
const laneWidth = ({ teams, height }: Lanes, ledge: number): number =>
  (FOOT.width + (TOP.width - FOOT.width) * (ledge / height)) / teams;

/**
 * Foot and summit stay in the middle of the lane. For team 1 of 2 on ledge 10 of 20, the width is
 * 42 and the shift -0.17, so x is 50 + 0.33 × 42 = 63.86 and y is 11 + 65 / 2 = 43.5.
 */
function spot(lanes: Lanes, team: number, ledge: number): { x: number; y: number } {
  const width = laneWidth(lanes, ledge);
  const sways = ledge > 0 && ledge < lanes.height;
  const aside = sways ? 0.17 * (ZIGZAG[(ledge + team) % ZIGZAG.length] ?? 0) : 0;
  return {
    x: 50 + (team + 0.5 - lanes.teams / 2 + aside) * width,
    y: FOOT.y + ((TOP.y - FOOT.y) * ledge) / lanes.height,
  };
}

const at = ({ x, y }: { x: number; y: number }) => ({ left: `${x}%`, bottom: `${y}%` });

/** The stones of a lane, as outlines on the stretched drawing. */
function stones(lanes: Lanes, team: number, ledges: readonly number[], thick: number, drop = 0): string {
  return ledges
    .map((ledge) => {
      const { x, y } = spot(lanes, team, ledge);
      const half = 0.29 * laneWidth(lanes, ledge);
      // A stone is 2 halves wide above and 1.6 below. The drawing counts y downwards, hence 100 -
      // y.
      return `M${(x - half).toFixed(2)} ${(100 - y + drop).toFixed(2)}h${(2 * half).toFixed(2)}l-${(0.2 * half).toFixed(2)} ${thick}h-${(1.6 * half).toFixed(2)}z`;
    })
    .join('');
}

/** A lane is grey stone, and in its team's colour as far as the goat has climbed. */
function Lane({ lanes, team, color, ledge }: { lanes: Lanes; team: number; color: string; ledge: number }) {
  // Thinner stones keep ledges apart on a high mountain: about 2.02 for 20 ledges, but the limit
  // of 2.4 for 15.
  const thick = Math.min(2.4, 0.62 * ((TOP.y - FOOT.y) / lanes.height));
  const all = range(1, lanes.height - 1);
  // `lanes` is a new object at each drawing, so its fields are compared instead. The team needs no
  // place here because it is the lane's key.
  return useMemo(
    () => (
      <>
        <path fill="#4d5b6b" d={stones(lanes, team, all, thick, 0.7)} />
        <path fill="#c6ced4" d={stones(lanes, team, all, thick)} />
        <path fill={color} d={stones(lanes, team, range(1, Math.min(ledge, lanes.height - 1)), thick)} />
      </>
    ),
    [lanes.teams, lanes.height, color, ledge],
  );
}

function Plates({ lanes }: { lanes: Lanes }) {
  return useMemo(
    () => (
      <>
        {range(0, lanes.teams - 1).flatMap((team) =>
          range(1, Math.ceil(lanes.height / PLATES_EVERY) - 1).map((plate) => {
            // With 20 ledges the plates are 5, 10 and 15; the summit itself gets none.
            const ledge = plate * PLATES_EVERY;
            return (
              <b key={`${team} ${plate}`} class="plate" style={at(spot(lanes, team, ledge))}>
                {ledge}
              </b>
            );
          }),
        )}
      </>
    ),
    [lanes.teams, lanes.height],
  );
}

/** The goats on their way up, with the rock under them. */
export function Mountain({ state, view }: { state: GoatsState; view: MountainView }) {
  const { players, height, team: up, over } = state;
  const { stand, stir, flag, won } = view;
  const lanes = { teams: players.length, height };
  return (
    <div class="tm-mountain" style={{ '--lanes': players.length }}>
      {ROCK}
      <svg class="lanes" viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
        {players.map(({ color }, team) => (
          <Lane key={team} lanes={lanes} team={team} color={color} ledge={stand[team] ?? 0} />
        ))}
      </svg>
      <Plates lanes={lanes} />
      {players.map(({ name, color }, team) => (
        <span key={name + team} class="name" style={{ ...tint(color), left: `${spot(lanes, team, 0).x}%` }}>
          {hyphenated(name)}
        </span>
      ))}
      {flag !== null && <i class="flag" style={{ ...tint(colorOf(state, flag)), ...at(spot(lanes, flag, height)) }} />}
      {players.map(({ color }, team) => {
        // Only one goat stirs at a time, and the others lose their movement class. The changing
        // key below replaces the inner element and so restarts the animation, while the outer one
        // stays.
        const moving = stir?.team === team ? stir : null;
        const look = classes(
          'climber',
          moving?.how,
          !over && team === up && 'up',
          won && (won.includes(team) ? 'won' : 'party'),
        );
        return (
          <div key={team} class={look} style={{ ...tint(color), ...at(spot(lanes, team, stand[team] ?? 0)) }}>
            <div key={moving?.id ?? 0} class="hop">
              {GOAT}
            </div>
          </div>
        );
      })}
    </div>
  );
}
