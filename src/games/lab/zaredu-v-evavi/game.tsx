/*
 * Joins the rules, event handlers, scene, flat picture, side panel and results into the one object
 * that the lab kit runs. The scene is loaded on demand, and its callbacks supply the sounds that
 * must match its movements. A game reaches the scene through start, or through restore when a
 * position has to be set at once, while the flat picture is drawn from state and view. The
 * computer's aim and the demo's darts are also chosen here, from the current state.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { joinedNames, seatName } from '../../../common/names';
import { range } from '../../../common/numbers';
import { sleep } from '../../../common/time';
import { nameOf } from '../kit/players';
import type { LabGame, SetupChoices } from '../kit/types';
import { heaveSound, play } from './events';
import { FlatView } from './flat';
import { hud } from './hud';
import { butterLeft, pullable, TEAM, TEAMS, target, teamOf, ZareduVEvaviLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { TugScene } from './scene';
import type { Team, TugState } from './state';
import { COLOR, restingView, type TugView } from './view';

const HEAVY_PLAYERS = 7;
const OPENING_MS = 300;
const DEMO_DART_MS = 2600;

/**
 * Works out a seat's team from the setup choices, before there is a state to ask. The seat colours
 * and the setup note share it, so they agree.
 */
const dealt = (seat: number, { n, opts }: SetupChoices): Team => teamOf(seat, n, opts.teams);

/** The Smalls' computer butters while it pulls, where one number does both. */
function aimOf(state: TugState): number {
  const both = state.side === 0 && state.phase === 'play' && butterLeft(state);
  // Numbers that still pull for the Talls and also lie in the Smalls' zone, so that one hit does
  // both jobs.
  const numbers = both ? pullable(state, 1).filter((number) => state.zones[0].includes(number)) : [];
  // Needs at least two shared numbers: with 5 and 12 it aims at 5, but with 12 alone it falls back
  // on the usual target.
  return (numbers.length > 1 && numbers[0]) || target(state);
}

export default {
  meta,
  logic: ZareduVEvaviLogic,
  dartsPerVisit: ({ phase }) => (phase === 'lasttug' ? 1 : VISIT_DARTS),
  // Read from the events of the next state: a visit is over once another one is announced or the
  // game ends.
  visitEnded: (_, next) => next.over || next.events.some(({ t }) => t === 'visit'),
  /** One dart each decides the Last Tug: two computers that always hit their single would tie for ever. */
  cpu: (state) => ({ seat: state.cur, aim: { segment: aimOf(state), multiplier: state.phase === 'lasttug' ? 3 : 1 } }),
  results,

  heavy: ({ players }) => players.length >= HEAVY_PLAYERS,
  async engine(mount, options, ctx) {
    // Imported here and not at the top, so the scene's code is fetched only when an engine is
    // asked for.
    const { createTug } = await import('./scene');
    return createTug(mount, {
      ...options,
      onHeave: (_, amount, big) => ctx.called && ctx.sfx(heaveSound(amount, big)),
      onBump: () => ctx.sfx('oops'),
      onSquelch: () => ctx.sfx('splash', 'sparkle'),
      onThud: () => ctx.sfx('thud', 'drum'),
      onSplash(slot) {
        const winner = ctx.called?.winner ?? null;
        ctx.sfx('splash');
        if (slot === 0 && winner !== null) {
          ctx.banner('SPLOSH!', `${ctx.called?.names[winner]} win!`, COLOR[winner], 2400);
        }
      },
      onCheer: () => ctx.sfx('victory'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  start({ scene }, state) {
    // Keeps the order of state.teams. The restore method names the thrower by place in that list,
    // so both must use the same order.
    const team = (side: Team) =>
      state.teams[side].map((seat) => ({ name: nameOf(state, seat), color: state.players[seat]?.color }));
    scene?.play({ smalls: team(0), talls: team(1), rope: state.W });
    return scene ? OPENING_MS : 0;
  },
  play,
  // Sets the position without replaying events. In the Last Tug both teams are dug in; otherwise
  // it is at most the team on call.
  restore({ scene }, { marker, butter, side, cur, teams, phase, dig }) {
    scene?.restore({
      marker,
      butter: butter.length,
      thrower: [side, teams[side].indexOf(cur)],
      dug: phase === 'lasttug' ? [true, true] : [dig && side === 0, dig && side === 1],
    });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat, choices) => COLOR[dealt(seat, choices)],
  setupNote(choices) {
    const names = (side: Team) =>
      range(0, choices.n - 1)
        .filter((seat) => dealt(seat, choices) === side)
        .map((seat) => seatName(choices.names[seat], seat));
    return (
      <p class="st-note">
        {TEAMS.map((side) => (
          <span key={side} style={{ '--tint': COLOR[side] }}>
            <b>{TEAM[side]}</b> {joinedNames(names(side))}
          </span>
        ))}
      </p>
    );
  },

  shotPlayers: 4,
  async demo(debug) {
    // Functions, because what pulls and what is buttered changes with each dart. A shot is worked
    // out from the state just before it is thrown.
    const shots = [
      (state: TugState) => `S${pullable(state, 1)[0]}`,
      () => 'T14',
      (state: TugState) => `D${pullable(state, 1)[1]}`,
      ({ butter }: TugState) => `S${butter[0] ?? 20}`,
      (state: TugState) => `S${pullable(state, 1)[0]}`,
    ];
    for (const shot of shots) {
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot(state));
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<TugState, TugScene, TugView>;
