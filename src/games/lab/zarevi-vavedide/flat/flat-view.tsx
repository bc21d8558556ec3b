/*
 * Draws the cave game in two dimensions: the board with the tail and the last dart's footprints on
 * one side, the dragon's den and the players' rows on the other. FlatView passes state and view
 * through a trailing hook and hands the delayed pair down, so board, den and rows all tell the
 * same moment. Nothing here changes the game. Keys on visit, act and sack make Preact build an
 * element anew when its event changes, so an animation on it can start afresh. Once the game is
 * over, the board gives way to the winners and confetti.
 */
import { angleOf, pointAt } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { colorOf, nameOf } from '../../kit/players';
import { SeatRow, SeatRows } from '../../kit/seat-row';
import type { CaveState } from '../state';
import { type Act, type CaveView, numbersText } from '../view';
import { zoneNext, zoneNow } from '../zone';
import { Ring } from './ring';

/** Round the numbers, none of which it may hide. */
const TAIL_RADIUS = 130;
/**
 * Angle of the board's right-hand side, where the tail enters from the dragon.
 */
const QUARTER = Math.PI / 2;
/**
 * Nine gems, 0 to 8, as range takes in both ends: the most one dart can add to the sack, a treble
 * with the third dart at 3 × 3.
 */
const GEMS = range(0, 8);
const GLITTER = range(0, 35);

/**
 * Gives a point as SVG path text. SVG counts y downwards and pointAt upwards, hence the minus
 * sign; without it the tail would lie on the number mirrored top to bottom.
 */
const place = (radius: number, angle: number): string => {
  const { x, y } = pointAt(radius, angle);
  return `${x.toFixed(1)} ${(-y).toFixed(1)}`;
};

/** It comes in from the dragon on the right, and lies down on its number by the shorter way. */
function Tail({ creaky }: { creaky: number }) {
  const angle = angleOf(creaky);
  const over = angle - QUARTER;
  // More than half a turn clockwise becomes the rest of the circle the other way. At 342 degrees,
  // over is 252 and short -108; at 0 degrees it is -90 already and stays.
  const short = over > Math.PI ? over - 2 * Math.PI : over;
  // Goes straight to the circle's right-hand edge, then round it in an arc. The large-arc flag can
  // stay 0 because short spans at most half a turn; the sweep flag is 1, clockwise, for a positive
  // short and 0 otherwise.
  const path = `M 230 0 L ${place(TAIL_RADIUS, QUARTER)} A ${TAIL_RADIUS} ${TAIL_RADIUS} 0 0 ${short > 0 ? 1 : 0} ${place(TAIL_RADIUS, angle)}`;
  return (
    <svg class="zv-tail" viewBox="-120 -120 240 240" aria-hidden="true">
      <path class="beyond edge" d="M 228 0 H 700" />
      <path class="beyond" d="M 228 0 H 700" />
      <path class="edge" d={path} pathLength={1} />
      <path d={path} pathLength={1} />
      <path class="back" d={path} />
      <g class="tip" transform={`translate(${place(129, angle)}) rotate(${(angle * 180) / Math.PI})`}>
        <path d="M 0 9 L -9 -5 Q 0 -10 9 -5 Z" />
      </g>
    </svg>
  );
}

/** Footprints where the dart has landed, and what it won. */
function Steps({ act, color }: { act: Act; color: string }) {
  // Without a number hit there is nowhere to put the feet, and a segment of 0 counts as none.
  if (!act.tile || act.t === 'miss') return null;
  const angle = angleOf(act.tile);
  // The bull has no direction, so its feet stand in the centre; other numbers get theirs at radius
  // 70, well inside the tail.
  const { x, y } = act.tile === BULL ? { x: 0, y: 0 } : pointAt(70, angle);
  return (
    <svg
      class={classes('zv-steps', act.t)}
      viewBox="-120 -120 240 240"
      aria-hidden="true"
      style={{ '--player': color }}
    >
      <g transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)})`}>
        {[-1, 1].map((side) => (
          <g key={side} class="foot" transform={`translate(${6 * side} ${3 * side}) rotate(${8 * side})`}>
            <ellipse rx="4.4" ry="7.4" />
            {range(-1, 1).map((toe) => (
              <circle key={toe} cx={3 * toe} cy={-10 + Math.abs(toe)} r="1.7" />
            ))}
          </g>
        ))}
        {act.gems > 0 && act.t !== 'wake' && (
          <text class="lk-gain" y="-16">
            +{act.gems}
          </text>
        )}
      </g>
    </svg>
  );
}

type Mood = 'asleep' | 'awake' | 'sneezes' | 'happy';

/**
 * Takes the mood from the latest act. A creak or a wake is tested before the party, so a closing
 * act of that kind still shows him awake or sneezing.
 */
function moodOf({ act, party }: CaveView): Mood {
  if (act?.t === 'creak') return 'awake';
  if (act?.t === 'wake') return 'sneezes';
  return act?.t === 'lullaby' || party ? 'happy' : 'asleep';
}

/**
 * Four moods share three pictures. Den makes one image for each distinct name and moves the class
 * 'on' between them instead of changing a source.
 */
const PICTURES: Record<Mood, string> = { asleep: 'asleep', happy: 'asleep', awake: 'awake', sneezes: 'sneeze' };

/** Vurarav on his treasure, and the sack that is being filled under his nose. */
function Den({ state, view }: { state: CaveState; view: CaveView }) {
  // The figure on the sack is keyed by its value, but glitter and gems by the act's id, so two
  // grabs of the same size still count as two events.
  const { act, sack, party } = view;
  const mood = moodOf(view);
  const next = zoneNext(state);
  return (
    <div class={classes('zv-den', mood)}>
      <div class="zv-dragon">
        {[...new Set(Object.values(PICTURES))].map((name) => (
          <img
            key={name}
            src={`./zarevi-vavedide-assets/${name}.webp`}
            alt=""
            class={classes(name === PICTURES[mood] && 'on')}
          />
        ))}
        {range(0, 2).map((letter) => (
          <i key={letter} class="z" style={{ '--n': letter }}>
            {mood === 'happy' && !party ? '♪' : 'Z'}
          </i>
        ))}
        {mood === 'awake' && <b class="huh">?!</b>}
        {mood === 'sneezes' && (
          <span key={act?.id} class="zv-glitter">
            {GLITTER.map((piece) => (
              <i key={piece} style={{ '--n': piece }} />
            ))}
          </span>
        )}
      </div>
      {!party && (
        <div class="zv-sack" style={{ '--player': colorOf(state, state.cur) }}>
          <svg viewBox="0 0 100 100" aria-hidden="true">
            <path class="cloth" d="M 36 26 Q 4 44 8 74 Q 12 97 50 97 Q 88 97 92 74 Q 96 44 64 26 Z" />
            <path class="cloth" d="M 34 8 Q 50 16 66 8 L 61 25 L 39 25 Z" />
            <path class="tie" d="M 35 25 Q 50 31 65 25" />
          </svg>
          <strong key={sack}>{state.phase === 'off' ? '×1' : sack}</strong>
          {act?.t === 'grab' || act?.t === 'lullaby' ? (
            <span key={act.id} class="zv-gems">
              {GEMS.slice(0, act.gems).map((gem) => (
                <i key={gem} style={{ '--n': gem }} />
              ))}
            </span>
          ) : null}
        </div>
      )}
      {party && (
        <div class="zv-winners">
          {state.winners.map((seat) => (
            <img
              key={seat}
              src="./zarevi-vavedide-assets/winner.webp"
              alt=""
              style={{ '--player': colorOf(state, seat), '--n': seat }}
            />
          ))}
        </div>
      )}
      {next.length > 0 && (
        <p class="zv-then">
          THEN <b>{numbersText(next)}</b>
        </p>
      )}
    </div>
  );
}

/**
 * The thrower's row is up during play, the winners' rows once the party is on. In a tiptoe-off,
 * seats that are not among off.ids are shown as out.
 */
function Row({ state, view, seat }: { state: CaveState; view: CaveView; seat: number }) {
  const { cur, phase, off } = state;
  const { party, banks, badges, wakes } = view;
  const { little } = state.players[seat] ?? {};
  // One badge gives one full star and two hollow ones. The Math.max below guards repeat, which
  // throws on a negative count.
  const held = badges[seat] ?? 0;
  const won = party && state.winners.includes(seat);
  return (
    <SeatRow
      name={nameOf(state, seat)}
      color={colorOf(state, seat)}
      figure={banks[seat] ?? 0}
      up={won || (!party && seat === cur)}
      out={phase === 'off' && !off?.ids.includes(seat)}
    >
      {little && <span>LITTLE TIPTOER</span>}
      {state.badgesOn && <span class="zv-stars">{'★'.repeat(held) + '☆'.repeat(Math.max(0, 3 - held))}</span>}
      <span>woke {wakes[seat]}</span>
    </SeatRow>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView(props: { state: CaveState; view: CaveView }) {
  // Both must trail together: delaying only one would pair a new act with another moment's thrower
  // and colour.
  const state = useTrailing(props.state);
  const view = useTrailing(props.view);
  // vid rises with each visit and each turn of a tiptoe-off, so as a key it lays the tail down
  // again even when the next thrower faces the same number.
  const { cur, vid, creaky } = state;
  const { act, party: over } = view;
  return (
    <div class={classes('lk-duo zv-flat', over && 'alone')}>
      {!over && (
        <Ring zone={zoneNow(state)} next={zoneNext(state)}>
          <Tail key={vid} creaky={creaky} />
          {act && <Steps key={act.id} act={act} color={colorOf(state, cur)} />}
        </Ring>
      )}
      <div class="lk-high zv-cave">
        <Den state={state} view={view} />
        <SeatRows count={state.players.length}>
          {[...state.players.keys()].map((seat) => (
            <Row key={seat} state={state} view={view} seat={seat} />
          ))}
        </SeatRows>
      </div>
      {over && <Confetti color={colorOf(state, state.winners[0] ?? 0)} />}
    </div>
  );
}
