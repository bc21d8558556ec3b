// What each state shows below its instruction.
import { Check } from 'lucide';
import type { ComponentType } from 'preact';
import { range } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { Diagram } from './diagram';
import { Gauges } from './gauge';
import type { ScreenState } from './live';
import { enlarge, READY_MS } from './screen';
import { area, devicesAsked, light, lock, still, upright } from './shown';

/** Small drawings have large letters. */
const cramped = () => upright.value || area.value.height < 560;

/**
 * Each pair is a tip and its reason. The reason shows on pads only, so the tip has to make sense
 * alone.
 */
const TIPS = [
  ['Left of the board', 'The 11 side'],
  ['About 45° round', 'Not straight on'],
  ['Level with the 11', 'Middle of the board'],
];

/**
 * There is nothing to measure before a board is found, so this state has a drawing and tips in
 * place of gauges.
 */
function NoBoard() {
  return (
    <>
      <div class="pls-card drawing">
        <h3 class="pad-only">THE BEST SPOT</h3>
        <Diagram kind="hint" />
      </div>
      <ul class="pls-tips">
        {TIPS.map(([tip, why]) => (
          <li key={tip}>
            <Icon of={Check} />
            <p>
              <b>{tip}</b>
              <span class="pad-only">{why}</span>
            </p>
          </li>
        ))}
      </ul>
    </>
  );
}

const BestSpotKey = () => <small class="pls-key">Best spot · 30–60°</small>;

/**
 * The whole card is a button that asks for the bigger diagram, which Position shows. In an upright
 * or low area the compact drawing is used.
 */
function Adjust() {
  const card = (
    <button type="button" class="pls-card drawing" aria-label="Make the diagram bigger" onClick={() => enlarge(true)}>
      <span class="pad-only title">
        WHERE TO PUT IT <BestSpotKey />
      </span>
      <Diagram kind={cramped() ? 'compact' : 'full'} />
    </button>
  );
  // The same two parts in both layouts: upright puts the gauges first, otherwise the diagram
  // leads.
  return upright.value ? (
    <>
      <Gauges />
      {card}
    </>
  ) : (
    <>
      {card}
      <Gauges />
    </>
  );
}

/**
 * The enlarged counterpart of Adjust. Pressing the card asks for the small diagram again, and the
 * gauges shrink to pills to make room.
 */
const Position = () => (
  <>
    <button type="button" class="pls-card drawing" aria-label="Make the diagram smaller" onClick={() => enlarge(false)}>
      <span class="title">
        FROM ABOVE · FROM THE SIDE{' '}
        <span class="pad-only">
          <BestSpotKey />
        </span>
      </span>
      <Diagram kind={cramped() ? 'compact' : 'hero'} />
    </button>
    <Gauges pills />
  </>
);

/**
 * One signal feeds both the figure and the bar. Only the figure is rounded, so at 42.6 it reads
 * 43% while the bar stands at 42.6%.
 */
const Locking = () => (
  <>
    <div class="pls-card lock">
      <h3>LOCKING ON</h3>
      <p class="figure">
        {Math.round(lock.value)}
        <small>%</small>
      </p>
      <div class="pls-bar">
        <i style={{ width: `${lock.value}%` }} />
      </div>
      <p class="pad-only">Keep it still for a second. Hands off the stand.</p>
    </div>
    <Gauges />
  </>
);

/**
 * The bar's animation lasts READY_MS, taken from the screen module so that the two share one
 * duration. The "still" class marks the bar when motion is to be held.
 */
const Locked = () => (
  <div class="pls-ready">
    <i class="tick">
      <Icon of={Check} />
    </i>
    <h2>Camera ready</h2>
    <p>Scoring is on. Good darts.</p>
    <div class="pls-bar">
      <i class={classes(still.value && 'still')} style={{ animationDuration: `${READY_MS}ms` }} />
    </div>
    <h3>STARTING YOUR GAME</h3>
  </div>
);

/**
 * Segments up to the light level are lit, and those above 5 are marked as wanted. At level 4 four
 * are lit and none of them is wanted; from 6 the meter counts as enough. The gauges below show
 * "Needs light" in this state.
 */
const Dark = () => (
  <>
    <div class="pls-card">
      <h3>
        BRIGHTNESS <b>Too dark</b>
      </h3>
      <div class={classes('pls-meter', light.value >= 6 && 'enough')}>
        {range(1, 10).map((segment) => (
          <i key={segment} class={classes(segment <= light.value && 'lit', segment > 5 && 'wanted')} />
        ))}
      </div>
      <p class="pls-ends">
        <span>Now</span>
        <span>Good from here</span>
      </p>
      <p class="pad-only">Light from above or beside the board works best. Avoid a bright window behind it.</p>
    </div>
    <Gauges />
  </>
);

/**
 * Only the second step's wording depends on the layout. The closing line about coming back is for
 * pads.
 */
const Denied = () => (
  <>
    <ol class="pls-steps">
      <li>
        Open <b>Settings</b>
      </li>
      <li>
        {upright.value ? 'Scroll down, tap' : 'Scroll down and tap'} <b>PLIX</b>
      </li>
      <li>
        Turn on <b>Camera</b> <i class="switch" />
      </li>
    </ol>
    <p class="pls-after pad-only">Come back here afterwards and the camera starts straight away.</p>
  </>
);

/**
 * The "asked" class follows devicesAsked, which makes the card stand out once the devices have
 * been asked for.
 */
const Unsupported = () => (
  <div class={classes('pls-card', devicesAsked.value && 'asked')}>
    <h3>WORKS ON</h3>
    <p class="pls-devices">[Supported iPhone and iPad models]</p>
    <p>
      <b>Every game still works</b>
      <span class="pad-only"> here</span>. You tap the scores in instead.
    </p>
  </div>
);

/**
 * The type demands a body for each state but the empty one, so a new ScreenState doesn't compile
 * until it has an entry here.
 */
export const BODIES: Record<Exclude<ScreenState, ''>, ComponentType> = {
  noboard: NoBoard,
  setup: Adjust,
  position: Position,
  locking: Locking,
  locked: Locked,
  dark: Dark,
  denied: Denied,
  unsupported: Unsupported,
};
