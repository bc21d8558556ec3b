/*
 * Turns each event of the game into what players see and hear: a changed view, a banner, sometimes
 * speech, and a scene action or sounds. Most handlers go through `moment`, giving it a scene
 * action and a `lands` callback, with flat sounds and a length beside them. The view and the
 * banner change inside `lands`, so they belong to the landing and not to the start of the move.
 * The view is rebuilt step by step from its own last contents, while names and totals come from
 * the state.
 */
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { moment } from '../kit/landing';
import { everybody, nameOf } from '../kit/players';
import { ALIVE_POINTS, GOLD, JETPACK_POINTS, LEGS, type Part, PLAIN, SPARK_POINTS, STYLE } from './robot';
import { SOUNDS, sound } from './sounds';
import type { OdezState } from './state';
import {
  type Act,
  type Context,
  GOLDEN,
  GREY,
  ORANGE,
  PALE,
  PINK,
  partName,
  type RobotView,
  SLOT_WORDS,
  shineColor,
  TEAL,
} from './view';

/**
 * A plain `Omit` on a union keeps only the keys that all its members share. Taking the members one
 * at a time keeps `slot` on a fit and `old` on a swap.
 */
type Played = Act extends infer One ? (One extends Act ? Omit<One, 'id'> : never) : never;

/**
 * Shared by all seats and never reset, so no two acts get the same id. The figure uses the id as a
 * key, and so can play the same act twice in a row.
 */
let acts = 0;

/**
 * Replaces one seat's robot by a changed copy and passes the others on as they are. Without an
 * `act` the key is left out altogether, which is not the same as the null that `parade` and `win`
 * set to clear it.
 */
function change(ctx: Context, seat: number, changes: Partial<RobotView>, act?: Played): void {
  const robots = ctx.view?.robots.map((robot, at) => (at === seat ? { ...robot, ...changes } : robot));
  ctx.setView({ robots, ...(act && { act: { ...act, id: ++acts } as Act }) });
}

function partAt(ctx: Context, seat: number, slot: number): Part | null {
  return ctx.view?.robots[seat]?.slots[slot] ?? null;
}

/**
 * Copies the slots as the view has them at the time of the call. Handlers call it inside `lands`
 * for that reason: called earlier, it could bring back slots from before another change. A slot
 * outside the list changes nothing.
 */
function withPart(ctx: Context, seat: number, slot: number, part: Part): Pick<RobotView, 'slots'> {
  return { slots: (ctx.view?.robots[seat]?.slots ?? []).map((now, at) => (at === slot ? part : now)) };
}

const spannerLine = (kind: 'spanner' | 'bullseye', slot: number): string =>
  kind === 'spanner' ? `outer bull fixes the ${SLOT_WORDS[slot]}` : `bullseye! the ${SLOT_WORDS[slot]}`;

/**
 * The state already holds the whole batch of events, as `dart` relies on, so what a robot looked
 * like before an event has to be read from the view.
 */
export const play = playEvents<OdezState, Context>(
  {
    round({ round, total }, ctx) {
      // The first round starts without a banner.
      if (round === 1) return 0;
      ctx.banner(`ROUND ${round}`, `of ${total}`, TEAL, 1100);
      return 900;
    },

    dart({ seat, kind }, ctx, state) {
      // Only a miss has something to show here; other darts are told by the events that they
      // cause.
      if (kind !== 'miss') return 0;
      // A bolt among the same events means that the miss earned one. The banner thus follows what
      // the rules decided and does not count bolts itself.
      const gains = state.events.some(({ t }) => t === 'bolt');
      ctx.banner('MISS', dotted(nameOf(state, seat), gains ? 'a bolt for the box' : 'the bolt box is full'), GREY, 900);
      return 500;
    },

    fit({ seat, slot, style, shine }, ctx, state) {
      const part = { style, shine };
      return moment(ctx, {
        scene: (scene, lands) => scene.fit(seat, slot, part, lands),
        lands() {
          change(ctx, seat, withPart(ctx, seat, slot, part), { t: 'fit', seat, slot });
          const color = shine === PLAIN ? ORANGE : shineColor(shine);
          ctx.banner('CLANK!', `${nameOf(state, seat)} · ${partName(part)} ${SLOT_WORDS[slot]}`, color, 1500);
        },
        flat: { sounds: SOUNDS.clank, ms: 1200 },
      });
    },

    swap({ seat, slot, style, shine, from }, ctx, state) {
      const part = { style, shine };
      return moment(ctx, {
        scene: (scene, lands) => scene.swap(seat, slot, part, lands),
        lands() {
          // Has to be read before `change` puts the new part in, or the figure would have no old
          // part to show leaving. If the view has none, the old style is paired with the new
          // part's shine.
          const old = partAt(ctx, seat, slot) ?? { style: from, shine };
          change(ctx, seat, withPart(ctx, seat, slot, part), { t: 'swap', seat, slot, old });
          ctx.banner('SWAPSIES', `${nameOf(state, seat)} · ${STYLE[from]} out, ${STYLE[style]} in`, TEAL, 1500);
        },
        flat: { sounds: SOUNDS.swap, ms: 1200 },
      });
    },

    shine({ seat, slot, style, shine }, ctx, state) {
      const part = { style, shine };
      const gold = shine === GOLD;
      return moment(ctx, {
        scene: (scene, lands) => scene.shine(seat, slot, shine, lands),
        lands() {
          change(ctx, seat, withPart(ctx, seat, slot, part), { t: 'shine', seat, slot });
          const line = `${nameOf(state, seat)} · ${partName(part)} ${SLOT_WORDS[slot]}`;
          ctx.banner(gold ? 'GOLD!' : 'SHINY!', line, shineColor(shine), 1500);
          if (gold) ctx.say('Gold!');
        },
        flat: { sounds: SOUNDS[gold ? 'gold' : 'shiny'], ms: 1200 },
      });
    },

    bolt({ seat, bolts }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.bolt(bolts, lands),
        lands() {
          change(ctx, seat, { bolts }, { t: 'bolt', seat });
          ctx.banner('BOLT', `${nameOf(state, seat)} · ${bolts} of ${state.boltsAt}`, PALE, 1000);
        },
        flat: { sounds: SOUNDS.bolt, ms: 800 },
      });
    },

    spare({ seat, slot, kind }, ctx, state) {
      // Legs are plural and take no article, so a fit reads "build" before them and "build a"
      // before other slots. Any other kind is worded as a polish.
      const does = kind === 'fit' ? (slot === LEGS ? 'build' : 'build a') : 'polish the';
      return moment(ctx, {
        scene: (scene, lands) => scene.sparePart(seat, slot, lands),
        lands() {
          // Empties the bolt box and leaves the slots alone; they change only in `fit`, `swap` and
          // `shine`.
          change(ctx, seat, { bolts: 0 });
          ctx.banner('SPARE PART', `${nameOf(state, seat)} · the bolts ${does} ${SLOT_WORDS[slot]}`, PALE, 1500);
        },
        flat: { sounds: [...SOUNDS.rattle, ['bell', 300]], ms: 1200 },
      });
    },

    spanner({ seat, slot, kind }, ctx, state) {
      const bullseye = kind === 'bullseye';
      return moment(ctx, {
        scene: (scene, lands) => scene.spanner(seat, slot, kind, lands),
        lands() {
          // The robot itself stays as it is. The empty change is there to set the act, which makes
          // the figure draw a burst over the slot.
          change(ctx, seat, {}, { t: kind, seat, slot });
          const line = `${nameOf(state, seat)} · ${spannerLine(kind, slot)}`;
          ctx.banner(bullseye ? 'LIGHTNING BOLT' : 'SPANNER TIME', line, bullseye ? PINK : TEAL, 1400);
          if (bullseye) ctx.say('Lightning bolt!');
        },
        flat: { sounds: SOUNDS[bullseye ? 'zap' : 'spanner'], ms: 1000 },
      });
    },

    nothing({ seat }, ctx, state) {
      ctx.banner('ALL GOLD!', `${nameOf(state, seat)} · nothing left to fix`, GOLDEN, 1400);
      return 1000;
    },

    jetpack({ seat }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.jetpack(seat, lands),
        lands() {
          change(ctx, seat, { jetpack: true }, { t: 'jetpack', seat });
          ctx.banner('JETPACK!', `${nameOf(state, seat)} · +${JETPACK_POINTS} points`, PINK, 1800);
          ctx.say('Jetpack!');
        },
        flat: { sounds: SOUNDS.jet, ms: 1500 },
      });
    },

    alive({ seat, round, dart }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.alive(seat, lands),
        lands() {
          // `done` gives the figure its lasting "alive" class, while the act starts the one-time
          // move. One view change sets both.
          change(ctx, seat, { done: { round, dart } }, { t: 'alive', seat });
          ctx.banner("IT'S ALIVE!", `${nameOf(state, seat)}'s robot switches on · +${ALIVE_POINTS}`, ORANGE, 2200);
          ctx.say("It's alive!");
        },
        flat: { sounds: [...SOUNDS.hum, ['fanfare', 400]], ms: 2000 },
      });
    },

    spark({ seats }, ctx, state) {
      // Every call rebuilds the whole list from `ctx.view`, so a shared spark needs each change to
      // be in the view before the next seat's turn.
      for (const seat of seats) change(ctx, seat, { first: true });
      const names = everybody(state, seats);
      const line = seats.length > 1 ? `${names} share it` : names;
      ctx.banner('FIRST SPARK', `${line} · +${SPARK_POINTS}`, GOLDEN, 2400);
      ctx.say(`First spark for ${names}`);
      sound(ctx, 'spark');
      ctx.scene?.dance(seats);
      return 2200;
    },

    parade(_, ctx) {
      // Clears the last act, so that the figures drop its burst or its outgoing part before the
      // parade.
      ctx.setView({ act: null });
      ctx.banner('ROBOT PARADE', 'Every robot struts its stuff', ORANGE, 2200);
      // With a scene, the result is the scene's own and no sound is started from here.
      if (ctx.scene) return ctx.scene.parade();
      sound(ctx, 'parade');
      return 1600;
    },

    win({ winners, shared }, ctx, state) {
      const names = everybody(state, winners);
      ctx.setView({ winners, act: null });
      ctx.banner('CHIEF TINKERER', shared ? `${names} share the crown` : names, GOLDEN, 3000);
      ctx.say(`${names} ${shared ? 'are' : 'is'} Chief Tinkerer!`);
      ctx.scene?.celebrate(winners);
      sound(ctx, 'win');
      return ctx.scene ? 2500 : 1500;
    },
  },
  ['round', 'visit'],
  ['parade'],
);
