/*
 * Turns the events of one step into view changes, banners, sounds and spoken words, over the scene
 * if there is one and on the 2D picture otherwise. A roll is bowled first and called afterwards;
 * if it ended its frame, the `result` event is looked up ahead of its turn, so that the pins can
 * already fly to suit it. `joyMs` in the view carries the length of the celebration from the roll
 * to the result, which uses it and clears it. `state` is already at the end of the step, so a
 * handler that needs the bowler takes the seat from its event and not from `state.cur`.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import type { Sound } from '../kit/effects';
import { told } from '../kit/landing';
import { colorOf, nameOf, rivals } from '../kit/players';
import type { KitContext } from '../kit/types';
import { perfectScore } from './logic';
import { ALL } from './pins';
import type { LanesScene } from './scene';
import { crash, ROLL } from './sounds';
import type { FrameKind, FrameRoll, LanesEvent, LanesState } from './state';
import { type Ball, GOLD, GREY, type LanesView, PINK } from './view';

export type Context = KitContext<LanesState, LanesScene, LanesView>;
type RollEvent = Extract<LanesEvent, { t: 'roll' }>;

/** The 2D picture's ball: how long it rolls, and then the pins. */
const FLAT = { frame: 500, gutter: 900, roll: 1000, fall: 400, open: 600, joy: 1200, turkey: 1500, rollOff: 1200 };
/**
 * Goes through `flatSfx`, because a scene makes its own result sounds from its callbacks in the
 * game definition.
 */
const CHEER: Record<FrameKind, readonly Sound[]> = {
  strike: ['fanfare', 'cheer'],
  spare: ['cheer'],
  sweep: ['whoosh'],
  open: [],
};
/**
 * An open frame has no word here, since its result branch shows the points and returns before this
 * is read.
 */
const WORD: Record<FrameKind, string> = { strike: 'STRIKE!', spare: 'SPARE', sweep: 'SWEEP', open: '' };
const SPOKEN: Record<FrameKind, string> = { strike: 'Strike!', spare: 'Spare!', sweep: 'Sweep!', open: '' };

/**
 * Gives each 2D ball its own id. The lane uses it as the element's key, so a second ball at the
 * same pin is a new element and not the old one with the same props.
 */
let balls = 0;

/** Rolls the ball and lets the pins fall. Answers how long the pins take to settle. */
async function bowl(ctx: Context, event: RollEvent, state: LanesState, kind?: FrameKind): Promise<void> {
  const { aim, fallen, lucky, count, standing, seat } = event;
  // Pins and roll-off counts go into the view in one change. The counts of seats that have already
  // rolled are spread in first, or this seat's count would wipe them.
  const settled = event.rolloff ? { standing, taken: { ...ctx.view?.taken, [seat]: count } } : { standing };
  if (ctx.scene) {
    const ms = ctx.scene.roll(aim, fallen, lucky);
    // Told at once, so that the pins know how to fly.
    if (kind) ctx.setView({ joyMs: Math.max(0, ctx.scene.frameResult(kind) - ms) });
    // The wait comes after `frameResult`, whose length is counted from the roll. With a roll of
    // 3000 ms and a result of 5500, `joyMs` is the 2500 that are left once the pins have settled.
    await ctx.wait(ms);
    ctx.setView(settled);
    return;
  }
  const gutter = aim === 'gutter';
  const ball: Ball = { id: ++balls, aim, lucky, color: colorOf(state, seat) };
  // Only the ball changes here. `standing` stays as it was, so the pins remain upright until the
  // ball reaches them.
  ctx.setView({ ball, party: null, joyMs: kind && (kind === 'open' ? FLAT.open : FLAT.joy) });
  ctx.sfx(...ROLL);
  // Waits for the part of the roll before the impact: 1000 - 400 = 600 ms, or 900 - 400 = 500 in
  // the gutter. The remaining 400 follow once the pins have changed.
  await ctx.wait((gutter ? FLAT.gutter : FLAT.roll) - FLAT.fall);
  if (gutter) ctx.sfx('oops', 'thud');
  else if (lucky) ctx.sfx('pop', 'slide');
  else ctx.sfx(...crash(count), ...(kind === 'strike' ? (['sunk'] as const) : []));
  ctx.setView({ ...settled, party: kind === 'strike' ? 'strike' : null });
  await ctx.wait(FLAT.fall);
}

/**
 * Gives a falsy value for a plain ball, which `dotted` leaves out of a line of text.
 */
const luckOf = ({ lucky, bumper }: RollEvent) => lucky && (bumper ? 'Bumper save' : 'Lucky bounce');

/** A roll's own words, and how long they stay before the next thrower. The frame's result has its own. */
function callRoll(ctx: Context, event: RollEvent, state: LanesState, kind?: FrameKind): number {
  const { aim, fallen, count, label, seat } = event;
  const luck = luckOf(event);
  // A miss that the bumpers save has a pin as its `aim`, so it passes this test and is called as
  // luck below.
  if (aim === 'gutter') {
    ctx.banner('GUTTER BALL', event.rolloff ? '0 pins' : '', GREY, 1300);
    ctx.say('Gutter ball');
    return kind ? 0 : 400;
  }
  if (luck) {
    // The scene's ball takes so long that the result would cover it at once, and says it too.
    if (kind && ctx.scene) return 0;
    ctx.banner(luck.toUpperCase(), `Pin ${fallen[0]} tips over`, GOLD, 1300);
    return kind ? 0 : 500;
  }
  // A strike, spare or sweep leaves the banner to its result. An open frame's last ball still gets
  // its pin count first.
  if (kind && kind !== 'open') return 0;
  // This is the roll's own `kind`, not the `kind` parameter, which is the frame's.
  const pocket = event.kind === 'pocket' ? ' · the pocket' : '';
  ctx.banner(`${count} ${count === 1 ? 'PIN' : 'PINS'}`, label + pocket, colorOf(state, seat), 1000);
  return kind ? 0 : 300;
}

export const play = playEvents<LanesState, Context>(
  {
    frame({ seat, frame, rolloff }, ctx, state) {
      // Sets up the full rack and removes the old ball, so that nothing of the last frame is drawn
      // as struck.
      ctx.setView({ standing: ALL, ball: null, party: null });
      ctx.flatSfx('whoosh');
      // The game's first rack stands already, and who begins has just been told.
      if (state.events[0]?.t === 'start') return FLAT.frame;
      const color = colorOf(state, seat);
      // A solo game gets no banner for a new frame, because the bowler does not change.
      if (rolloff) ctx.banner(`ROLL-OFF · ${nameOf(state, seat)}`, 'One dart', color, 1100);
      else if (!state.solo) ctx.banner(nameOf(state, seat), `Frame ${frame} of ${state.framesEach}`, color, 1100);
      return Math.min(ctx.scene?.newFrame() ?? FLAT.frame, 1900);
    },

    async roll(event, ctx, state) {
      // `ends` belongs to frame rolls only, so roll-off darts are ruled out before the cast.
      const ended = !event.rolloff && (event as FrameRoll).ends;
      const kind = ended ? state.events.find((next) => next.t === 'result')?.kind : undefined;
      await bowl(ctx, event, state, kind);
      const readingMs = callRoll(ctx, event, state, kind);
      // With a `kind`, the result handler comes next and sets its own pause, so the reading time
      // is spent here only while the frame goes on.
      if (!kind) await told(ctx, state, readingMs);
    },

    result({ seat, frame, kind, score, total }, ctx, state) {
      // At least 1200 ms, which is also what the 2D picture gets. With 2500 left over from the
      // scene, a strike's banner stays for 2400 and the show moves on after 1600.
      const hold = Math.max(1200, ctx.view?.joyMs ?? 0);
      // The scores move here and not with the ball. `joyMs` goes back to 0 so that a later result
      // does not inherit it.
      ctx.setView({ players: state.players, joyMs: 0 });
      ctx.flatSfx(...CHEER[kind]);
      const color = colorOf(state, seat);
      const roll = state.events.find((event) => event.t === 'roll');
      // Only over a scene, where the roll left its luck untold. In 2D it has already had a banner
      // of its own.
      const luck = ctx.scene && roll && luckOf(roll);
      if (kind === 'open') {
        const points = score === 1 ? 'POINT' : 'POINTS';
        const sub = dotted(luck || `Frame ${frame}`, `total ${total}`);
        ctx.banner(`${score} ${points}`, sub, color, Math.min(hold, 1600));
        return Math.min(hold, 1000);
      }
      ctx.banner(WORD[kind], dotted(luck, `+${score}`, `total ${total}`), color, Math.min(hold, 2400));
      ctx.say(SPOKEN[kind]);
      return Math.min(hold, 1600);
    },

    turkey({ run, bonus }, ctx) {
      // A scene that asks for 3400 ms is cut to 2600 for the banner and 1800 for the pause.
      const ms = ctx.scene?.turkey() ?? FLAT.turkey;
      ctx.setView({ party: 'turkey' });
      ctx.flatSfx('horn', 'pop');
      const strikes = run > 3 ? `${run} strikes in a row` : 'Three strikes in a row';
      ctx.banner('TURKEY!', strikes + (bonus ? ` · +${bonus}` : ''), PINK, Math.min(ms, 2600));
      ctx.say('Turkey!');
      return Math.min(ms, 1800);
    },

    perfect({ seat }, ctx, state) {
      ctx.sfx('fanfare');
      ctx.banner('PERFECT GAME', `${nameOf(state, seat)} · every frame a strike`, GOLD, 2200);
      ctx.say('Perfect game!');
      return 1800;
    },

    rolloff({ seats }, ctx, state) {
      const ms = ctx.scene?.rollOff() ?? FLAT.rollOff;
      // Empties `taken`, so that the first roll-off dart adds its count to a clean record.
      ctx.setView({ taken: {}, standing: ALL, ball: null, party: null });
      ctx.flatSfx('drum');
      ctx.banner('ROLL-OFF', `${rivals(state, seats)} · one dart each`, GOLD, 2000);
      ctx.say('Roll-off!');
      // A lower limit, unlike the caps elsewhere: the 2D length of 1200 ms is raised to 1600 so
      // that the names can be read.
      return Math.max(ms, 1600);
    },

    level({ pins }, ctx) {
      // The counts of the tied round must go before the next one, since `bowl` adds to whatever is
      // in the view.
      ctx.setView({ taken: {} });
      ctx.sfx('drum');
      ctx.banner('STILL LEVEL', `${counted(pins, 'pin')} each · again`, GOLD, 1400);
      return 1300;
    },

    win({ seat, how, name, perfect, total }, ctx, state) {
      const color = colorOf(state, seat);
      const ms = ctx.scene?.celebrate(color, perfect) ?? 900;
      ctx.setView({ party: 'win', ball: null });
      ctx.flatSfx('victory', 'cheer');
      if (state.solo) {
        const title = perfect ? `PERFECT ${perfectScore(state)}` : `${total} POINTS`;
        ctx.banner(title, `${state.framesEach} frames`, color, 2400);
        ctx.say(`${total} points`);
      } else {
        ctx.banner(`${name} wins!`, how === 'rolloff' ? 'Won the roll-off' : `${total} points`, color, 2400);
        ctx.say(`${name} wins!`);
      }
      return Math.min(ms, 2400);
    },
  },
  ['frame', 'rolloff'],
);
