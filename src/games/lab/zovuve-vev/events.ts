/*
 * Plays the events of the game as a show of banners, speech, sounds and light. Each handler takes
 * one event, and the longer ones hand moment two ways to play it: a scene callback, and flat
 * timings with sounds for when there is no scene. What the light changes is held back to the lands
 * callback, so that the figures in the view rise when the light arrives. The view is therefore
 * built up step by step from the events, by arrives above all, and isn't copied from the state.
 */
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { showRaised, throwersLine } from '../kit/class/page';
import { moment } from '../kit/landing';
import { colorOf, nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import type { KitContext } from '../kit/types';
import { BOATS, FULL_BEAM } from './logic';
import type { HarbourMoments, Lands } from './scene/moments';
import { SOUNDS } from './sounds';
import type { BeamEvent, BeamState } from './state';
import { type BeamView, type Bustle, GOLD, lightOf, MEDAL_LOOK, MOON, medalTitle, sumOf } from './view';

export type Context = KitContext<BeamState, HarbourMoments, BeamView>;
type DartEvent = Extract<BeamEvent, { t: 'dart' }>;
type Banner = [title: string, sub: string, color: string, ms: number];

const SUN = '#ffd23f';
const FLAT = { ms: 1600, landsMs: 600 };
/** After a dart's moment in the scene. */
const PAUSE_MS = 200;
const BETWEEN_BOATS_MS = 400;

/** Each sound's scene callback makes it where there is a scene. */
const flatSounds = (ctx: Context, group: keyof typeof SOUNDS) => ctx.scene || playSounds(ctx, SOUNDS[group]);

/**
 * Counts on for as long as the module lives, so two bustles of the same kind in a row still have
 * different ids.
 */
let bustles = 0;
const bustle = (kind: Bustle['kind'], sparks = 0, color = GOLD): Bustle => ({ id: ++bustles, kind, sparks, color });

function dartBanner(event: DartEvent, working: boolean): Banner {
  const { kind, light, label, reason, skipped } = event;
  // False outside working mode, where the banners fall back on the label or a plain title.
  const sum = working && sumOf(lightOf(event));
  switch (kind) {
    case 'beam':
      return [working ? `BEAM! ${reason}` : `BEAM! +${light}`, sum || label, SUN, 1700];
    case 'spark':
      return ['SPARK +1', sum ? dotted(reason, sum) : label, MOON, 1600];
    case 'outer':
      return [`+${light}`, dotted('Outer bull', sum), '#4ade80', 1500];
    case 'bull':
      return [`BULLSEYE BLAZE +${light}`, sum || 'Bullseye', GOLD, 1900];
    case 'miss':
      return [skipped ? 'NOT THROWN' : 'MISS', 'No light this time', '#9fb4c2', 1100];
  }
}

/**
 * Outside working mode only the bullseye is spoken. In it, a beam is read out by its reason alone,
 * a spark with its point as well.
 */
function spokenDart({ kind, reason }: DartEvent, working: boolean): string {
  if (kind === 'bull') return 'Bullseye blaze, plus 10';
  if (!working || kind === 'miss') return '';
  if (kind === 'outer') return 'Outer bull, plus 5';
  return kind === 'beam' ? reason : `${reason}. Spark, plus 1`;
}

/**
 * Picks the scene's moment for the dart and passes on the number it returns. Only the beam is told
 * its light, the one amount that the kind doesn't settle.
 */
function shine({ kind, light, total }: DartEvent, scene: HarbourMoments, lands: Lands): number {
  switch (kind) {
    case 'beam':
      return scene.beam(light, total, lands);
    case 'spark':
      return scene.spark(total, lands);
    case 'outer':
      return scene.outerBull(total, lands);
    case 'bull':
      return scene.stormBull(total, lands);
    case 'miss':
      return scene.noLight();
  }
}

/** The light arrives, and the team's with it. */
function arrives(ctx: Context, { team, add, total }: { team: number; add: number; total: number }): void {
  // Adds to the light already shown for that team, so it must run once per event: a second call
  // would count the light twice. The total is simply set. Without a view yet, the list stays
  // empty.
  const { light = [] } = ctx.view ?? {};
  ctx.setView({ total, light: light.map((shown, seat) => (seat === team ? shown + add : shown)) });
}

export const play = playEvents<BeamState, Context>(
  {
    rejected(_, ctx) {
      const why = 'It needs at least four factors from 1 to 20: playing Year 2';
      ctx.banner('TEACHER’S RULE NOT USED', why, '#ff9a3c', 2600);
      return 2200;
    },

    raised: showRaised,

    rule({ rule, round, same }, ctx, { rounds, teacherRule }) {
      ctx.setView({ flash: null });
      // A repeated rule gets a short banner, with no bell, no speech and no scene moment.
      if (same) {
        ctx.banner(`ROUND ${round} OF ${rounds}`, `Same rule: ${rule.title}`, GOLD, 1400);
        return 1200;
      }
      flatSounds(ctx, 'bell');
      // Without a scene this is 0, and the lower limits hold: 1800 for the banner, 1600 returned.
      // A scene moment of 2500 would stretch both to 2500.
      const ms = ctx.scene?.newRule() ?? 0;
      const sub = teacherRule ? 'Teacher’s rule for every round' : `Round ${round} of ${rounds}`;
      ctx.banner(`THIS ROUND: ${rule.title}`, sub, GOLD, Math.max(1800, ms));
      ctx.say(`This round: ${rule.title}`);
      return Math.max(ms, 1600);
    },

    turn({ team, throwers }, ctx, state) {
      ctx.setView({ flash: null });
      ctx.banner(`${nameOf(state, team)} to throw`, throwersLine(throwers), colorOf(state, team), 1300);
      return 900;
    },

    async dart(event, ctx, state) {
      const { kind, n, fit, team, light } = event;
      // A beam's sparks grow with its light: 3 gives 2 sparks, 6 gives 3 and 9 gives 4. Both bulls
      // give 3.
      const sparks = kind === 'miss' ? 0 : kind === 'beam' ? light / 3 + 1 : kind === 'spark' ? 1 : 3;
      // Flash and bustle start before the moment, ahead of the light. A dart without a number
      // clears the flash of the one before.
      ctx.setView({ flash: n ? { n, fit } : null, bustle: bustle(kind, sparks, colorOf(state, team)) });
      await moment(ctx, {
        scene: (scene: HarbourMoments, lands) => shine(event, scene, lands),
        flat: { ...FLAT, sounds: SOUNDS[kind] },
        // Light, last dart, banner and words come together here, so that none gives away the
        // result before the light lands.
        lands() {
          const added = lightOf(event);
          arrives(ctx, { team, ...added });
          ctx.setView({ last: added });
          ctx.banner(...dartBanner(event, state.working));
          const words = spokenDart(event, state.working);
          if (words) ctx.say(words);
          if (state.visitDart) ctx.call(state);
        },
      });
      if (ctx.scene) await ctx.wait(PAUSE_MS);
    },

    async fullbeam({ team, from, total }, ctx, state) {
      // Shaped like a dart's light, so sumOf, arrives and the view's last can all take it.
      const added = { from, add: FULL_BEAM, total, reason: 'Full beam', kind: 'fullbeam' } as const;
      const sum = state.working && sumOf(added);
      ctx.setView({ bustle: bustle('fullbeam') });
      // Unlike a dart's, this banner and its words come before the moment, and only the light
      // waits for the landing.
      const why = dotted(`${nameOf(state, team)}: all three darts fit`, sum);
      ctx.banner(`FULL BEAM +${FULL_BEAM}`, why, SUN, 2000);
      ctx.say(`Full beam! Plus ${FULL_BEAM}`);
      await moment(ctx, {
        scene: (scene: HarbourMoments, lands) => scene.fullBeam(total, lands),
        flat: { ...FLAT, sounds: SOUNDS.fullBeam },
        lands() {
          arrives(ctx, { team, ...added });
          ctx.setView({ last: added });
        },
      });
    },

    // Here i is the number of boats home with this one counted, so BOATS - i are still out.
    async boat({ i }, ctx, state) {
      // In the 2D view the page moves it.
      if (!ctx.scene) ctx.setView({ boats: i });
      // The promise is kept and not awaited, which lets the handler go on while the boat sails.
      const home = moment(ctx, {
        scene: (scene: HarbourMoments, lands) => scene.boatHome(i, lands),
        flat: { ...FLAT, sounds: SOUNDS.home },
        lands() {
          ctx.setView({ boats: i });
          const left = BOATS - i;
          const sub = left ? `${left} still out at sea` : 'Every boat is safe in the harbour';
          // The next team may just have been called up.
          void ctx.glance().then(() => {
            ctx.banner(`BOAT ${i} IS HOME`, sub, GOLD, 1600);
            ctx.say(`Boat ${i} is home!`);
          });
        },
      });
      // Boats sail together, while the next team is called up.
      ctx.beside(home);
      // With a scene the next event may follow after 400 ms, with this boat still under way. The
      // flat picture gets its full 1600 ms.
      await ctx.wait(ctx.scene ? BETWEEN_BOATS_MS : FLAT.ms);
      // Only the last boat of a finished game waits for allSeen; the others would lose their
      // overlap by it.
      if (state.over && i === state.boats) await ctx.allSeen();
    },

    medal({ medal, goal }, ctx) {
      const { title, word, color } = MEDAL_LOOK[medal];
      ctx.setView({ bustle: bustle('medal', 0, color) });
      flatSounds(ctx, 'medal');
      // As for a new rule, 0 without a scene, so the returned time is then 1500.
      const ms = ctx.scene?.medalRing(medal) ?? 0;
      ctx.banner(title, `${word} goal ${goal} reached`, color, 1800);
      ctx.say(`${word} light!`);
      return Math.max(ms, 1500);
    },

    async over({ medal, boats, total, record, best }, ctx) {
      // Clears what the last dart left in the view before the party begins.
      ctx.setView({ flash: null, bustle: null, party: true });
      flatSounds(ctx, 'party');
      const ms = ctx.scene?.celebrate(medal, record) ?? 0;
      const figures = dotted(`${total} light`, `${boats} of ${BOATS} boats home`, record && 'NEW CLASS RECORD');
      // A game can end without a medal, so the look is read only when there is one; MOON stands in
      // for its colour.
      ctx.banner(medalTitle(medal), figures, medal ? MEDAL_LOOK[medal].color : MOON, 2800);
      const cheer = medal ? `${MEDAL_LOOK[medal].word} light!` : 'Harbour lights!';
      ctx.say(`${cheer} ${boats} boats home.${record ? ' New class record!' : ''}`);
      if (record) {
        // This runs on a timer that the handler doesn't await. With the shortest wait of 2400 ms
        // the handler is done 200 ms before the record banner comes.
        ctx.later(2600, () => {
          ctx.banner('NEW CLASS RECORD', `${total} light (was ${best})`, GOLD, 2000);
          ctx.sfx('fanfare');
        });
      }
      await ctx.wait(Math.max(ms, 2400));
    },
  },
  ['rule', 'turn'],
);
