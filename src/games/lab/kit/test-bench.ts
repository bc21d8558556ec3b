// What the lab's tests share: a runner without a page, on the real recorder.
import { effect } from '@preact/signals';
import { vi } from 'vitest';
import { hitAt, pointAt, REGULATION_MM } from '../../../common/board';
import { range } from '../../../common/numbers';
import type { Random } from '../../../common/random';
import { memoryStore } from '../../../common/storage';
import type { GameMessage, MessageOf } from '../../../contract/messages';
import { createRecorder } from '../../bridge/recorder';
import type { Recipe } from '../../sound/recipe';
import { Runner } from '../engine/runner';
import type { Surroundings } from '../engine/surroundings';
import { type Effect, SFX, type Sound } from './effects';
import type { KitScene, LabDart, LabGame, LabState } from './types';

/** Anywhere on the board or just off it, and nearer the middle more often. */
export const anyDart = (random: Random): LabDart =>
  hitAt(pointAt(random() * REGULATION_MM.double * 1.1, random() * 2 * Math.PI));

export function bench<State extends LabState, Scene extends KitScene, View>(
  game: LabGame<State, Scene, View>,
  changes: Partial<Surroundings> = {},
) {
  const messages: GameMessage[] = [];
  const sounds: Sound[] = [];
  const nameOf = (recipe: Recipe) => (Object.keys(SFX) as Effect[]).find((name) => SFX[name] === recipe);
  const post = (message: GameMessage) => void messages.push(message);
  const runner = new Runner(game, {
    bridge: { ...createRecorder(post, memoryStore()), rematchTurn: () => ({ seat: 0 }) },
    online: () => false,
    paused: () => false,
    throwerOf: () => undefined,
    hostSeed: () => 0,
    post,
    sound: (recipe) => void sounds.push(nameOf(recipe) ?? recipe),
    store: memoryStore(),
    keep: memoryStore(),
    today: () => '2026-12-26',
    weak: false,
    shot: null,
    ...changes,
  });
  const banners: string[] = [];
  effect(() => {
    const banner = runner.display.banner.value;
    if (banner) banners.push([banner.title, banner.sub].filter(Boolean).join(' / '));
  });
  return {
    runner,
    ctx: runner.ctx,
    /** The rules' newest, which the screen may be behind. */
    state: () => runner.state.value,
    /** All that were shown, as "TITLE / and what it says". */
    banners,
    /** Lets the show play on, and answers its banners. */
    async settle(ms = 20_000) {
      banners.length = 0;
      await vi.advanceTimersByTimeAsync(ms);
      return [...banners];
    },
    /** The rules' newest state, and what the screen shows over a 3D scene, which may be behind it. */
    now() {
      const { called, view } = runner.ctx;
      const state = runner.state.value;
      if (!state || !called || !view) throw new Error('No game');
      return { state, view, hud: game.hud?.(called, view, { ...runner.ctx, flat: false }) ?? {} };
    },
    sounds,
    messages,
    heard: <Type extends GameMessage['type']>(type: Type) =>
      messages.filter((message): message is MessageOf<GameMessage, Type> => message.type === type),
    /** By their names, or as many as "Name 1", "Name 2" and so on. */
    launch(players: readonly string[] | number, options = {}) {
      const names = typeof players === 'number' ? range(1, players).map((seat) => `Name ${seat}`) : players;
      const roster = names.map((name) => ({ name }));
      runner.takeRoster(roster, { autostart: true, ...options });
    },
    /** Shot labels, as "T20 S5 BULL". */
    throwDarts(labels: string) {
      for (const label of labels.split(' ')) runner.intake.take(label);
    },
  };
}

/** A stand-in for a 3D scene that notes its calls, as "name argument …", and answers each with its length in ms. */
export function notingScene<Scene extends KitScene>(lengths: Readonly<Record<string, number>>) {
  const calls: string[] = [];
  const moments = Object.entries(lengths).map(([name, ms]) => {
    const moment = (...args: unknown[]) => {
      calls.push([name, ...args.map((arg) => JSON.stringify(arg))].join(' '));
      return ms;
    };
    return [name, moment];
  });
  return { scene: Object.fromEntries(moments) as Scene, calls };
}

/** In its 2D view, with its opening shown. */
export async function opened<State extends LabState, Scene extends KitScene, View>(
  game: LabGame<State, Scene, View>,
  seats = 2,
  options = {},
) {
  const table = bench(game, { hostSeed: () => 5 });
  table.runner.stage.goFlat();
  table.launch(seats, options);
  await table.settle();
  return table;
}
