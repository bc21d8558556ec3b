/*
 * Ties the rules, the 3D scene, the flat view, the HUD and the class records into the one object
 * the lab runs. Kept records go into the options before a game begins, and withRecord works out
 * what to keep afterwards. Methods that get a scene must also cope without one, as when the game
 * is shown flat. The view is handed to both the HUD and the flat picture, so they show the same
 * light.
 */
import { at } from '../../../common/lists';
import { sleep } from '../../../common/time';
import { classPlan } from '../kit/class/page';
import { playSounds } from '../kit/sounds';
import type { LabDebug, LabGame } from '../kit/types';
import { NUMBERS, parseTeacher } from './cards';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { COLOURS, goalOf, goalsFor, VuzozeZozEvivi, withRecord } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { HarbourMoments } from './scene/moments';
import { SOUNDS } from './sounds';
import type { BeamState } from './state';
import { type BeamView, restingView } from './view';

const OPENING_MS = 400;
const DEMO_DART_MS = 2600;
/** A computer's three darts are at numbers so far apart among those that fit. */
const AIM_STEP = 3;

const single = (segment: number, ring?: 'inner' | 'outer') => ({ segment, multiplier: 1, ring });

/**
 * Steps through the fitting numbers by the dart's place in the visit: for even numbers, indexes 0,
 * 3 and 6 give 2, 8 and 14. The remainder keeps short lists in range, so the four squares give 1,
 * 16 and 9. The list must not be empty.
 */
function bestDart({ rule: { fits }, visitDart }: BeamState) {
  return single(at(fits, (AIM_STEP * visitDart) % fits.length));
}

export default {
  meta,
  logic: VuzozeZozEvivi,
  // The logic sees earlier records only as an option, so they have to be added before it sets up
  // the game.
  prepare: (config, { kept }) => ({ ...config, opts: { ...config.opts, records: kept } }),
  kept: { key: 'plix-zovuve-vev-records', after: withRecord },
  cpu: (state) => ({ seat: state.team, aim: bestDart(state) }),
  results,

  async engine(mount, { light, maxDpr }, ctx) {
    // Imported on demand, so the scene's code is loaded only when an engine is wanted.
    const { createDevudoRod } = await import('./scene');
    // Returns a callback and plays nothing yet; the scene calls it at the moment the sound belongs
    // to.
    const sound = (group: keyof typeof SOUNDS) => () => playSounds(ctx, SOUNDS[group]);
    // Here light is a setting for the device, not the score. It caps the pixel ratio at 1.5: 2
    // becomes 1.5, and 1 stays 1.
    return createDevudoRod(mount, {
      light,
      maxDpr: light ? Math.min(maxDpr, 1.5) : maxDpr,
      onBell: sound('bell'),
      onBeam: sound('beam'),
      onSpark: sound('spark'),
      onOuterBull: sound('outer'),
      onStormBull: sound('bull'),
      onNoLight: sound('miss'),
      onFullBeam: sound('fullBeam'),
      onBoatSail: sound('sail'),
      onBoatHome: sound('home'),
      onMedal: sound('medal'),
      onParty: sound('party'),
    });
  },
  lobby: ({ scene }) => void scene?.lobby(),
  // Goals and team colours are set before the scene plays. Without a scene there is no opening to
  // wait for, hence 0.
  start({ scene }, { goals, players }) {
    scene?.setGoals(goals);
    scene?.setTeams(players.map(({ color }) => color));
    scene?.play();
    return scene ? OPENING_MS : 0;
  },
  play,

  call: ({ scene }, { team, rule }) => scene?.setTask(team, rule.title),
  // The round is part of it because a teacher's card stays up: f16 gives "1 f16" and then "2 f16",
  // two different questions.
  question: ({ rule, round }) => `${round} ${rule.id}`,
  // Sets the finished picture directly, goals first, without playing the moments that led to it.
  restore({ scene }, { goals, total, boats, medal }) {
    scene?.setGoals(goals);
    scene?.setState({ total, boats, medal });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat) => COLOURS[seat] ?? '',
  setupNote(choices) {
    const { n, opts } = choices;
    // The plan may raise the rounds that were asked for, so goals and dart count below use its
    // figure and not the choice.
    const { mode, asked, rounds, largest } = classPlan(choices);
    const { D, goals } = goalsFor(n, rounds, goalOf(opts.goal));
    // A rule that parseTeacher refuses gives undefined, and the line about the card is left out.
    const card = opts.pack === 'teacher' && parseTeacher(opts.teacher);
    return (
      <p class="lk-class">
        {card && (
          <>
            <b>Teacher’s rule: {card.title}</b> ({card.fits.join(', ')}).
            <br />
          </>
        )}
        {rounds !== asked ? (
          <>
            Teams of up to {largest}: <b>Rounds raised to {rounds}</b> so every child throws.{' '}
          </>
        ) : (
          mode === 'solo' && rounds < largest && 'Solo: not every child will throw. '
        )}
        {n} teams × {rounds} rounds = {D} darts. Bronze {goals.bronze} · Silver {goals.silver} · Gold {goals.gold}.
      </p>
    );
  },

  shotPlayers: 4,
  async demo(debug: LabDebug<BeamState>) {
    // With the even card these are single 2, double 4, triple 6, an inner single 1 that doesn't
    // fit, and the outer bull. A card needs three fitting numbers for the first three.
    const shots = [
      ({ fits }: BeamState['rule']) => single(at(fits, 0), 'outer'),
      ({ fits }: BeamState['rule']) => ({ segment: at(fits, 1), multiplier: 2 }),
      ({ fits }: BeamState['rule']) => ({ segment: at(fits, 2), multiplier: 3 }),
      ({ fits }: BeamState['rule']) => single(NUMBERS.find((number) => !fits.includes(number)) ?? 0, 'inner'),
      () => '25',
    ];
    for (const shot of shots) {
      await sleep(DEMO_DART_MS);
      // Read again for each dart, since the rule may have changed and the game may have ended or
      // gone during the wait.
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot(state.rule));
    }
  },
} satisfies LabGame<BeamState, HarbourMoments, BeamView>;
