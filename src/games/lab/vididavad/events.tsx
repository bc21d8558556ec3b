/*
 * Turns the events of a game into what the players see and hear. A handler changes the view, puts
 * up banners and sounds, and moves the scene when `ctx.scene` exists; without one, the times in
 * `FLAT_MS` replace the scene's own. Numbers that handlers return are milliseconds. A shot has two
 * halves: `fire` shows a volley in the air, waits, and only then writes its results into the
 * view's seas, so the view lags behind the rules until the shell lands.
 */
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { told } from '../kit/landing';
import { SHIPS } from './fleet';
import { ADMIRAL, other } from './logic';
import type { SeaScene } from './scene';
import type { BySide, FireEvent, Landing, SeaState, Ship, ShotKind, ShotResult, Side } from './state';
import { COLOR, type Context, HIT, NAME, playerName, type SeaView, sideName, WATER, withLandings } from './view';

/**
 * `short` and `single` are left out, so they get no banner on firing; a single shows its label,
 * such as S20, under the landing banner instead.
 */
const BIG_SHOTS: Partial<Record<ShotKind, string>> = {
  vididavad: 'VIDIDAVAD!',
  torpedo: 'TORPEDO!',
  spot: 'SPOTTED!',
  grounded: 'PLANE GROUNDED',
  air: 'AIR STRIKE!',
};
const FLAT_SOUNDS: Record<ShotKind, Effect> = {
  vididavad: 'fanfare',
  torpedo: 'whoosh',
  spot: 'ping',
  air: 'dive',
  short: 'short',
  single: 'boom',
  grounded: 'boom',
};
/**
 * `sunk` and `win` also fall back to these times when a scene returns 0, because they use `||`;
 * `laststand`, `sudden` and `duel` use `??` and keep a 0.
 */
const FLAT_MS = { fire: 650, sunk: 1200, laststand: 900, sudden: 900, duel: 600, win: 900 };
const NOTHING_FLIES_MS = 400;
const GROUNDED_MS = 300;
const LONGEST_WIN_MS = 2600;

/**
 * Gives each volley an id of its own. FlatView builds a key from it, so two equal shots in a row
 * still mount fresh elements and run as separate volleys.
 */
let shots = 0;
let toldOfRings = false;

const fleetsOf = ({ fleets: { red, blue } }: SeaState): BySide<Ship[]> => ({ red: red ?? [], blue: blue ?? [] });

/** Covers the screen until the placing side's player says that nobody else is looking. */
export function askForFleet(ctx: Context, state: SeaState, side: Side): void {
  const rival = other(side);
  // An unmanned rival has nobody to send away, so the line then starts at TAP.
  const lookAway = state.unmanned[rival] ? '' : `${sideName(state, rival).toUpperCase()}, LOOK AWAY · `;
  ctx.cover(
    <>
      <p class="k">{NAME[side]} FLEET</p>
      <p class="n" style={{ color: COLOR[side] }}>
        {sideName(state, side)}
      </p>
      <p class="s">{lookAway}TAP WHEN READY TO PLACE YOUR SHIPS</p>
    </>,
    () => {
      // The cover goes and the placer is set only on the tap, so the placing view does not open
      // while the rival may still be looking.
      ctx.cover();
      ctx.setView({ placer: side });
    },
  );
}

/**
 * Starts the flight in the scene and returns its length. It returns 0 when the event lacks the
 * cell or number that its kind needs, which `fire` turns into `NOTHING_FLIES_MS`. What remains at
 * the end is `grounded`, which moves nothing in the scene.
 */
function shoot(scene: SeaScene, { kind, cells, n, cell, sea }: FireEvent): number {
  const [only] = cells;
  if (kind === 'single') return only ? scene.shot(only, sea) : 0;
  if (kind === 'short') return scene.short();
  if (kind === 'vididavad') return scene.vididavad(cells, sea);
  if (kind === 'torpedo') return scene.torpedo(cells, sea);
  if (kind === 'spot') return n === undefined ? 0 : scene.spot(n, sea);
  if (kind === 'air') return cell ? scene.airStrike(cell, sea) : 0;
  return GROUNDED_MS;
}

/** Shells have come down on a side's sea. */
export function land({ view, setView }: Pick<Context, 'view' | 'setView'>, sea: Side, landings: readonly Landing[]) {
  if (view) setView({ seas: { ...view.seas, [sea]: withLandings(view.seas[sea], landings) } });
}

/**
 * One hit outweighs any misses, and a miss outweighs cells already fired at: hit, miss, already
 * gives `hit` with 1. An empty list comes out as `already`, so `fire` checks `cells.length` before
 * it sounds or shows the result.
 */
function verdict(cells: readonly Landing[]): { result: ShotResult; hits: number } {
  const count = (result: ShotResult) => cells.filter((landing) => landing.result === result).length;
  const hits = count('hit');
  return { result: hits ? 'hit' : count('miss') ? 'miss' : 'already', hits };
}

const CALLS: Record<ShotResult, string> = { hit: 'HIT!', miss: 'SPLASH', already: 'ALREADY FIRED THERE' };
const LANDING_SOUNDS: Record<ShotResult, Effect> = { hit: 'hit', miss: 'splash', already: 'already' };

function bigShotLine({ kind, n, label }: FireEvent): string {
  if (kind === 'spot') return n === undefined ? '' : `Lane ${n} spotted`;
  return kind === 'grounded' ? 'Sharpshooters fly no plane' : label;
}

/**
 * The order matters: the volley goes up unlanded, the wait covers its flight, and only afterwards
 * do the sea, the spotted lane and the readout change. Writing the sea earlier would give the
 * result away in mid-air.
 */
async function fire(event: FireEvent, ctx: Context, state: SeaState): Promise<void> {
  const { by, sea, kind, cells, label, n } = event;
  const bigShot = BIG_SHOTS[kind];
  if (event.assumedOuter && !toldOfRings) {
    toldOfRings = true;
    console.info('[broadside] a single arrived without its ring: counted as OUTER');
  }
  const volley = { id: ++shots, by, kind, cells, n, landed: false };
  ctx.setView({ volley });
  ctx.flatSfx(FLAT_SOUNDS[kind]);
  const ms = ctx.scene ? shoot(ctx.scene, event) : FLAT_MS.fire;
  if (bigShot) ctx.banner(bigShot, bigShotLine(event), undefined, 1300);
  await ctx.wait(ms || NOTHING_FLIES_MS);

  const { result, hits } = verdict(cells);
  land(ctx, sea, cells);
  if (n !== undefined) spotted(ctx, sea, n, true);
  ctx.setView({ volley: { ...volley, landed: true } });
  // The readout is the players' own: the Admiral's shots are not among the darts on the board.
  if (state.teams[by].length) ctx.setView({ last: { by, kind, label, cells, ...(n !== undefined && { n }) } });
  if (cells.length) ctx.flatSfx(LANDING_SOUNDS[result]);
  const color = hits ? HIT : WATER;
  if (kind === 'short') ctx.banner('SHOT FALLS SHORT', '', color, 1100);
  else if (cells.length) {
    // Two hits by a torpedo read "2 HITS!" above "TORPEDO"; one hit by a single reads "HIT!" above
    // its label.
    ctx.banner(hits > 1 ? `${hits} HITS!` : CALLS[result], bigShot?.replace('!', '') ?? label, color, 1100);
  }
  await told(ctx, state, hits ? 900 : 600);
}

/**
 * Takes the number out before adding it again, so a lane spotted twice is listed once. With `lit`
 * false it stays out.
 */
function spotted(ctx: Context, side: Side, n: number, lit: boolean): void {
  if (!ctx.view) return;
  const sea = ctx.view.seas[side];
  const others = sea.spotted.filter((number) => number !== n);
  ctx.setView({ seas: { ...ctx.view.seas, [side]: { ...sea, spotted: lit ? [...others, n] : others } } });
}

/** The Admiral's whole visit belongs to the player's step, after which the sea is the player's again. */
function handOver(ctx: Context, { side, seat }: { side: Side; seat: number }, phase: SeaView['answering']): void {
  // A seated player gives null. Two such visits in a row leave `answering` unchanged, and the
  // scene is then not turned from here; it turns when the Admiral's part begins or ends.
  const answering = seat === ADMIRAL ? phase : null;
  if (answering === ctx.view?.answering) return;
  ctx.scene?.turn(side);
  ctx.setView({ answering });
}

export const play = playEvents<SeaState, Context>(
  {
    place({ side }, ctx, state) {
      askForFleet(ctx, state, side);
    },

    invalid(_, ctx) {
      ctx.sfx('buzz');
    },

    start({ first }, ctx, state) {
      const { scene } = ctx;
      // A side without players is fired for by the Admiral, so an empty team falls back to his
      // seat.
      const name = playerName(state, state.teams[first][0] ?? ADMIRAL);
      scene?.play({ first, fleets: fleetsOf(state) });
      ctx.banner(`${name} fires first`, `${NAME[first]} fleet`, COLOR[first], 1600);
      return scene ? 600 : 0;
    },

    admiral({ k, sudden }, ctx) {
      // `k` counts his shots from 0, so the banner comes once and not before each shot.
      if (k === 0) ctx.banner('THE ADMIRAL FIRES', sudden ? 'Sudden Death' : '3 quick shots', COLOR.blue, 1200);
      return ctx.scene ? 500 : 700;
    },

    fire,

    sunk({ sea, type }, ctx) {
      const { name } = SHIPS[type];
      const ms = ctx.scene?.sunk(type, sea) || FLAT_MS.sunk;
      ctx.flatSfx('sunk');
      if (ctx.view) {
        const { seas } = ctx.view;
        // Adding the type to `sunk` is what makes the chart repaint the ship's burning cells as a
        // wreck. The volley goes at the same time, so its landing marks do not lie over it.
        ctx.setView({ volley: null, seas: { ...seas, [sea]: { ...seas[sea], sunk: [...seas[sea].sunk, type] } } });
      }
      // The colour is that of the side that sank the ship, while the text names the fleet that
      // lost it. At 1200 ms for the step, the banner still gets 1500.
      ctx.banner(`${name} sunk!`, `${NAME[sea]} fleet`, COLOR[other(sea)], Math.max(1500, ms));
      ctx.say(`${name} sunk!`);
      return ms;
    },

    unspot({ sea, n }, ctx) {
      ctx.scene?.unspot(n, sea);
      spotted(ctx, sea, n, false);
    },

    fleet({ by }, ctx) {
      ctx.banner('FLEET SUNK!', `${NAME[other(by)]} has no ships left`, COLOR[by], 1600);
      return 1200;
    },

    turn({ side, seat, sudden }, ctx, state) {
      ctx.setView({ volley: null });
      handOver(ctx, { side, seat }, sudden ? 'sudden' : 'play');
      if (!sudden) ctx.banner(`${playerName(state, seat)} to throw`, `${NAME[side]} fleet`, COLOR[side], 1300);
      return 900;
    },

    laststand({ side, seat }, ctx, state) {
      handOver(ctx, { side, seat }, 'laststand');
      const ms = ctx.scene?.lastStand(side) ?? FLAT_MS.laststand;
      ctx.flatSfx('drum');
      ctx.setView({ light: 'dusk', volley: null });
      ctx.banner('LAST STAND', `${sideName(state, side)}: one visit to sink the fleet`, COLOR[side], 2200);
      ctx.say('Last stand!');
      return ms;
    },

    cap({ hits, sunk }, ctx) {
      ctx.banner('ROUND CAP', `Hits ${hits.red} v ${hits.blue} · sunk ${sunk.red} v ${sunk.blue}`, undefined, 1800);
      return 1600;
    },

    sudden(next, ctx) {
      handOver(ctx, next, 'sudden');
      const ms = ctx.scene?.suddenDeath() ?? FLAT_MS.sudden;
      ctx.flatSfx('drum');
      ctx.setView({ light: 'duel', duel: {}, volley: null });
      ctx.banner('SUDDEN DEATH', 'One dart each, highest wins', undefined, 2000);
      ctx.say('Sudden death!');
      return ms;
    },

    async duel({ side, value, label }, ctx, state) {
      const ms = ctx.scene?.duel(side, value) ?? FLAT_MS.duel;
      ctx.flatSfx('pop');
      // Both badges stay until the next pair begins.
      const before = ctx.view?.duel ?? {};
      // With red 20 and blue 5 on show, a new red 18 leaves only red 18; with red alone on show,
      // blue joins it. Comparing with undefined lets a value of 0 count as thrown.
      ctx.setView({
        duel: { ...(before.red !== undefined && before.blue !== undefined ? {} : before), [side]: value },
      });
      ctx.banner(String(value), `${sideName(state, side)} · ${label}`, COLOR[side], 1200);
      return ctx.wait(ms);
    },

    tie({ value }, ctx) {
      ctx.banner(`TIED ON ${value}`, 'Again!', undefined, 1300);
      return 1200;
    },

    win({ side }, ctx, state) {
      const ms = ctx.scene?.celebrate(side) || FLAT_MS.win;
      ctx.flatSfx('victory');
      ctx.setView({ won: side, volley: null });
      ctx.banner('VICTORY', sideName(state, side), COLOR[side], 2400);
      ctx.say(`${sideName(state, side)} wins!`);
      // Caps the step: a celebration of 4000 ms holds it for 2600, a shorter one for its own
      // length.
      return Math.min(ms, LONGEST_WIN_MS);
    },
  },
  ['start', 'turn', 'laststand', 'sudden'],
  ['cap', 'fleet'],
);
