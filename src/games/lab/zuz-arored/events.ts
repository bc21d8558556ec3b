/*
 * Plays the rules' events back as view changes, sounds, banners, spoken words and scene
 * animations. `section` opens a visit in the view, `dart` adds to it, and `end` or `over` closes
 * it. The view is written step by step because the state may already be further on than the moment
 * being shown. A duration given by the scene is capped, and a fixed one stands in where there is
 * no scene.
 */
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { callNumber } from '../kit/call-number';
import { nameOf, rivals, tagOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { milesText } from './hud';
import { standings, switchRate } from './logic';
import type { JunctionScene } from './scene';
import { BAA, BRAKES, CHUFF, TWO_WHISTLES, WHISTLE } from './sounds';
import type { JunctionEvent, JunctionState, Line, Shot } from './state';
import { AMBER, closedLine, colorOf, GREEN, type JunctionView, LINE_NAME, RED, tallies } from './view';

type Context = KitContext<JunctionState, JunctionScene, JunctionView>;
type Thrown = Extract<JunctionEvent, { t: 'dart' }>;

const CALL: Record<Line, string> = { 20: 'Twenty!', 19: 'Nineteen!', 18: 'Eighteen!' };

/**
 * Counts across games and is not set back. The flat picture uses the id as a key, so two equal
 * darts in a row still play their animation twice.
 */
let shots = 0;

/**
 * The first case that holds picks the main sound, with stale ahead of bell and bell ahead of
 * clean. A treble adds a whistle on top, so a clean treble gives the ping, the chuff and then the
 * double whistle.
 */
function dartSounds(ctx: Context, { stale, bell, clean, treble, miles }: Shot): void {
  if (stale) ctx.flatSfx(BRAKES, BAA);
  else if (bell) ctx.flatSfx('bell');
  else if (clean) ctx.flatSfx('ping', CHUFF);
  else ctx.flatSfx(miles ? CHUFF : 'click');
  if (treble) ctx.flatSfx(clean ? TWO_WHISTLES : WHISTLE);
}

type Banner = [title: string, line: string, color: string, ms: number];

/**
 * Uses the same order as the sounds, with the treble ahead of the clean switch so that one banner
 * can tell both. A plain dart gets a banner when it moves the signal, and otherwise null.
 */
function dartBanner({ stale, bell, treble, clean, miles, prev, next, target: line }: Thrown): Banner | null {
  const changed = next !== null && next !== line;
  const now = changed && `now ${next}`;
  if (stale) {
    return ['STALE THROW', dotted(`${prev} was the old line`, miles ? '-1 mile' : 'no miles', now), RED, 1500];
  }
  if (bell) return ['SIGNAL BOX BELL', dotted('the bull scores 0', now), AMBER, 1400];
  if (treble) return ['EXPRESS TREBLE', dotted(clean && 'clean switch', milesText(miles), now), GREEN, 1400];
  if (clean) return ['CLEAN SWITCH', dotted(`+${milesText(miles)}`, now), GREEN, 1400];
  return changed ? ['POINTS CHANGE', `green on ${next} · ${LINE_NAME[next]}`, GREEN, 1300] : null;
}

export const play = playEvents<JunctionState, Context>(
  {
    section({ seat, sec, sections, line, sudden, total }, ctx, state) {
      // closedLine gets an empty visit, like the view, so darts already in the state have no say
      // in which line is shut at the start.
      ctx.setView({
        vid: state.vid,
        cur: seat,
        open: true,
        line,
        closed: closedLine({ ...state, visit: [] }, line),
        secMiles: 0,
        visit: [],
        shot: null,
      });
      ctx.flatSfx(WHISTLE);
      const where = sudden ? 'sudden death' : `section ${sec} of ${sections}`;
      ctx.banner('ALL CLEAR', dotted(tagOf(state, seat), `green on ${line}`, where), GREEN, 1300);
      return Math.min(ctx.scene?.startSection(seat, line, total) ?? 600, 1500);
    },

    async dart(event, ctx, state) {
      const { seat, unthrown, secMiles, next, target: line } = event;
      const changed = next !== null && next !== line;
      // Grows from the view's own list, as state.visit may be empty again once the third dart is
      // in. The slots can then still show that dart.
      const visit = [...(ctx.view?.visit ?? []), event];
      ctx.setView({ secMiles, tallies: tallies(state), visit, shot: { id: ++shots, shot: event } });
      const takes = ctx.scene?.dart(event);
      dartSounds(ctx, event);
      const banner = dartBanner(event);
      if (banner) {
        const [title, text, ...look] = banner;
        const plain = title === 'POINTS CHANGE';
        ctx.banner(title, dotted(!plain && tagOf(state, seat), text), ...look);
      }
      await ctx.wait(unthrown ? 250 : Math.min(takes ?? 400, 900));
      if (state.visit.length) ctx.call(state);
      if (!changed) return;
      // Comes after the wait, so the dart's result is seen on the old line first. The line just
      // left becomes the closed one, where the sheep stands.
      ctx.setView({ line: next, closed: line });
      ctx.scene?.setSignal(next);
      ctx.later(150, () => ctx.flatSfx('thud', 'click'));
      // A dart that came quickly may have moved it on.
      if (state.call && !ctx.behind) callNumber(ctx, next, CALL[next]);
    },

    perfect({ seat, miles }, ctx, state) {
      ctx.flatSfx('fanfare');
      ctx.banner('PERFECT SECTION', dotted(tagOf(state, seat), milesText(miles)), GREEN, 1800);
      ctx.say('Perfect section');
      return Math.min(ctx.scene?.perfect() ?? 1200, 1800);
    },

    end({ total }, ctx) {
      ctx.setView({ open: false });
      ctx.flatSfx('whoosh');
      return Math.min(ctx.scene?.endSection(total) ?? 500, 1600);
    },

    sudden({ seats }, ctx, state) {
      ctx.sfx('drum');
      ctx.banner('SUDDEN DEATH', dotted(rivals(state, seats), '20, 19, 18', 'most miles wins'), undefined, 2000);
      ctx.say('Sudden death');
      return 2000;
    },

    over({ winner, miles }, ctx, state) {
      const { players } = state;
      const player = players[winner];
      const won = players.length > 1 && `${nameOf(state, winner)} wins`;
      // `cur` moves to the winner too, so the flat train takes the winner's name and colour. A set
      // winner also keeps that train from driving off.
      ctx.setView({ open: false, winner, cur: winner });
      ctx.flatSfx('chime');
      ctx.sfx('victory');
      const rate = `switch rate ${player ? switchRate(player) : 0}%`;
      ctx.banner('END OF THE LINE', dotted(won, milesText(miles[winner] ?? 0), rate), colorOf(winner), 2400);
      ctx.say(won || 'End of the line');
      return Math.min(ctx.scene?.celebrate(standings(state), miles) ?? 1800, 4000);
    },
  },
  ['section', 'sudden'],
);
