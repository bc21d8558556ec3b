/*
 * Acts out a step's events in banners, sounds, view changes and scene calls, while the rules'
 * state already stands at the end of the step. A handler gets one event, the context and that
 * final state, and gives back a length of time or waits its stages out itself. Figures that should
 * change on cue therefore come from the event or the current view, not from the state. With a 3D
 * scene the scene sets the pace; without one, fixed waits and the view's act do. Once the events
 * have played, a computer that is called to look or vote makes its move.
 */
import { joinedNames } from '../../../common/names';
import { counted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { colorOf, nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import { ROUNDS } from './logic';
import { type MomentSound, SOUNDS } from './sounds';
import type { ShipState } from './state';
import { type Act, type Context, callOf, eitherOf, GOLD, GREEN, RED, type ShipView, TEAL } from './view';
import { finalReveal } from './views';

const COMPUTER_MS = 500;

const sound = (ctx: Context, moment: MomentSound): void => playSounds(ctx, SOUNDS[moment]);
/** With a scene its callbacks play it, when it happens. */
const flatSound = (ctx: Context, moment: MomentSound): void => void (ctx.scene || sound(ctx, moment));

/**
 * Counts on for as long as the module is loaded, so two acts of the same kind in a row still
 * differ in id and the second is drawn afresh.
 */
let acts = 0;
/**
 * Sends the act and the figures that belong to it in one view update, so the number and its
 * drawing change together. The act comes last in the object and so wins over one in the changes.
 */
function act(ctx: Context, t: Act['t'], puffs: number, changes: Partial<ShipView> = {}): void {
  ctx.setView({ ...changes, act: { id: ++acts, t, puffs } });
}

/**
 * The place in the list is the seat, so the order must stay that of the state's players.
 */
export function lineUp(scene: Context['scene'], { players }: ShipState): void {
  scene?.setPlayers(players.map(({ name }, seat) => ({ name, color: colorOf({ players }, seat) })));
}

const playShip = playEvents<ShipState, Context>(
  {
    // A notice is there when the wish for Fizzlers was refused; it takes the place of the warm-up
    // banner and stays longer to be read.
    start(_, ctx, state) {
      const { scene } = ctx;
      const { notice } = state;
      if (notice) ctx.banner('ONE FIZZLER', notice, GOLD, 2400);
      else ctx.banner('WARM-UP', 'One visit each · no secrets yet', TEAL, 1800);
      return scene ? 1200 : 900;
    },

    // Round 0 is the warm-up, which the start has announced, so it takes no time here.
    round({ n, sitOut }, ctx, state) {
      if (!n) return 0;
      ctx.scene?.play();
      const line = sitOut === null ? 'Pump it up!' : `${nameOf(state, sitOut)} is in the deckchair`;
      ctx.banner(`ROUND ${n} OF ${ROUNDS}`, line, TEAL, 1600);
      return ctx.scene ? 1300 : 900;
    },

    // A null id means nobody is up. The scene's marker is cleared here just when the game is over;
    // otherwise the next call moves it.
    turn({ id }, ctx, state) {
      if (id !== null) ctx.say(`${nameOf(state, id)} to throw`);
      // No call comes before the last tally.
      else if (state.over) ctx.scene?.turn(null);
    },

    // An amount of 0 is a miss. The players' puffs are added up from the view: with 5 and 10 on
    // show, 60 by seat 1 makes it 5 and 70. In 2D the new figures appear at once with the act;
    // with a scene they wait until the balloon has been pumped.
    async pump({ id, amount, total }, ctx) {
      const { scene } = ctx;
      if (amount) ctx.banner('PUMP IT!', `+${counted(amount, 'puff')}`, GOLD, 900);
      flatSound(ctx, amount ? 'inflate' : 'miss');
      const byPlayer = (ctx.view?.byPlayer ?? []).map((puffs, seat) => (seat === id ? puffs + amount : puffs));
      if (!scene) {
        act(ctx, amount ? 'pump' : 'miss', amount, { puffs: total, byPlayer });
        return ctx.wait(600);
      }
      // However long the scene's pump takes, the next event is held up for 900 ms at the most.
      await ctx.wait(Math.min(900, scene.pump(id, amount, total)));
      ctx.setView({ puffs: total, byPlayer });
    },

    deal(_, ctx) {
      ctx.scene?.deal();
      flatSound(ctx, 'cards');
      ctx.banner('SECRET CARDS', 'Pass the phone · eyes on the balloon!', TEAL, 2000);
      return 1500;
    },

    tick({ id }, ctx) {
      flatSound(ctx, 'card');
      ctx.scene?.tick(id);
    },

    // Goes through leaks, patches and ballast in that order, skipping those that did not happen.
    // Each stage shows the balloon's size after it and the difference it made: 120 before and 90
    // after the leaks gives an act of -30.
    async tally(tally, ctx) {
      const { scene } = ctx;
      const { round, leaks, leakSize, patched, bonus, before, afterLeak, afterPatch, total } = tally;
      // Just the round at first. The card gains its figures stage by stage, so it cannot give away
      // the leaks before the balloon shows them.
      ctx.setView({ tally: { round } });
      ctx.banner('THE TALLY', `Round ${round}`, TEAL, 1200);
      await ctx.wait(1300);
      if (leaks) {
        flatSound(ctx, 'leak');
        ctx.banner('PSSSST', `Leaks: -${leakSize} x ${leaks}`, RED, 1800);
        act(ctx, 'leak', afterLeak - before, { puffs: afterLeak, tally: { round, leakSize, leaks } });
        await ctx.wait(scene?.leak(leaks, afterLeak) ?? 1400);
      }
      if (patched) {
        flatSound(ctx, 'patch');
        const what = patched === 1 ? 'leak' : 'leaks';
        ctx.banner('PATCHED!', `${patched} ${what} patched by a bullseye`, GREEN, 1500);
        act(ctx, 'patch', afterPatch - afterLeak, { puffs: afterPatch, tally: { round, leakSize, leaks, patched } });
        await ctx.wait(scene?.patch(patched, afterPatch) ?? 1100);
      }
      if (bonus) {
        flatSound(ctx, 'thud');
        ctx.banner('BALLAST AWAY', `+${bonus} puffs`, GOLD, 1600);
        act(ctx, 'ballast', bonus, { puffs: total, tally });
        await ctx.wait(scene?.ballast(total) ?? 1200);
      }
      // Ballast alone also skips this banner, since something has then happened to the balloon.
      if (!leaks && !bonus) {
        ctx.banner('NO LEAKS', 'The Big Wobble held tight', TEAL, 1400);
        await ctx.wait(1400);
      }
      // Sets the whole tally even if no stage ran, so the card and the size end up complete in any
      // case.
      ctx.setView({ puffs: total, tally });
      return ctx.wait(900);
    },

    // Drops the last act, so that its drawing does not linger beside the review. The 3200 on top
    // of the scene's own length leaves time to read the rows.
    review({ rows }, ctx) {
      ctx.setView({ reviews: true, act: null });
      ctx.banner('REVIEW BOARD', 'Everyone against their own warm-up', TEAL, 1600);
      return (ctx.scene?.review(rows) ?? 600) + 3200;
    },

    vote({ only }, ctx) {
      ctx.setView({ tally: null });
      ctx.banner('WHO LOOKS FISHY?', only ? 'Re-vote between the tied players' : 'Secret vote', GOLD, 1600);
      ctx.sfx(ctx.scene ? 'pop' : 'sparkle');
      return Math.max(800, ctx.scene?.vote(only) ?? 0);
    },

    // The order matters: the scene shows the ballots first, then the new state is called, and the
    // banner comes last. A tie skips the scene's result and keeps the reviews open for the
    // re-vote. After the last vote the banner holds back the outcome, which is for the win event
    // to tell.
    async voteResult({ counts, nobody, out, tie, last }, ctx, state) {
      if (!tie) await ctx.wait(ctx.scene?.voteResult({ counts, nobody, out, last }) ?? 900);
      // Who sits out belongs to the next round, and goes to the deckchair as it is told.
      ctx.call(state);
      // All votes are in, and may have ended the game.
      await ctx.finish(state, false);
      ctx.setView({ reviews: tie !== null });
      if (tie) {
        sound(ctx, 'tie');
        ctx.banner('IT’S A TIE!', `${eitherOf(state, tie)} · re-vote`, GOLD, 2000);
        return ctx.wait(2000);
      }
      if (last) {
        ctx.banner('VOTES ARE IN', 'Time to find out…', GOLD, 1800);
      } else if (out === null) {
        flatSound(ctx, 'nobody');
        ctx.banner('NOBODY SITS OUT', '', TEAL, 1600);
      } else {
        const line = `${nameOf(state, out)} sits out the next round`;
        flatSound(ctx, 'chair');
        ctx.banner('DECKCHAIR TIME', line, GOLD, 2000);
        ctx.say(line);
      }
      return ctx.wait(2200);
    },

    // Clears the tally and the reviews first, so the 2D view is back on the crew's rows when the
    // Fizzlers are unmasked there. A scene does its own reveal and ends the handler early; the 2D
    // view builds up to it with a banner and a pause.
    async win({ side, how }, ctx, state) {
      const { scene } = ctx;
      const crew = side === 'crew';
      act(ctx, crew ? 'launch' : 'fizzle', 0, { tally: null, reviews: false });
      flatSound(ctx, crew ? 'launch' : 'raspberry');
      ctx.say(crew ? 'Up, up and away!' : 'Fizzled!');
      const won = how === 'catches' ? 'The crew spotted the Fizzlers' : 'The Big Wobble is full';
      if (crew) ctx.banner('UP, UP AND AWAY!', won, GOLD, 2600);
      else ctx.banner('FIZZLED!', 'The Fizzlers let the air out', RED, 2600);
      const length = scene && (crew ? scene.launch() : scene.fizzle());
      await ctx.wait(Math.min(4200, length ?? 2600));
      const { fizzlers } = finalReveal(state);
      if (scene) return ctx.wait(scene.reveal(fizzlers));
      sound(ctx, 'tie');
      ctx.banner('WHO WAS IT?', 'Everybody look at everybody…', GOLD, 1500);
      await ctx.wait(1700);
      sound(ctx, 'reveal');
      ctx.setView({ unmasked: fizzlers });
      const names = joinedNames(fizzlers.map(({ id }) => nameOf(state, id)));
      const leaks = fizzlers.map(({ leak }) => leak).join(' and ');
      ctx.banner(`IT WAS ${names.toUpperCase()}!`, `Secretly leaking on ${leaks}`, RED, 2400);
      return ctx.wait(2600);
    },
  },
  ['turn', 'play'],
  ['turn'],
);

/** Plays a step's events. A computer whose turn has come to look or vote then does so by itself. */
export async function play(ctx: Context, events: ShipState['events'], state: ShipState): Promise<void> {
  // Waits for all the events, so a computer does not act before the table has seen what led to its
  // turn.
  await playShip(ctx, events, state);
  const call = callOf(state);
  if (!call || !state.players[call.seat]?.cpu) return;
  const { kind, seat } = call;
  // The move makes a new step, which is played here in turn and may call the next computer; the
  // chain stops at a human. A computer votes by letting its time run out, which counts as a vote
  // for nobody.
  ctx.later(COMPUTER_MS, () => {
    ctx.act(kind === 'deal' ? { type: 'peek', id: seat } : { type: 'voteTimeout', voter: seat });
  });
}
