/*
 * Plays the duel's events as scene animation, sound, banners, speech and changes to the view. Most
 * of the longer handlers start with a moment, which runs the scene or, without one, the 2D sounds,
 * and answers with a length in milliseconds. That length then sets how long the banner stays and
 * how long the handler waits before it goes on. The view's scores are set step by step here, so
 * they can trail the state, which is already further on.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import type { KitContext } from '../kit/types';
import { visitInfo } from './duel';
import type { VivizazScene } from './scene';
import type { Ring, Side, VivizazState } from './state';
import { ACCENT, BLUE, GOLD, GREEN, inWins, RED, sideColor, type VivizazView } from './view';

export type Context = KitContext<VivizazState, VivizazScene, VivizazView>;

const { max, min } = Math;

/** A moment of the scene, or in 2D its sounds and the time they take. */
function moment(ctx: Context, show: (scene: VivizazScene) => number, flatMs: number, ...sounds: Effect[]): number {
  // With a scene, the listed sounds and flatMs are both ignored and the scene's own length counts.
  if (ctx.scene) return show(ctx.scene);
  ctx.sfx(...sounds);
  return flatMs;
}

/**
 * Counts up for as long as the module lives, so two equal acts in a row, such as two misses by one
 * side, still differ by their id.
 */
let acts = 0;
const act = (ctx: Context, kind: NonNullable<VivizazView['act']>['kind'], side: Side, text?: string): void =>
  ctx.setView({ act: { id: ++acts, kind, side, text } });

/** Waits, unless somebody taps the show to be done with it: then it answers true. */
function sitThrough(ctx: Context, ms: number): Promise<boolean> {
  // The tap and the timer both finish through `end`, and the promise keeps whichever answer comes
  // first.
  return new Promise((resolve) => {
    const end = (tapped: boolean) => {
      ctx.setView({ skip: null });
      // Its banner goes with it.
      if (tapped) ctx.banner('', '', undefined, 0);
      resolve(tapped);
    };
    ctx.setView({ skip: () => end(true) });
    ctx.wait(ms).then(() => end(false));
  });
}

/**
 * The ring is checked before the score, so a bull booms whatever it is worth. Any other dart needs
 * 60 points for a cheer.
 */
function dartSound(ring: Ring, score: number): Effect {
  if (ring === 'bull') return 'boom';
  if (ring === 'miss') return 'oops';
  return score >= 60 ? 'cheer' : 'thud';
}

export const play = playEvents<VivizazState, Context>(
  {
    async duel({ mode, names, head, reign }, ctx, state) {
      // Starts from nil all, although a head start may already be part of the duel; the view gets
      // it further down, together with its banner.
      ctx.setView({ duel: state.duel, scores: [0, 0] });
      const [champion, challenger] = names;
      const pair = `${challenger} v ${champion}`;
      const entrance = moment(ctx, (scene) => scene.startDuel(mode), 1400, 'whoosh');
      if (!ctx.scene) ctx.later(350, () => ctx.sfx('horn'));
      ctx.scene?.setScores(0, 0);
      if (mode === 'vacant') {
        // The banner stays for at least 1800 ms but the wait is only as long as the entrance, so
        // in 2D, at 1400 ms, it is meant to last longer than the wait.
        ctx.banner('TITLE VACANT', `${pair} · winner takes the crown`, BLUE, max(1800, entrance));
        ctx.say(`Title vacant. ${challenger} versus ${champion}`);
      } else {
        ctx.banner('CHALLENGER APPROACHES', `${pair} (${inWins(reign)})`, ACCENT, max(1800, entrance));
        ctx.say(`Challenger approaches! ${challenger}`);
      }
      await ctx.wait(entrance);
      if (!head) return;
      const rise = moment(ctx, (scene) => scene.headStart(head), 1000, 'ping');
      // Two more pings after the one from the moment above, at 180 and 360 ms.
      if (!ctx.scene) for (const beat of [1, 2]) ctx.later(180 * beat, () => ctx.sfx('ping'));
      const line = `${challenger} · ${state.opts.head} a win in the reign`;
      ctx.banner(`HEAD START +${head}`, line, GREEN, max(1500, rise));
      ctx.setView({ scores: [0, head] });
      await ctx.wait(rise);
      // The scene's own score changes only after the rise, while the view's changed at its start.
      ctx.scene?.setScores(0, head);
    },

    async visit({ side, visit, turn = 0, decomp }, ctx, state) {
      ctx.setView({ act: null });
      if (decomp) {
        const alarm = moment(ctx, (scene) => scene.decompression(true), 1200, 'horn');
        ctx.banner('DECOMPRESSION', 'Every dart scores double', RED, max(1700, alarm));
        ctx.say('Decompression! Every dart scores double');
        await ctx.wait(alarm);
      }
      // Without a scene there is no move to wait for, so a fixed 300 ms stands in.
      const step = ctx.scene?.setThrower(side) ?? 300;
      const { duel } = state;
      // The opening visit has turn 0 and gets no banner of its own.
      if (duel && turn > 0) {
        const line = visitInfo(state)?.x2 ? `Visit ${visit} · x2` : `Visit ${visit}`;
        ctx.banner(`${duel.names[side]} to throw`, line, sideColor(duel, side), 1100);
      }
      await ctx.wait(min(step, 900));
    },

    async dart({ side, score, ring, scores }, ctx) {
      const blast = ring === 'bull';
      const show = moment(ctx, (scene) => scene.dart(side, score, ring), 450, dartSound(ring, score));
      // A blast takes precedence over a hit, and a score of 0 is shown without a plus sign.
      act(ctx, blast ? 'blast' : score ? 'hit' : 'miss', side, score ? `+${score}` : '0');
      if (blast) {
        ctx.banner('BULLSEYE BLAST', `+${score}`, ACCENT, 1500);
        ctx.say('Bullseye blast!');
      }
      // Caps the wait at 1500 ms for a bull and 900 ms otherwise, however long the scene's
      // animation runs. The new scores appear only afterwards, so they don't give the dart away.
      await ctx.wait(min(show, blast ? 1500 : 900));
      ctx.setView({ scores });
      ctx.scene?.setScores(...scores);
    },

    timeout({ side, lost }, ctx, { duel }) {
      ctx.sfx('buzz');
      const line = `${counted(lost, 'dart')} ${lost === 1 ? 'scores' : 'score'} 0`;
      ctx.banner("TIME'S UP", dotted(duel?.names[side], line), RED, 1500);
      return 1300;
    },

    async tiebreak({ total, value, again }, ctx) {
      ctx.sfx('drum');
      const line = again ? `Level again on ${value}: another dart each` : `Level on ${total}: one dart each`;
      ctx.banner('SUDDEN DEATH', line, BLUE, 1800);
      await ctx.wait(1500);
      ctx.scene?.setThrower(1);
    },

    async result({ winner, newChamp, name, loser, reign, record }, ctx) {
      const show = moment(ctx, (scene) => scene.result(winner), 2600, newChamp ? 'fanfare' : 'victory');
      const line = dotted(name, inWins(reign), record && 'ALL-TIME RECORD');
      ctx.banner(newChamp ? 'NEW CHAMPION' : 'STILL THE CHAMP', line, GOLD, max(1800, 0.4 * show));
      ctx.say(newChamp ? `New champion! ${name}` : `${name} is still the champ!`);
      act(ctx, newChamp ? 'crowned' : 'defended', winner);
      // The show is split into 45 percent for the winner and 55 percent for the loser's exit, each
      // at least 1800 ms. In 2D, 2600 ms would give 1170 and 1430, so both parts take the minimum.
      // A tap in the first part leaves out the exit altogether.
      if (await sitThrough(ctx, max(1800, 0.45 * show))) return;
      if (!ctx.scene) {
        ctx.sfx('whoosh');
        ctx.later(300, () => ctx.sfx('dive'));
      }
      // The act belongs to the loser, the side opposite the winner.
      act(ctx, 'airlock', winner ? 0 : 1);
      ctx.banner('OUT THE VIVIZAZ', `Bye, ${loser}!`, RED, max(1800, 0.5 * show));
      await sitThrough(ctx, max(1800, 0.55 * show));
    },

    async retire({ name, wins }, ctx) {
      const show = moment(ctx, (scene) => scene.celebrate({ name, wins }), 2400, 'fanfare');
      ctx.banner('HALL OF FAME', `${name} · ${inWins(wins)} · undefeated`, GOLD, max(2400, show));
      ctx.say(`${name} retires undefeated. Hall of Fame!`);
      await sitThrough(ctx, show);
    },

    idle({ vacant }, ctx) {
      ctx.setView({ duel: null, act: null });
      ctx.scene?.lobby({ vacant });
    },

    join({ name, pos }, ctx, { duel }) {
      ctx.sfx('pop');
      // The sound is played in any case, but the banner only while a duel is on.
      if (duel) ctx.banner(`${name} joins the queue`, `Number ${pos}`, ACCENT, 1100);
    },

    remove: (_, ctx) => ctx.sfx('click'),
    close: (_, { scene }) => scene?.close(),
  },
  ['duel', 'visit', 'tiebreak', 'idle'],
);
