/*
 * Draws the 2D form of the game: the board ring with the last dart's bite, the monster with his
 * thought cloud, and the players' places at the table. `FlatView` passes trailing copies of state
 * and view down to the other components, so they all draw the same moment. The current act picks
 * the face, the flying food, the crumbs and the quake, and its id serves as a key so that a
 * repeated act starts its animation anew. At the party the ring and the cloud make way for
 * confetti.
 */
import { angleOf, pointAt } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { useTrailing } from '../../../../ui/trailing';
import { parse } from '../../../show/parse';
import { Confetti } from '../../kit/confetti';
import { colorOf, nameOf } from '../../kit/players';
import { SeatRow, SeatRows } from '../../kit/seat-row';
import type { DartKind } from '../craving';
import { Takings } from '../hud';
import type { FeastState } from '../state';
import { type Act, type FeastView, sitsOut } from '../view';
import { Ring } from './ring';

/** His faces, photographed from the 3D scene. */
const FACES = ['hungry', 'gape', 'munch', 'sad', 'burp', 'cheer'] as const;
type Face = (typeof FACES)[number];

/**
 * Typed by act, so a new kind of act will not compile until it has a face here.
 */
const FACE_OF: Record<Act['t'], Face> = {
  flies: 'gape',
  yum: 'munch',
  nearly: 'munch',
  jelly: 'munch',
  cherry: 'cheer',
  crumb: 'sad',
  miss: 'sad',
  burp: 'burp',
  fulltum: 'munch',
  butterfingers: 'cheer',
  spoon: 'cheer',
};
const BITS = range(0, 17);

const picture = (name: string): string => `./devodud-ezi-assets/${name}.webp`;
const foodOf = (kind?: DartKind): string => picture(kind === 'jelly' ? 'sweet' : 'cake');

/** Where the dart has landed, and what it is worth to him. */
function Bite({ act: { t, yums = 0 }, label }: { act: Act; label: string }) {
  // A label that cannot be parsed, or one without a segment, counts as 0 and draws no bite.
  const { segment = 0 } = parse(label) ?? {};
  if (!segment) return null;
  // Bull has no angle and sits at the centre; other numbers lie 70 units out. The y is negated
  // below because it grows upwards here and downwards in SVG.
  const { x, y } = segment === BULL ? { x: 0, y: 0 } : pointAt(70, angleOf(segment));
  return (
    <svg class={classes('ez-bite', t)} viewBox="-120 -120 240 240" aria-hidden="true">
      <g transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)})`}>
        <circle r="17" />
        <text y="8">{t === 'crumb' ? '✕' : yums ? `+${yums}` : '●'}</text>
      </g>
    </svg>
  );
}

/** His pictures all have this frame, in which his mouth has its place. */
const FRAME = { width: 460, height: 382 };
const MOUTH = 'translate(230 190)';

/**
 * Centre x, centre y and radius of each circle. The sum x + y serves as the key, so it has to
 * differ between entries: the first gives 94, the second 76.
 */
const LUMPS = [
  [60, 34, 26],
  [34, 42, 22],
  [87, 42, 22],
  [20, 58, 17],
  [101, 58, 17],
  [40, 66, 22],
  [80, 66, 22],
  [60, 58, 30],
  // Thoughts on their way up.
  [108, 90, 7.5],
  [116, 102, 4],
] as const;

/**
 * Keyed by the craving, so a new number builds the cloud again and restarts any entrance
 * animation.
 */
function Cloud({ craving, phase }: FeastState) {
  return (
    <div class="ez-cloud" key={craving}>
      <svg viewBox="0 0 122 96" aria-hidden="true">
        {LUMPS.map(([x, y, radius]) => (
          <circle key={x + y} cx={x} cy={y} r={radius} />
        ))}
      </svg>
      <small>{phase === 'off' ? 'FEED-OFF' : 'I WANT'}</small>
      <b>{craving}</b>
    </div>
  );
}

function Monster({ state, view }: { state: FeastState; view: FeastView }) {
  const { act, party: over } = view;
  // The party outranks the act, and with neither he looks hungry. All faces stay in the picture
  // and only the chosen one gets `on`, so a change of face does not wait for an image to load.
  const face = over ? 'cheer' : act ? FACE_OF[act.t] : 'hungry';
  return (
    <div class="ez-monster">
      <svg
        class={classes('ez-figure', act?.t, over && 'party')}
        viewBox="52 34 356 348"
        preserveAspectRatio="xMidYMax"
        aria-hidden="true"
      >
        {FACES.map((name) => (
          <image key={name} {...FRAME} href={picture(name)} class={classes('face', name === face && 'on')} />
        ))}
        <g transform={MOUTH}>
          {act?.t === 'flies' && (
            <image
              key={act.id}
              href={foodOf(act.kind)}
              x="-36"
              y="-36"
              width="72"
              height="72"
              class={classes('food', act.kind)}
            />
          )}
          {act && act.t !== 'flies' && act.t !== 'miss' && (
            <g key={act.id} class="bits">
              {BITS.map((bit) => (
                <circle key={bit} r={4 + (bit % 3) * 1.6} style={{ '--n': bit }} />
              ))}
            </g>
          )}
        </g>
      </svg>
      {!over && <Cloud {...state} />}
    </div>
  );
}

/** A place at the table. */
function Mat({ state, view, seat }: { state: FeastState; view: FeastView; seat: number }) {
  // While playing, the row marked as up is the current thrower's; at the party it is each
  // winner's.
  return (
    <SeatRow
      name={nameOf(state, seat)}
      color={colorOf(state, seat)}
      figure={view.yums[seat] ?? 0}
      up={view.party ? state.winners.includes(seat) : seat === state.cur}
      out={sitsOut(state, seat)}
    >
      <Takings state={state} view={view} seat={seat} />
    </SeatRow>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView(props: { state: FeastState; view: FeastView }) {
  const state = useTrailing(props.state);
  const view = useTrailing(props.view);
  const { act, party: over, fed } = view;
  // The bite shows only while the act matches this dart's kind. During `flies` the list still ends
  // with the previous dart, whose bite must not appear under the new one.
  const last = fed.at(-1);
  return (
    <div class={classes('lk-duo ez-flat', over && 'alone', act?.t === 'burp' && 'quakes')}>
      {!over && (
        <Ring craving={state.craving} zone={state.zone}>
          {act && last && act.t === last.kind && <Bite key={act.id} act={act} label={last.label} />}
        </Ring>
      )}
      <div class="lk-high ez-room">
        <Monster state={state} view={view} />
        <div class="ez-table">
          <SeatRows count={state.players.length}>
            {[...state.players.keys()].map((seat) => (
              <Mat key={seat} state={state} view={view} seat={seat} />
            ))}
          </SeatRows>
        </div>
      </div>
      {act?.t === 'burp' && <div key={act.id} class="ez-burp" />}
      {over && <Confetti color={colorOf(state, state.winners[0] ?? 0)} />}
    </div>
  );
}
