// What a match does to the game on screen: it plays darts with shared random numbers, and takes over the page's undo.
import { attempt } from '../common/guard';
import type { Dart } from '../contract/dart';
import type { GameInput } from '../contract/messages';
import { gameTurn, gameWindow, postToGame } from '../host/frame';
import { gameSend } from '../host/gate';
import { onlRemote } from '../host/online';
import { running } from '../host/session';

type Page = Window & typeof globalThis;

/**
 * Plays a dart into the game at once and answers the random numbers that the game drew for it. With a tape, the game
 * draws those instead; its own stream moves on either way.
 */
export function onlPlayDart(dart: Dart, tape?: readonly number[] | null): number[] {
  const game = gameWindow() as Page | null;
  if (!game?.onDart) {
    postToGame({ type: 'dart', dart });
    return [];
  }
  const recorded: number[] = [];
  const draw = game.Math.random;
  let used = 0;
  game.Math.random = () => {
    const fresh = draw();
    if (tape) return tape[used++] ?? fresh;
    recorded.push(fresh);
    return fresh;
  };
  try {
    game.onDart(structuredClone(dart));
  } catch (error) {
    console.warn('[online] dart', error);
  } finally {
    game.Math.random = draw;
  }
  return recorded;
}

/** The peer's input. It never counts for a seat of this device. */
export function playForPeer(input: GameInput, tape: number[] | null): void {
  const seat = gameTurn()?.seat ?? -1;
  if (!running.value?.roster[seat] || onlRemote(seat)) gameSend({ ...input, net: true, tape });
}

/** Stands in for the page's own undo, which all undos on this device go through. */
export class PageUndo {
  #page: Page | null = null;
  #own: (() => void) | undefined;
  #hook: (() => void) | undefined;
  #stepping = false;

  /** `asked` is called in place of the page's undo. */
  constructor(private readonly asked: () => void) {}

  /** Finds the page's hook, which may come late, or be wrapped by the page in turn. */
  take(): void {
    const game = gameWindow() as Page | null;
    const own = game?.plixUndo;
    if (!own || own === this.#hook) return;
    this.#page = game;
    this.#own = own;
    this.#hook = () => (this.#stepping ? own() : this.asked());
    game.plixUndo = this.#hook;
  }

  /** False when the game can't take back a step. */
  step(): boolean {
    this.take();
    const own = this.#page === gameWindow() ? this.#own : undefined;
    this.#stepping = true;
    const done = attempt(() => {
      own?.();
      return !!own;
    });
    this.#stepping = false;
    return done ?? false;
  }
}
