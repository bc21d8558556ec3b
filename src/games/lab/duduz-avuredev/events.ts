/*
 * Shows each game event: the handlers in play set banners, speech and sounds, and patch the view.
 * Where there is a scene, it acts the event out and calls back when something reaches a lamp;
 * without one, fixed times and flat sounds pace the same changes. Lamps and figures therefore go
 * through change and count in callbacks shared by both ways. The current moment, set by stage,
 * tells parts such as the dawn heading what is going on.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { landing, moment } from '../kit/landing';
import { tellThrow } from '../kit/play-off';
import { nameOf, rivals } from '../kit/players';
import { playSounds } from '../kit/sounds';
import { nightOf } from './logic';
import { SOUNDS, type SoundName } from './sounds';
import { type Blow, DARK, type Lamp, type LampEvent, type LampState, LIT, SHIELD, WEB } from './state';
import { BARON, type Context, colorOf, GLASS, GOLD, type Moment, NOBODY } from './view';

/**
 * Narrows the union by its tag, so a handler sees only its own event's fields.
 */
type EventOf<Kind> = Extract<LampEvent, { t: Kind }>;

/** In the 2D view, from one lamp of a gust to the next. */
const PUFF_MS = 260;
/**
 * A blow of 'none' has no entry, and its lamp stays as it was.
 */
const LAMP_AFTER: Partial<Record<Blow, Lamp>> = { snuff: DARK, crack: LIT, web: WEB };

/**
 * The record spans every reason, so a new one without words here fails to compile.
 */
const NOTHING: Record<EventOf<'nothing'>['why'], (event: EventOf<'nothing'>) => readonly [title: string, sub: string]> =
  {
    miss: () => ['MISS', 'Off the board'],
    shielded: ({ n, label }) => ['ALREADY GLAZED', dotted(`Lamp ${n} is lit and shielded`, label)],
    nodark: ({ label }) => ['NOTHING TO LIGHT', dotted('No dark lamp without a cobweb', label)],
    calm: ({ label }) => ['A GENTLE BREEZE', dotted('Nothing changed', label)],
    nolit: ({ label }) => ['NOTHING TO BLOW', dotted('No lamps lit', label)],
  };

/**
 * Shared by all contexts and only counted up, so two equal moments in a row still differ by id.
 */
let moments = 0;
const stage = (ctx: Context, kind: Moment['kind'], lamps: readonly number[] = []) =>
  ctx.setView({ moment: { id: ++moments, kind, lamps } });

/** With a scene, this is heard when it happens there. */
const flatSound = (ctx: Context, name: SoundName, afterMs = 0): void => {
  if (!ctx.scene) playSounds(ctx, SOUNDS[name], afterMs);
};

/**
 * Lamp numbers start at 1 and places at 0: lamp 20 is place 19. The array is rebuilt, not edited,
 * so the one in the old view stays intact.
 */
function change(ctx: Context, number: number, lamp: Lamp): void {
  ctx.setView({ lamps: ctx.view?.lamps.map((before, place) => (place === number - 1 ? lamp : before)) });
}

function count(ctx: Context, seat: number, more: number): void {
  ctx.setView({ figures: ctx.view?.figures.map((before, player) => (player === seat ? before + more : before)) });
}

async function showGust({ steps, seat, label, out, cracks, webs }: EventOf<'gust'>, ctx: Context): Promise<void> {
  stage(
    ctx,
    'gust',
    steps.map(([number]) => number),
  );
  // Takes a step's index as the gust reaches it. An index past the end falls back to 'none' and
  // changes nothing. Only a snuffed lamp adds to the thrower's figure; a cracked shield or a
  // cobweb does not.
  const lands = (step: number) => {
    const [number, blow] = steps[step] ?? [0, 'none'];
    const lamp = LAMP_AFTER[blow];
    if (lamp !== undefined) change(ctx, number, lamp);
    if (blow === 'snuff') count(ctx, seat, 1);
  };
  // The title goes to the strongest result, lamps out before shields held before cobwebs, while
  // the line below lists them all: with 2 out and 1 cracked it is WHOOSH!, and the held shield is
  // still told.
  const tell = () => {
    const web = steps.find(([, blow]) => blow === 'web');
    const sub = dotted(
      out > 0 && `${counted(out, 'lamp')} out`,
      cracks > 0 && `${counted(cracks, 'shield')} held`,
      webs > 0 && `cobweb on ${web?.[0]}`,
      label,
    );
    if (out) ctx.banner('WHOOSH!', sub, BARON, 1500);
    else if (cracks) ctx.banner('SHIELD HELD', sub, GLASS, 1300);
    else ctx.banner('COBWEBBED', sub, NOBODY, 1300);
    if (out >= 3) ctx.say(`Whoosh! ${out} lamps out.`);
  };
  // The scene is handed lands to call, so returning here keeps the loop below from applying the
  // steps a second time.
  if (ctx.scene) {
    await ctx.wait(ctx.scene.gust(steps, lands));
    tell();
    await ctx.wait(350);
    return;
  }
  // One lamp at a time: five steps take 5 × 260 = 1300 ms before the banner. The name of a blow is
  // also the name of its sound.
  for (const [step, [, blow]] of steps.entries()) {
    flatSound(ctx, 'puff');
    if (blow !== 'none') flatSound(ctx, blow);
    await ctx.wait(PUFF_MS);
    lands(step);
  }
  tell();
  await ctx.wait(400);
}

export const play = playEvents<LampState, Context>(
  {
    begin({ baron, need, gust }, ctx, state) {
      const name = nameOf(state, baron);
      const night = nightOf(state).name;
      ctx.flatSfx('drone');
      ctx.banner(`${name} is the Baron`, dotted(night, `need ${need}`, `gust ${gust}`), BARON, 2200);
      ctx.say(`${name} is Duduz Avuredev. ${night}.`);
      return ctx.scene ? 1900 : 1400;
    },

    turn({ vi, seat, side, hero, dash }, ctx, state) {
      const name = nameOf(state, seat);
      ctx.scene?.turn(side === 'baron' ? side : hero);
      // Clears what is left of the last visit, such as a slump, before the next player throws.
      ctx.setView({ moment: null });
      if (dash) {
        flatSound(ctx, 'dash');
        ctx.banner('DAWN DASH', `${name}: last visit before sunrise`, GOLD, 2200);
        ctx.say(`Dawn dash! ${name}.`);
        return ctx.scene?.dawnDash() ?? 1200;
      }
      // The first visit has vi 0 and adds no banner or pause after the one from begin. A dash has
      // already returned above.
      if (!vi) return 0;
      const sub = side === 'baron' ? `The Baron · gust ${state.gust}` : 'Lamplighter';
      ctx.banner(`${name} to throw`, sub, colorOf(state, seat), 1100);
      return 500;
    },

    light({ n, seat, hero, label, shielded }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.light(n, hero, shielded, lands),
        flat: { ms: 500 },
        // The lamp, the figure, the sound and the banner belong to one callback, so they change
        // together.
        lands() {
          stage(ctx, 'light', [n]);
          change(ctx, n, shielded ? SHIELD : LIT);
          count(ctx, seat, 1);
          flatSound(ctx, 'light');
          if (shielded) flatSound(ctx, 'shield', 250);
          const title = shielded ? 'LAMP LIT + GLAZED' : 'LAMP LIT';
          ctx.banner(title, dotted(`Lamp ${n}`, label), colorOf(state, seat), 1300);
        },
      });
    },

    async bull({ seat, hero, lamps, eye }, ctx, state) {
      const color = colorOf(state, seat);
      // Each lamp lands for itself, so in the scene the figure climbs one by one while the helpers
      // work side by side; Promise.all holds the event until the last is done.
      const lights = (number: number) => {
        change(ctx, number, LIT);
        count(ctx, seat, 1);
      };
      const numbers = lamps.length > 1 ? `Lamps ${lamps.join(', ')} lit` : `Lamp ${lamps[0]} lit`;
      ctx.banner(eye ? 'BULLSEYE!' : `LAMP LIT ×${lamps.length}`, numbers, color, 1600);
      const { scene } = ctx;
      if (scene) {
        await Promise.all(
          lamps.map((number, helper) =>
            landing(
              ctx,
              (land) => scene.light(number, hero, false, land, helper),
              () => lights(number),
            ),
          ),
        );
        return;
      }
      // One call covers all the lamps, since a call for each would replace the moment of the one
      // before.
      stage(ctx, 'light', lamps);
      flatSound(ctx, 'light');
      flatSound(ctx, 'light', 300);
      lamps.forEach(lights);
      await ctx.wait(700);
    },

    shield({ n, seat, hero }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.shield(n, hero, lands),
        flat: { ms: 450, sounds: SOUNDS.shield },
        lands() {
          stage(ctx, 'light', [n]);
          change(ctx, n, SHIELD);
          ctx.banner('GLAZED', `Glass shield on lamp ${n}`, colorOf(state, seat), 1200);
        },
      });
    },

    sweep({ n, seat, hero, lights }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.sweep(n, hero, lands),
        flat: { ms: 450, sounds: SOUNDS.sweep },
        lands() {
          stage(ctx, 'light', [n]);
          // Dark even when `lights` is set: here that only changes the banner's words, and the
          // figure is left alone.
          change(ctx, n, DARK);
          const sub = dotted(`Lamp ${n}`, lights ? 'and lit!' : 'still dark');
          ctx.banner('COBWEB CLEARED', sub, colorOf(state, seat), 1200);
        },
      });
    },

    gust: showGust,

    nothing(event, ctx) {
      const [title, sub] = NOTHING[event.why](event);
      // An event that names no hero falls back to index 0.
      ctx.scene?.miss(event.side === 'baron' ? 'baron' : (event.hero ?? 0));
      ctx.flatSfx('oops');
      stage(ctx, 'slump');
      ctx.banner(title, sub, NOBODY, 900);
      return ctx.scene ? 700 : 400;
    },

    tip({ up, lit }, ctx) {
      flatSound(ctx, up ? 'ahead' : 'behind');
      const sub = dotted(`${lit} lit`, up ? 'the town is winning' : 'the Baron is winning');
      ctx.banner('TIPPING POINT', sub, up ? GOLD : BARON, 1500);
      return 900;
    },

    moth({ n }, ctx) {
      ctx.banner('MOTHS!', `A moth knocks the shield off lamp ${n}`, NOBODY, 1400);
      return moment(ctx, {
        scene: (scene, lands) => scene.moth(n, lands),
        flat: { ms: 600, sounds: [...SOUNDS.moths, ...SOUNDS.crack] },
        // Only the shield goes: the lamp still burns, so it turns LIT and not DARK.
        lands: () => change(ctx, n, LIT),
      });
    },

    clock({ done, total }, ctx) {
      ctx.scene?.fog(false);
      ctx.scene?.setClock(done, total);
      if (ctx.scene) playSounds(ctx, SOUNDS.tick);
      ctx.setView({ vi: done });
      return 150;
    },

    end({ winner, lit, margin }, ctx) {
      if (winner === 'heroes') {
        flatSound(ctx, 'dawn');
        flatSound(ctx, 'moths', 700);
        ctx.flatSfx('victory');
        // The dawn heading and the sun look for 'saved' or 'blackout' as the moment's kind, so
        // this call is what brings the verdict and puts the sun on the horizon.
        stage(ctx, 'saved');
        ctx.banner('TOWN SAVED', `${counted(lit, 'lamp')} at dawn · moths chase the Baron`, GOLD, 2800);
        ctx.say('Town saved!');
      } else {
        flatSound(ctx, 'cackle');
        flatSound(ctx, 'trip', 900);
        stage(ctx, 'blackout');
        // A margin of 1 reads "one lamp short", one of 3 reads "3 short".
        const short = margin === 1 ? 'one lamp short' : `${margin} short`;
        ctx.banner('BLACKOUT!', `${counted(lit, 'lamp')} at dawn · ${short}`, BARON, 2800);
        ctx.say('Blackout!');
      }
      return ctx.scene?.celebrate(winner) ?? 1500;
    },

    throwoff({ tied, again }, ctx, state) {
      ctx.sfx('drum');
      ctx.banner(again ? 'LEVEL AGAIN' : 'THROW-OFF', `Baron of the Night: ${rivals(state, tied)}`, BARON, 2200);
      ctx.say('Throw-off for Baron of the Night.');
      return 1200;
    },

    todart: (event, ctx, state) => tellThrow(ctx, event, nameOf(state, event.seat), colorOf(state, event.seat), true),

    botn({ seat }, ctx, state) {
      const name = nameOf(state, seat);
      ctx.sfx('fanfare');
      ctx.banner('BARON OF THE NIGHT', name, BARON, 2400);
      ctx.say(`${name} is Baron of the Night!`);
      return 1600;
    },
  },
  ['turn', 'throwoff'],
  ['end'],
);
