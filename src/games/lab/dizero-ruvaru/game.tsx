/*
 * Joins the game's parts into the one object that the kit runs: rules, scene, flat view, readouts,
 * computer player and demo. The scene is loaded when an engine is asked for and reports its
 * moments through callbacks, which become sounds here. Start and restore bring it in line with the
 * state, and both manage without a scene.
 */
import { sleep } from '../../../common/time';
import { ClassNote, classNote } from '../kit/class/page';
import type { LabDebug, LabGame } from '../kit/types';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { bestDigit, boardEntries, COLOURS, placeOf, ZevuziDozeroRadir } from './logic';
import meta from './meta.json';
import { results } from './results';
import type { PlacesMoments } from './scene/moments';
import type { PlacesState } from './state';
import { restingView, type StageView, teamLabel, viewOfTask } from './view';

const OPENING_MS = 400;
/**
 * When the first demo dart falls, and the time between darts.
 */
const DEMO = { startsMs: 4200, dartMs: 2600 };

/** A number that ends in the digit. */
const singleFor = (digit: number) => ({ segment: digit || 20, multiplier: 1 });

/**
 * Takes the best digit for the place that the next dart fills, then a single that ends in it.
 * Digit 0 becomes 20, as there is no number 0 to hit.
 */
function bestDart({ card: { kind, target }, size, visitDart }: PlacesState) {
  return singleFor(bestDigit(kind, target, placeOf(size, visitDart)));
}

export default {
  meta,
  logic: ZevuziDozeroRadir,
  cpu: (state) => ({ seat: state.team, aim: bestDart(state) }),
  results,

  // In light mode the pixel ratio is capped at 1.5, or lower if the device's limit is.
  async engine(mount, { light, maxDpr }, ctx) {
    const { createPlaces } = await import('./scene');
    return createPlaces(mount, {
      light,
      maxDpr: light ? Math.min(maxDpr, 1.5) : maxDpr,
      onCurtain(phase) {
        ctx.sfx('whoosh');
        // The fanfare follows the whoosh by 250 ms, and only when the curtain opens.
        if (phase === 'open') ctx.later(250, () => ctx.sfx('fanfare'));
      },
      onCall: () => ctx.sfx('click'),
      onTada: () => ctx.sfx('ping'),
      onTap: () => ctx.sfx('tick'),
      onWild: () => ctx.sfx('sparkle'),
      onTrip: () => ctx.sfx('oops'),
      onBow: () => ctx.sfx('chime'),
      // Several cannons may fire, but the first alone is heard.
      onCannon: (index) => index === 0 && ctx.sfx('hit'),
      onApplause: () => ctx.sfx('cheer'),
      onPin: () => ctx.sfx('thud'),
      onBouquet: () => ctx.sfx('victory'),
    });
  },
  lobby: ({ scene }) => void scene?.lobby(),
  start({ scene, setView }, state) {
    // The first card comes with its event.
    setView({ card: null, darts: [], board: [] });
    // Without a scene there is no opening to wait for. The view above is set first, so it is
    // cleared either way.
    if (!scene) return 0;
    const seats = [...state.players.keys()];
    const names = seats.map((seat) => teamLabel(state, seat).toUpperCase());
    scene.setTeams({ names, colors: state.players.map(({ color }) => color) });
    scene.setLayout(state);
    scene.play();
    return OPENING_MS;
  },
  play,

  question: ({ card }) => `${card.round} ${card.target}`,
  restore({ scene }, state) {
    const { size, team, card, digits } = state;
    // The starter has to stand in front, or the thrown digits would each move up a place.
    const standing = card.starter ? [card.starter, ...digits] : digits;
    scene?.setState({ size, team, card, digits: standing, board: boardEntries(state) });
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={viewOfTask(state, view)} />,
  seatColor: (seat) => COLOURS[seat] ?? '',
  setupNote: (choices) => <ClassNote {...classNote(choices)} />,

  shotPlayers: 4,
  async demo(debug: LabDebug<PlacesState>) {
    // The loop waits before its first shot too: 4200 - 2600 = 1600 here and 2600 there make 4200.
    await sleep(DEMO.startsMs - DEMO.dartMs);
    const shots = [
      ({ card }: PlacesState) => ({ segment: Math.floor(card.target / 100) + 10, multiplier: 3 }),
      () => '25',
      ({ card }: PlacesState) => ({ ...singleFor(card.target % 10), ring: 'outer' }),
      () => ({ segment: 14, multiplier: 1, ring: 'inner' }),
    ];
    for (const shot of shots) {
      await sleep(DEMO.dartMs);
      // Read again for each shot, since the target may have changed. For 472 the first shot is
      // triple 14, which makes a 4.
      const state = debug.state();
      if (!state || state.over) return;
      debug.dart(shot(state));
    }
  },
} satisfies LabGame<PlacesState, PlacesMoments, StageView>;
