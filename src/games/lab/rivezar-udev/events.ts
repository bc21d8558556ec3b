/*
 * Plays the game's events one by one as banners, speech, sounds and changes of the view. Most
 * handlers work in two ways: with a 3D scene they start its animation and time themselves by the
 * length it returns, and without one they use short fixed waits and flat sounds. Numbers on
 * display change at an action's high point, not at its start, so they agree with what is seen.
 * Dart and attack handlers await their own steps, while the others return a duration.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { colorOf, nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import { beastieOf, belchNext } from './logic';
import { slapsLine } from './results';
import { type Impact, soundsOf } from './sounds';
import type { BeastieEvent, BeastieState } from './state';
import { BELCH, CALM, type Context, CROSS, GOLD, GREEN, HURT, type Moment, roleOf, SORE, STEEL } from './view';

type EventOf<Kind> = Extract<BeastieEvent, { t: Kind }>;
type DartEvent = EventOf<'dart'>;

/** How long after its start a moment of the scene has reached its high point, and how long the 2D view takes. */
const HIT = { afterMs: 500, flatMs: 150, restMs: 450 };
/**
 * From the start of the beastie's turn to its landing, in milliseconds; showAttack() waits this
 * long before the sound and the result.
 */
const LANDING_MS = { flop: 1100, belch: 1700 };

/**
 * Shared by all calls of stage(), so the same kind twice running still gets a new id and differs
 * from the one before.
 */
let moments = 0;
const stage = (ctx: Context, kind: Moment, more: { seat?: number; text?: string } = {}) =>
  ctx.setView({ moment: { id: ++moments, kind, ...more } });

const flatSound = (ctx: Context, impact: Impact): void => {
  if (!ctx.scene) playSounds(ctx, soundsOf(impact));
};

/** One after another: the scene's moment, what it changes at its high point, and the rest of its time. */
async function moment(ctx: Context, ms: number | undefined, highMs: number, usualMs: number, change: () => void) {
  // `ms` is worked out as an argument, so the scene's animation has already begun when this wait
  // starts. With a high point at 850 and a usual time of 1400, the change comes after 850 and 550
  // follow. A length shorter than the high point still leaves 200.
  const high = ctx.scene ? highMs : 300;
  await ctx.wait(high);
  change();
  await ctx.wait(ctx.scene ? Math.max(200, (ms || usualMs) - high) : 300);
}

async function showBlow(event: DartEvent, ctx: Context, state: BeastieState): Promise<void> {
  const { seat, label, kind, dmg, crit, number, heal, block, mark, hp } = event;
  const color = colorOf(state, seat);
  // The fallback of 1400 also covers a scene that returns 0 or nothing.
  const ms = ctx.scene?.bash(seat, dmg, crit && dmg > 0, kind === 'weak' ? number : null) || 1400;
  await ctx.wait(ctx.scene ? HIT.afterMs : HIT.flatMs);
  ctx.scene?.setHealth(hp, state.maxHp);
  flatSound(ctx, dmg ? { kind: 'wallop', damage: dmg, crit } : { kind: 'bonk' });
  // Adds the damage to the thrower's entry alone, in a new array. With no view there is nothing to
  // add to, and `dmg` is left out of the change.
  const dealt = ctx.view?.dmg.map((before, player) => (player === seat ? before + dmg : before));
  ctx.setView({ hp, ...(dealt && { dmg: dealt }) });
  const text = dmg ? `-${dmg}` : undefined;
  // Damage of 1 still shows as 'bonk' here; 'hit' and 'wallop' start at 2.
  stage(ctx, dmg > 1 ? (crit ? 'wallop' : 'hit') : 'bonk', { seat, text });
  if (kind === 'nudge') ctx.banner('NUDGE', dotted(`-${dmg}`, label, 'next to a weak point'), color, 1000);
  else if (kind !== 'plain') {
    // Reached by kinds other than 'nudge' and 'plain', since showDart() deals with 'miss' before
    // it gets here.
    ctx.banner('WALLOP!', dotted(`-${dmg}`, label, kind === 'sore' && 'sore spot'), color, 1200);
  } else if (!heal && !block && mark === null) ctx.banner('BONK', dotted(label, 'no damage'), undefined, 900);
  await ctx.wait(ctx.scene ? Math.max(300, ms - HIT.afterMs) : HIT.restMs);
}

/**
 * A miss ends at once. Otherwise the blow comes first, and then heal, block, mark and stun in this
 * order, as far as the dart brought them. Each is awaited, so their banners and changes don't
 * overlap.
 */
async function showDart(event: DartEvent, ctx: Context, state: BeastieState): Promise<void> {
  const { seat, kind, heal, block, mark, stun, hearts, blocks, marked, sore } = event;
  const name = nameOf(state, seat);
  if (kind === 'miss') {
    ctx.scene?.miss(seat);
    ctx.flatSfx('oops');
    ctx.banner('MISS', `${name} · off the board`, undefined, 900);
    await ctx.wait(ctx.scene ? 900 : 500);
    return;
  }
  await showBlow(event, ctx, state);
  if (heal) {
    await ctx.glance();
    ctx.banner('PATCHED UP', `${name} heals 1 heart`, GOLD, 1300);
    flatSound(ctx, { kind: 'mend' });
    await moment(ctx, ctx.scene?.mend(seat, heal), 850, 1400, () => {
      ctx.scene?.setHearts(hearts, state.heartsMax);
      ctx.setView({ hearts });
    });
  }
  if (block) {
    await ctx.glance();
    ctx.banner('+1 BLOCK', `${name} raises a dustbin lid`, STEEL, 1200);
    flatSound(ctx, { kind: 'block' });
    await moment(ctx, ctx.scene?.block(seat), 800, 1200, () => {
      ctx.scene?.setBlocks(blocks);
      ctx.setView({ blocks });
    });
  }
  // Compared with null rather than by truthiness, so a mark of 0 would count too.
  if (mark !== null) {
    await ctx.glance();
    ctx.banner('SORE SPOT', `${mark} is sore for the next player`, SORE, 1300);
    flatSound(ctx, { kind: 'spot' });
    await moment(ctx, ctx.scene?.reveal(seat, mark), 600, 1200, () => ctx.scene?.setSpots(state, marked, sore));
  }
  if (stun) {
    await ctx.glance();
    ctx.banner('STUNNED', 'Bullseye! It skips its next attack', CALM, 1400);
    flatSound(ctx, { kind: 'stun' });
    // Stays set in the view until showAttack() plays the skipped attack and clears it.
    ctx.setView({ stunned: true });
    await ctx.wait(ctx.scene?.stun(true) || 700);
  }
}

async function showAttack(event: EventOf<'beastie'>, ctx: Context, state: BeastieState): Promise<void> {
  const { attack, belch, stunned, blocked, lost, hearts, blocks } = event;
  ctx.scene?.setActive(-1);
  if (stunned) {
    const missed = belch ? ' (Big Belch lost!)' : '';
    ctx.banner('ZZZ…', `Stunned: no attack this turn${missed}`, CALM, 1400);
    ctx.flatSfx('chime');
    stage(ctx, 'snore');
    await ctx.wait(ctx.scene ? ctx.scene.beastieTurn({ stunned }) || 1300 : 700);
    ctx.setView({ stunned: false });
    return;
  }
  // With a scene this happens as the beastie lands.
  const land = () => {
    // Takes the hearts and blocks left after the attack, not differences, so the view ends at the
    // event's own numbers.
    ctx.scene?.setHearts(hearts, state.heartsMax);
    ctx.scene?.setBlocks(blocks);
    ctx.setView({ hearts, blocks });
  };
  const ms = ctx.scene ? ctx.scene.beastieTurn({ damage: attack, blocked, belch }, land) || 2600 : 900;
  stage(ctx, belch ? 'belch' : lost ? 'flop' : 'thwarted', { text: lost ? `-${lost}` : undefined });
  if (belch) ctx.banner('BIG BELCH', `Attack ${attack}`, BELCH, 1600);
  const landingMs = belch ? LANDING_MS.belch : LANDING_MS.flop;
  await ctx.wait(landingMs);
  // The scene got land() as a callback, so it is called here only in the flat view; otherwise the
  // change would be made twice.
  if (!ctx.scene) land();
  // A belch has its own sound whether or not hearts were lost. Other attacks sound as a flop when
  // they cost hearts, and as a clang when they cost none.
  flatSound(ctx, belch ? { kind: 'belch', hurt: lost } : lost ? { kind: 'flop', hurt: lost } : { kind: 'clang' });
  const hurt = counted(lost, 'heart');
  if (!blocked) ctx.banner('OOF!', `-${hurt} · ${hearts} left`, HURT, 1300);
  else {
    const soaked = lost ? dotted(`Lids soaked up ${blocked}`, `lost ${hurt}`) : `Lids soaked up all ${blocked}`;
    ctx.banner('BLOCKED!', soaked, STEEL, 1400);
  }
  // What is left of the turn, at least 400. A flop of 2600 leaves 1500; in the flat view 900 -
  // 1100 is negative, so the minimum holds.
  await ctx.wait(Math.max(400, ms - landingMs));
}

export const play = playEvents<BeastieState, Context>(
  {
    begin(_, ctx, state) {
      const { name, blurb } = beastieOf(state);
      ctx.scene?.battle(state);
      ctx.flatSfx('horn');
      ctx.banner(name.toUpperCase(), blurb, GREEN, 2000);
      ctx.say(`${name}! ${nameOf(state, state.cur)} to throw.`);
      return ctx.scene ? 1600 : 1200;
    },

    dart: showDart,
    beastie: showAttack,

    // Runs both when the anger starts and when it ends. Calming down returns early, and the banner
    // and speech for getting cross are kept for the first time, so later ones show just the moment
    // and its sound.
    enrage({ on, first }, ctx) {
      const ms = ctx.scene?.enrage(on);
      ctx.setView({ cross: on });
      if (!on) {
        ctx.banner('CALMED DOWN', 'Back above half health', GREEN, 1200);
        return 800;
      }
      flatSound(ctx, { kind: 'enrage' });
      stage(ctx, 'cross');
      if (first) {
        ctx.banner('NOW IT’S CROSS', 'It hits harder from now on', CROSS, 1900);
        ctx.say("Now it's cross!");
      }
      return ms || 900;
    },

    move(_, ctx, state) {
      ctx.scene?.setBoard(state);
      return ctx.scene ? 950 : 300;
    },

    regrow({ amount, hp }, ctx, state) {
      ctx.scene?.setHealth(hp, state.maxHp);
      ctx.flatSfx('sparkle');
      ctx.setView({ hp });
      ctx.banner(`REGROWS +${amount}`, 'Mouldilocks puts the cheese back', GOLD, 1200);
      return 900;
    },

    laststand({ seat }, ctx, state) {
      const name = nameOf(state, seat);
      // Started before the banner and speech, and its length is returned at the end, so they run
      // alongside the animation.
      const ms = ctx.scene ? ctx.scene.lastStand(seat) || 1500 : 1000;
      flatSound(ctx, { kind: 'laststand' });
      ctx.setView({ lastStand: true });
      ctx.banner('LAST STAND', `${name}: one visit to finish it`, HURT, 2200);
      ctx.say(`Last stand! ${name}, one visit.`);
      return ms;
    },

    turn({ seat }, ctx, state) {
      ctx.scene?.setActive(seat);
      // Clears the last moment from the view before the next throw.
      ctx.setView({ moment: null });
      // In a last stand the banner is left out, as 'laststand' has its own with the player's name.
      if (!state.lastStand) {
        const sub = dotted(roleOf(state, seat).name, belchNext(state) && 'Big Belch next turn!');
        ctx.banner(`${nameOf(state, seat)} to throw`, sub, colorOf(state, seat), 1200);
      }
      return 400;
    },

    win({ stars, score }, ctx) {
      ctx.scene?.setActive(-1);
      ctx.scene?.celebrate(stars);
      ctx.flatSfx('victory');
      stage(ctx, 'beaten');
      ctx.banner('RIVEZAR UDEVED', dotted('★'.repeat(stars), `team score ${score}`), GOLD, 2600);
      ctx.say('Rivezar udeved!');
      return ctx.scene ? 3200 : 1200;
    },

    lose({ hp }, ctx) {
      ctx.scene?.setActive(-1);
      ctx.scene?.lose();
      ctx.flatSfx('thud');
      // Follows the thud after 400 ms without holding up the handler, whose returned 1200 is
      // longer.
      if (!ctx.scene) ctx.later(400, () => ctx.sfx('oops'));
      stage(ctx, 'sits');
      ctx.banner('SAT ON', slapsLine(hp), HURT, 2600);
      ctx.say('Sat on!');
      return ctx.scene ? 3600 : 1200;
    },
  },
  ['turn'],
);
