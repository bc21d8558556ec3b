/*
 * Plays the game's events to the people in the room: sounds, speech, a banner, and a step forward
 * for the view. The state handed in may already be ahead of what is shown, so handlers take lives
 * and points from the event and from the view, and use the state mostly for names. A change that
 * the drawing has to react to carries a moment with a fresh id. The numbers returned set the pace
 * between one event and the next.
 */
import { joinedNames } from '../../../common/names';
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { ACCENT, KIND_COLOR, KIND_LABEL, livesText } from './looks';
import { BUZZER, PLINK } from './sounds';
import type { Part, WardState } from './state';
import type { Moment, WardView } from './view';

type Context = KitContext<WardState, never, WardView>;

/**
 * Bull tags hold no letter and number to take apart, so their words are looked up.
 */
const SPOKEN = new Map([
  ['BULL', 'bullseye'],
  ['25', 'outer bull'],
  ['25/50', 'any bull'],
]);

/** "double 16", "any 7", "bullseye". */
export function spokenTarget({ tag, kind }: Pick<Part, 'tag' | 'kind'>): string {
  // Has to come first: a single's tag is the bare number, and "7" would lose its digit to the
  // slice below and come out as a treble.
  if (kind === 'S') return `any ${tag}`;
  // "D16" gives "double" and "16". A tag that is neither in the map nor starts with D is read as a
  // treble.
  return SPOKEN.get(tag) ?? `${tag.startsWith('D') ? 'double' : 'treble'} ${tag.slice(1)}`;
}

/**
 * Shared by the whole module and never reset, so two buzzes in a row get different ids and the
 * view can tell them apart.
 */
let moments = 0;
const moment = (kind: Moment['kind'], part?: string): Moment => ({ id: ++moments, kind, part });

/** The view's players with one of them changed. */
const playersWith = ({ view }: Context, seat: number, changes: Partial<WardView['players'][number]>) => ({
  players: view?.players.map((player, at) => (at === seat ? { ...player, ...changes } : player)) ?? [],
});

export const play = playEvents<WardState, Context>(
  {
    patient({ no }, ctx, { parts }) {
      // All parts start as still in, whatever the event says, and clearing the moment ends the
      // effects of the patient before.
      ctx.setView({ patientNo: no, parts: parts.map((part) => ({ ...part, out: false })), moment: null });
      ctx.sfx('bell');
      const line = no === 1 ? 'Dezedor needs patching up' : 'Next patient: trickier!';
      ctx.banner(`PATIENT ${no}`, line, ACCENT, 1500);
      return 1100;
    },

    call({ seat, name, kind, tag, pts, vital }, ctx, state) {
      ctx.say(`${name}, ${spokenTarget({ tag, kind })}`);
      const line = dotted(nameOf(state, seat), KIND_LABEL[kind], `${pts} pts`);
      ctx.banner(`${name}: ${tag}`, line, KIND_COLOR[kind], 1300);
      return vital ? 1100 : 800;
    },

    extract({ seat, part, name, kind, pts, vital }, ctx, state) {
      ctx.sfx(PLINK);
      if (vital) ctx.sfx('chime');
      // Part, points and moment change in one go, because the flight needs the part's place in the
      // tray as soon as the moment is there. Points are added to the score on show: 20 and a part
      // worth 16 make 36.
      ctx.setView({
        parts: ctx.view?.parts.map((one) => (one.id === part ? { ...one, out: true } : one)),
        scores: ctx.view?.scores.map((points, at) => points + (at === seat ? pts : 0)),
        moment: moment('lifted', part),
      });
      ctx.banner(`+${pts}`, `${name} out! · ${nameOf(state, seat)}`, KIND_COLOR[kind], 1200);
      return 900;
    },

    buzz({ seat, lives, label, part }, ctx, state) {
      ctx.sfx('buzz', BUZZER);
      ctx.say('Buzz!');
      ctx.setView({ ...playersWith(ctx, seat, { lives }), moment: moment('buzz', part) });
      const line = `${label} touched the edge · ${nameOf(state, seat)} ${livesText(lives)} left`;
      ctx.banner('BUZZ!', line, '#ff3b4e', 1300);
      return 1100;
    },

    out({ seat }, ctx, state) {
      ctx.sfx('oops');
      ctx.setView(playersWith(ctx, seat, { out: true }));
      ctx.banner(`${nameOf(state, seat)} is off the ward`, 'Their points stand', '#ff8a7a', 1700);
      return 1400;
    },

    miss(_, ctx) {
      ctx.sfx('tick');
      return 150;
    },

    pass({ name, tag }, ctx) {
      ctx.sfx('slide');
      ctx.banner('Still in there!', `${name} (${tag}) passes on`, '#8fb9c0', 1100);
      return 800;
    },

    async lifeback({ seat, n, lives }, ctx, state) {
      // There is one event for each seat. With seats 0, 1 and 2 all getting 1 life, the event of
      // seat 0 puts up the banner for the three of them.
      const alike = state.events.filter((event) => event.t === 'lifeback' && event.n === n) as { seat: number }[];
      // All who get as many are named together: each alone would be gone before it is read.
      if (alike[0]?.seat === seat) {
        await ctx.read(state);
        ctx.sfx('coin');
        const names = joinedNames(alike.map((event) => nameOf(state, event.seat)));
        const line = `${names} ${alike.length > 1 ? 'have' : 'has'} a cup of tea`;
        ctx.banner(`+${livesText(n)}`, line, '#ff6b8a', 1100);
      }
      // Runs for each seat's own event, also for those that put up no banner.
      ctx.setView(playersWith(ctx, seat, { lives }));
      // Only the last of the group waits, so the hearts of the others follow one another without a
      // pause.
      return alike.at(-1)?.seat === seat ? ctx.wait(700) : undefined;
    },

    saved({ no, bonus }, ctx) {
      ctx.sfx('cheer', 'victory');
      ctx.say('Patient saved!');
      // The bonus goes on every score, also that of a player who is out.
      ctx.setView({ saved: no, scores: ctx.view?.scores.map((points) => points + bonus), moment: moment('saved') });
      const line = dotted('Dezedor says thank you', bonus > 0 && `+${bonus} each`);
      ctx.banner('PATIENT SAVED!', line, ACCENT, 2300);
      return 2000;
    },

    second(_, ctx) {
      ctx.sfx('oops');
      ctx.banner('SECOND OPINION', 'Everyone is off the ward', '#ffb02e', 2300);
      return 1800;
    },
  },
  ['patient', 'call'],
);
