/*
 * Turns the events that the logic reports into banners, speech, sounds and movement. With a 3D
 * scene the scene moves and reports when the result can be seen; without one, the view gets a
 * `moment` for the 2D page to animate. Stocks and ticked tables change in the view only when a
 * moment lands, so the page trails the game state on purpose. Handlers answer with a length in
 * milliseconds, or with the promise that `show` makes.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { moment } from '../kit/landing';
import { colorOf, nameOf } from '../kit/players';
import { type MomentSounds, playSounds } from '../kit/sounds';
import { COURSE_NAMES, quarterLetter } from './banquet';
import { bookingOf, CHOP_MAX, gapLine } from './logic';
import type { KitchenScene } from './scene';
import { chopping, type Impact, SOUNDS } from './sounds';
import type { KitchenEvent, KitchenState, Station, Why } from './state';
import {
  ALARM,
  type Context,
  DOG,
  GOLD,
  GREEN,
  GREY,
  HELP,
  type KitchenView,
  type Moment,
  STATION,
  WOBBLY,
} from './view';

type EventOf<Kind> = Extract<KitchenEvent, { t: Kind }>;

/**
 * Upper limit for a moment played through `show`, whatever length the scene answers.
 */
const LONGEST_MS = 5000;
/** The 2D view's share of a moment's usual length. */
const FLAT_PACE = 0.4;

/**
 * Texts that need nothing from the event. `top` and `served` are empty because `whyText` builds
 * those from the table or the label.
 */
const WHY: Record<Why, string> = {
  miss: 'Off the board',
  'miss-empty': 'Missed · nothing to lose',
  cold: 'Not in the heat quarter',
  full: 'The shelf is full',
  'cold-serve': 'Nothing cooked · not in the heat',
  top: '',
  served: '',
  wrong: 'No table there',
};

/**
 * Counts up for the life of the module. The 2D view uses the id as an element key, so two chops in
 * a row still remount the chef and replay the animation. The first id is 1, which leaves 0 free as
 * the key for a figure at rest.
 */
let moments = 0;
const stage = (ctx: Context, kind: Moment, more: { station?: Station; text?: string } = {}) =>
  ctx.setView({ moment: { id: ++moments, kind, ...more } });

interface Show {
  usualMs: number;
  /** With a scene, which calls `lands` when what has changed can be seen. */
  scene(scene: KitchenScene, lands: () => void): number;
  /** Without one. */
  flat: { kind: Moment; station?: Station; text?: string; sounds: MomentSounds };
  /**
   * Put into the view on landing, not when the event starts.
   */
  changes: Partial<KitchenView>;
}

/**
 * Plays one event in whichever display is there. A scene that answers 0 gets `usualMs`; the 2D
 * view takes 0.4 of it, so a chop of 1200 ms lasts 480 ms there.
 */
const show = (ctx: Context, { usualMs, scene, flat, changes }: Show): Promise<void> => {
  // `more` keeps the station and the text, which are all that `stage` needs besides the kind.
  const { kind, sounds, ...more } = flat;
  return moment(ctx, {
    scene: (kitchen: KitchenScene, lands) => Math.min(LONGEST_MS, scene(kitchen, lands) || usualMs),
    flat: { ms: FLAT_PACE * usualMs, sounds },
    lands() {
      // With a scene the chefs move there, so the view needs no moment, but the stocks below must
      // change in both displays.
      if (!ctx.scene) stage(ctx, kind, more);
      ctx.setView(changes);
    },
  });
};

/**
 * With a scene this stays silent, since the scene reports its own impacts and the engine plays the
 * sounds for them.
 */
const flatSound = (ctx: Context, impact: Impact): void => {
  if (!ctx.scene) playSounds(ctx, SOUNDS[impact]);
};

const whyText = ({ why, label, table }: EventOf<'nothing'>): string => {
  if (why === 'top') return `Top table ${table} must be last`;
  return why === 'served' ? `${label} is already served` : WHY[why];
};

/** Ticks a table in the course that the step served it in: the last that has it, since numbers come again. */
function served({ served: before }: KitchenView, { courses }: KitchenState, table: number): KitchenView['served'] {
  // Number 20 may be served in the first course and again in the third; the search from the end
  // then finds the third. If no course has it the index is -1, and the lists come back as they
  // were.
  const ci = courses.findLastIndex((course) => course.served.includes(table));
  return before.map((tables, course) => (course === ci ? [...tables, table] : tables));
}

export const play = playEvents<KitchenState, Context>(
  {
    begin({ course }, ctx, state) {
      const { name, what } = bookingOf(state);
      ctx.scene?.kitchen(state);
      ctx.flatSfx('bell');
      ctx.banner(name.toUpperCase(), dotted(what, counted(state.rounds, 'round')), GREEN, 2200);
      ctx.say(`${name}. ${COURSE_NAMES[course]} first.`);
      return ctx.scene ? 1800 : 1200;
    },

    turn({ seat, station, round, slot, panic }, ctx, state) {
      const ms = ctx.scene?.setStation(station, { name: nameOf(state, seat), color: colorOf(state, seat) });
      flatSound(ctx, 'station');
      ctx.setView({ moment: null });
      // The opening turn follows the banner of `begin`, and a panic turn follows that of `panic`,
      // so neither puts up another over it. Round 0 with slot 1 does get one, as "ROUND 1 OF 5".
      const first = !round && !slot;
      if (!first && !panic) {
        const sub = `${station.toUpperCase()} · ROUND ${round + 1} OF ${state.rounds}`;
        ctx.banner(`${nameOf(state, seat)} to ${STATION[station].verb}`, sub, colorOf(state, seat), 1000);
      }
      // Without a scene `ms` is undefined and the turn takes 300 ms; a scene gets at most 900.
      return Math.min(900, ms ?? 300);
    },

    round({ round, heat, moved }, ctx, { rounds }) {
      const last = round === rounds - 1;
      // Moving heat takes the one line under the title even in the last round, which is why "Last
      // round!" is also spoken below.
      const sub = moved ? `The heat moves to quarter ${quarterLetter(heat)}` : last ? 'Last round!' : '';
      ctx.flatSfx('tick');
      ctx.banner(`ROUND ${round + 1} OF ${rounds}`, sub, GOLD, 1400);
      if (last) ctx.say('Last round!');
      return 900;
    },

    chop({ station, added, got, lost, chopped, label }, ctx) {
      // False when all of it fitted, and then the banner leaves it out. A T5 onto 8 chopped reads
      // "+1 · T5 · 2 on the floor · 9/9".
      const spilt = lost > 0 && `${lost} on the floor`;
      ctx.banner('CHOP CHOP', dotted(`+${got}`, label, spilt, `${chopped}/${CHOP_MAX}`), GREEN, 1300);
      return show(ctx, {
        usualMs: 1200,
        // The scene is given all that was chopped, spilt pieces included, while the 2D text shows
        // only what went into the crate.
        scene: (scene, lands) => scene.chop(added, chopped, lands),
        flat: { kind: 'chop', station, text: `+${got}`, sounds: chopping(got) },
        changes: { chopped },
      });
    },

    cook({ station, portions, chopped, cooked, treble, label }, ctx, { cookMax }) {
      // Picks the sound and, further down, the chef's pose in the 2D view. The number of portions
      // plays no part: a treble that finds only two chopped is still a flambé.
      const impact = treble ? 'flambe' : 'sizzle';
      const sub = dotted(`+${counted(portions, 'portion')}`, label, `${cooked}/${cookMax} cooked`);
      ctx.banner('SIZZLE', sub, STATION.cook.color, 1300);
      return show(ctx, {
        usualMs: 1300,
        scene: (scene, lands) => scene.cook(chopped, cooked, treble, lands),
        flat: { kind: treble ? 'flambe' : 'cook', station, text: `+${portions}`, sounds: SOUNDS[impact] },
        changes: { chopped, cooked },
      });
    },

    lend({ station, kind, chopped, cooked, label }, ctx) {
      // A helper's dart is worth one piece or one portion whatever it hit, so the amounts here are
      // fixed and `treble` is passed as false.
      const chops = kind === 'chop';
      ctx.banner('LEND A HAND', dotted(chops ? '+1 chopped' : '+1 cooked', label), HELP, 1200);
      return show(ctx, {
        usualMs: 1100,
        scene: (scene, lands) => (chops ? scene.chop(1, chopped, lands) : scene.cook(chopped, cooked, false, lands)),
        flat: { kind, station, text: '+1', sounds: chops ? chopping(1) : SOUNDS.sizzle },
        changes: { chopped, cooked },
      });
    },

    dog({ station, chopped }, ctx) {
      ctx.banner('THE DOG’S HAD IT', `-1 chopped · ${chopped} left`, DOG, 1500);
      return show(ctx, {
        usualMs: 1300,
        scene: (scene, lands) => scene.dogHadIt(chopped, lands),
        flat: { kind: 'dog', station, text: 'WOOF!', sounds: SOUNDS.woof },
        changes: { chopped },
      });
    },

    nothing(event, ctx) {
      const { why, station } = event;
      // Covers both `miss` and `miss-empty`; darts that hit the board in vain are titled
      // "NOTHING".
      ctx.banner(why.startsWith('miss') ? 'MISS' : 'NOTHING', whyText(event), GREY, 900);
      if (ctx.scene) return Math.min(1100, ctx.scene.nothing() || 700);
      flatSound(ctx, 'nothing');
      stage(ctx, 'nothing', { station });
      return 400;
    },

    serve({ station, table, kind, cooked, label }, ctx, state) {
      // Title, subtitle, colour, 2D moment and sounds for each outcome. A wobbly delivery still
      // serves its table, but a dropped one leaves it waiting.
      const shows = {
        clean: ['SERVICE!', `Table ${table} · ${label}`, GREEN, 'served', SOUNDS.served],
        wobbly: [
          'WOBBLY DELIVERY',
          `Table ${table} served · one plate on the floor`,
          WOBBLY,
          'wobbly',
          [...SOUNDS.splat, ...SOUNDS.wobbled],
        ],
        dropped: [
          'DROPPED IT',
          `Last plate smashed · table ${table} still waiting`,
          ALARM,
          'dropped',
          [...SOUNDS.smash, ...SOUNDS.drop],
        ],
      } as const;
      const [title, sub, color, moment, sounds] = shows[kind];
      ctx.banner(title, sub, color, kind === 'clean' ? 1400 : 1600);
      const view = ctx.view;
      return show(ctx, {
        usualMs: 1400,
        scene: (scene, lands) => scene.serve(table, kind, cooked, lands),
        flat: { kind: moment, station, sounds },
        changes: { cooked, ...(view && kind !== 'dropped' && { served: served(view, state, table) }) },
      });
    },

    cleared({ course }, ctx) {
      const name = COURSE_NAMES[course];
      ctx.banner('COURSE CLEARED', `${name} served to every table`, GREEN, 1800);
      ctx.say(`${name} cleared!`);
      flatSound(ctx, 'gong');
      if (!ctx.scene) stage(ctx, 'cleared');
      // Here `||` sends both a missing scene and an answer of 0 to 640 ms.
      return ctx.scene?.courseCleared() || FLAT_PACE * 1600;
    },

    course({ course, tables, top, heat }, ctx) {
      const ms = ctx.scene?.setCourse(course, tables, top);
      // Clears the last moment so that the chefs stand at rest when the new tables appear.
      ctx.setView({ moment: null });
      const sub = `Tables ${tables.join(', ')} · heat quarter ${quarterLetter(heat)}`;
      ctx.banner(`NOW SERVING ${COURSE_NAMES[course].toUpperCase()}`, sub, GOLD, 1600);
      return ms ?? FLAT_PACE * 1000;
    },

    panic({ seat }, ctx, state) {
      const name = nameOf(state, seat);
      const ms = ctx.scene?.puddingPanic();
      flatSound(ctx, 'panic');
      ctx.banner('PUDDING PANIC', `${name}: one visit to serve the last table`, ALARM, 2200);
      ctx.say(`Pudding panic! ${name}.`);
      return ms ?? FLAT_PACE * 1600;
    },

    end(event, ctx, state) {
      const { won, stars, score } = event;
      const ms = ctx.scene?.celebrate(won);
      flatSound(ctx, won ? 'won' : 'lost');
      // Unlike the other handlers this sets the moment with a scene too. In the 2D view `won`
      // brings the confetti, and both outcomes reach all three chefs.
      stage(ctx, won ? 'won' : 'lost');
      if (won) ctx.banner('DIREVUZ SERVED', dotted('★'.repeat(stars), `team score ${score}`), GREEN, 2800);
      else ctx.banner('CHIPS FOR THE MAYOR', gapLine(state), ALARM, 2800);
      ctx.say(won ? 'Direvuz served!' : 'Chips for the Mayor!');
      // Tests for undefined, not for zero, so a scene that answers 0 ends at once; a longer
      // celebration is cut at 4500 ms.
      return ms === undefined ? 1400 : Math.min(4500, ms);
    },
  },
  ['course', 'round', 'panic', 'turn', 'begin'],
);
