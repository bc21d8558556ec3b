/*
 * Turns the cave game's events into what players see and hear. Each handler changes the view, puts
 * up a banner, plays sounds and sets the 3D scene going if there is one, then gives back a time or
 * a promise. Darts, visits and banking go through `moment`, with the view change and banner in
 * `lands`, so that they can wait for the scene's own landing. Values come from the event where it
 * has them, because the state may already be further on.
 */
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { type Moment, moment } from '../kit/landing';
import { colorOf, everybody, nameOf } from '../kit/players';
import type { CaveScene } from './scene';
import { clink, SOUNDS, sound } from './sounds';
import type { CaveEvent, CaveState } from './state';
import { type Act, type CaveView, type Context, GOLD, GREY, gemsText, LILAC, PINK, RED } from './view';

type DartEvent = Extract<CaveEvent, { t: 'dart' }>;

/**
 * Counts up for as long as the module lives, so two equal acts in a row still differ by their
 * `id`.
 */
let acts = 0;

/**
 * Puts the act and the changes that belong to it into the view in one go, so neither is seen
 * without the other.
 */
function act(ctx: Context, t: Act['t'], tile: number, gems: number, changes: Partial<CaveView> = {}): void {
  ctx.setView({ ...changes, act: { id: ++acts, t, tile, gems } });
}

/**
 * Copies the list with one seat's value replaced. Without a view there is no list and the result
 * is empty; a seat outside the list changes nothing.
 */
const at = (values: readonly number[] = [], seat: number, value: number): number[] =>
  values.map((now, index) => (index === seat ? value : now));

function visit(ctx: Context, state: CaveState, event: Extract<CaveEvent, { t: 'visit' | 'offVisit' }>): Promise<void> {
  const { seat, creaky, tiles } = event;
  // Only a `visit` event carries `next`; in the tiptoe-off there are no such tiles to show.
  const next = event.t === 'visit' ? event.next : [];
  // Clears what the previous thrower left behind before the scene moves on to this one.
  ctx.setView({ sack: 0, k: 0, kind: null, act: null });
  return moment(ctx, {
    scene: (scene, lands) => scene.visit(seat, tiles, next, lands),
    lands: () => ctx.banner('SHHH...', `${nameOf(state, seat)} · creaky number ${creaky}`, LILAC, 1500),
    flat: { sounds: SOUNDS.shhh, ms: 1300 },
  });
}

/**
 * Kept gems are named first, even if others were lost. With neither, only the sneeze is told.
 */
function caught({ keep, lost }: DartEvent, name: string): string {
  if (keep) return `${name} keeps ${keep} (Little Tiptoer)`;
  return lost ? 'The gems roll back to the pile' : 'Vurarav sneezes glitter';
}

/**
 * The type asks for an entry for each kind of dart, so a new kind will not compile until it has
 * its moment here.
 */
const MOMENTS: Record<DartEvent['kind'], (event: DartEvent, ctx: Context, state: CaveState) => Moment<CaveScene>> = {
  miss: ({ tile }, ctx) => ({
    scene: (scene) => scene.miss(),
    lands() {
      act(ctx, 'miss', tile, 0);
      ctx.banner('MISS', 'No gems, no danger', GREY, 900);
    },
    flat: { ms: 900 },
  }),

  grab: ({ k, tile, gems, sack, seat }, ctx, state) => ({
    scene: (scene, lands) => scene.grab(tile, gems, sack, lands),
    lands() {
      act(ctx, 'grab', tile, gems, { sack });
      // The gems already include the multiplier, which is only mentioned: 6 gems with `k` 3 read
      // "+6 (×3)", and with `k` 1 just "+6".
      const worth = `+${gems}${k > 1 ? ` (×${k})` : ''}`;
      ctx.banner('CLINK', dotted(worth, `sack ${sack}`), colorOf(state, seat), 1200);
    },
    flat: { sounds: SOUNDS[clink(k)], ms: 900 },
  }),

  lullaby: ({ tile, gems, sack }, ctx) => ({
    scene(scene, lands) {
      sound(ctx, 'lullaby');
      // Both run at once, so the longer of the two times is the one to wait for.
      return Math.max(scene.lullaby(), scene.grab(tile, gems, sack, lands));
    },
    lands() {
      act(ctx, 'lullaby', tile, gems, { sack });
      ctx.banner('LULLABY', `+${gems} · the creaky floor shrinks back`, LILAC, 1700);
      ctx.say('Lullaby');
    },
    flat: { sounds: SOUNDS.lullaby, ms: 1300 },
  }),

  egg: ({ tile, gems, bank, seat }, ctx, state) => ({
    scene: (scene, lands) => scene.egg(gems, lands),
    lands() {
      // The egg skips the sack, so only the bank changes and the gems in the sack stay at risk.
      act(ctx, 'egg', tile, gems, { banks: at(ctx.view?.banks, seat, bank) });
      ctx.banner('GOLDEN EGG', `+${gems} straight into ${nameOf(state, seat)}’s chest`, GOLD, 1700);
      ctx.say('Golden egg!');
    },
    flat: { sounds: SOUNDS.egg, ms: 1300 },
  }),

  wake(event, ctx, state) {
    const { seat, tile, keep, lost, bank, badges } = event;
    return {
      scene: (scene, lands) => scene.creak(tile, keep, lands),
      lands() {
        // The flat version starts with the "ahh" alone, so the sneeze has to be added here when
        // there is no scene.
        if (!ctx.scene) sound(ctx, 'achoo');
        // The event has no count of wakes, so this one number is taken from the state.
        const wakes = at(ctx.view?.wakes, seat, state.players[seat]?.wakes ?? 0);
        const changes = { banks: at(ctx.view?.banks, seat, bank), badges: at(ctx.view?.badges, seat, badges) };
        act(ctx, 'wake', tile, lost, { sack: 0, wakes, ...changes });
        ctx.banner('AH... AH... ACHOO!', caught(event, nameOf(state, seat)), RED, 1900);
        ctx.say('Achoo!');
      },
      flat: { sounds: SOUNDS.ahh, ms: 2000, landsMs: 700 },
    };
  },
};

export const play = playEvents<CaveState, Context>(
  {
    round({ round, total }, ctx) {
      // The scene announces the round itself, so the banner is only for playing without one.
      if (ctx.scene) return ctx.scene.round(round, total);
      ctx.banner(`ROUND ${round} / ${total}`, '', LILAC, 1000);
      return 900;
    },

    visit: (event, ctx, state) => visit(ctx, state, event),
    offVisit: (event, ctx, state) => visit(ctx, state, event),

    async dart(event, ctx, state) {
      const { k, kind } = event;
      ctx.setView({ k, kind });
      // Shows the creak while the dart's moment is still to come; its landing then replaces this
      // act with the wake.
      if (kind === 'wake') act(ctx, 'creak', event.tile, 0);
      await moment(ctx, MOMENTS[kind](event, ctx, state));
    },

    badges({ seat, gems, bank }, ctx, state) {
      // The badges have been swapped, so they go back to 0 as the bank rises.
      ctx.setView({ banks: at(ctx.view?.banks, seat, bank), badges: at(ctx.view?.badges, seat, 0) });
      ctx.banner('BRAVE BADGES +3', `${nameOf(state, seat)} swaps 3 badges for 3 gems`, GOLD, 1800);
      ctx.say('Brave badges!');
      sound(ctx, 'badges');
      return ctx.scene?.badges(gems) ?? 1500;
    },

    bank({ seat, gems, bank }, ctx, state) {
      const name = nameOf(state, seat);
      return moment(ctx, {
        scene: (scene, lands) => scene.bank(gems, lands),
        lands() {
          act(ctx, 'bank', 0, gems, { sack: 0, banks: at(ctx.view?.banks, seat, bank) });
          // Leaving with nothing is allowed, but gets its own line and is not spoken aloud.
          const line = gems ? `${name} banks ${gemsText(gems)}` : `${name} tiptoes away with an empty sack`;
          ctx.banner('TIPTOE AWAY', line, PINK, 1500);
          if (gems) ctx.say('Tiptoe away!');
        },
        flat: { sounds: SOUNDS.away, ms: 1300 },
      });
    },

    off({ ids, again }, ctx, state) {
      ctx.setView({ k: 0, kind: null, act: null });
      const line = `${everybody(state, ids)}: one dart each`;
      ctx.banner('TIPTOE-OFF', again ? `Still level! ${line}` : line, PINK, 2200);
      ctx.say('Tiptoe off!');
      sound(ctx, 'off');
      ctx.scene?.sign('TIPTOE', 'OFF');
      return 2000;
    },

    // Plays a tiptoe-off dart with the same scenes as a normal one. The score stands in for both
    // gems and sack, and neither the sack nor the banks in the view are touched.
    async offDart({ seat, label, tile, score, kind }, ctx, state) {
      const wakes = kind === 'wake';
      ctx.setView({ k: 1, kind });
      await moment(ctx, {
        scene(scene, lands) {
          if (wakes) return scene.creak(tile, 0, lands);
          return score ? scene.grab(tile, score, score, lands) : scene.miss();
        },
        lands() {
          act(ctx, kind, tile, score);
          // A wake goes before the score: it reads ACHOO! whatever was scored, then any score
          // above 0 is a CLINK and 0 a MISS.
          const title = wakes ? 'ACHOO!' : score ? 'CLINK' : 'MISS';
          const line = dotted(nameOf(state, seat), label, `${score} ${score === 1 ? 'point' : 'points'}`);
          ctx.banner(title, line, score ? colorOf(state, seat) : GREY, 1400);
        },
        flat: { sounds: wakes || score ? SOUNDS[wakes ? 'achoo' : clink(score)] : [], ms: 1300 },
      });
      // Leaves the result standing for another half second before this event counts as done.
      if (ctx.scene) await ctx.wait(500);
    },

    win({ winners, shared }, ctx, state) {
      const names = everybody(state, winners);
      ctx.setView({ party: true, act: null });
      ctx.banner('QUIETEST FEET', shared ? `${names} share the win` : names, PINK, 2800);
      ctx.say(`${names} ${shared ? 'have' : 'has'} the quietest feet!`);
      sound(ctx, 'win');
      // Only the first winner is celebrated in the scene, even when the win is shared; the banner
      // names them all.
      ctx.scene?.celebrate(winners[0] ?? 0);
      return ctx.scene ? 3500 : 1500;
    },
  },
  ['round', 'visit', 'offVisit', 'off'],
);
