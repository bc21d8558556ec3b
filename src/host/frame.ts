import { Emitter } from '../common/emitter';
import { attempt, isRecord } from '../common/guard';
import type { TurnHint } from '../contract/launch';
import type { GameMessage, HostMessage, MessageOf } from '../contract/messages';

const HIDE_TEST_BOARD = '.pl-testboard, .pl-boardtoggle, canvas[style*="crosshair"] { display: none !important; }';

let frame: HTMLIFrameElement | undefined;
const gameMessages = new Emitter<[GameMessage]>('[host] message');

/** A game's document has loaded: the moment to add listeners to its window. */
export const frameLoaded = new Emitter<[game: Window]>('[host] frame');

export const gameWindow = (): Window | null => frame?.contentWindow ?? null;

/**
 * Loads a document, or with null none. Each gets a frame of its own: that adds no history step for a TV remote's Back,
 * and the last game's hooks and late messages cannot be taken for the new one's.
 */
export function setFrame(url: string | null): void {
  frame?.remove();
  frame = undefined;
  if (url === null) return;
  const next = Object.assign(document.createElement('iframe'), { id: 'gframe', title: 'Game', allow: 'autoplay' });
  next.src = url;
  next.addEventListener('load', () => {
    const game = next.contentWindow;
    if (!game) return;
    const style = Object.assign(document.createElement('style'), { textContent: HIDE_TEST_BOARD });
    attempt(() => game.document.head.append(style));
    frameLoaded.emit(game);
  });
  frame = next;
  document.getElementById('gslot')?.append(next);
}

/** The game hears it at once: a posted message waits for a task of its own, and a frame can be drawn in between. */
export function postToGame(message: HostMessage): void {
  const sent = { data: structuredClone(message), source: window, origin: location.origin };
  askGame((game) => game.dispatchEvent(new MessageEvent('message', sent)));
}

let echoes = 0;

/** Resolves once what the game has said so far has been heard. */
export const gameAnswered = (): Promise<void> =>
  new Promise<void>((resolve) => {
    // Its own: an earlier one comes before what the game still has to say.
    const echo = `plix:echo ${++echoes}`;
    const listening = new AbortController();
    const hear = ({ data }: MessageEvent) => {
      if (data !== echo) return;
      listening.abort();
      resolve();
    };
    window.addEventListener('message', hear, listening);
    window.postMessage(echo, '/');
  });

/** Uses the game's hooks. One that fails counts as absent. */
export function askGame<T>(question: (game: Window) => T): T | undefined {
  const game = gameWindow();
  return game ? attempt(() => question(game)) : undefined;
}

export const gameTurn = (): TurnHint | null => askGame((game) => game.plixTurn?.()) ?? null;

/** For the moment before the game's frame is removed: nothing that it posts then would be heard. */
export function hearLastWords(): void {
  for (const message of structuredClone(askGame((game) => game.plixClosing?.()) ?? [])) gameMessages.emit(message);
}

/** Listeners run in the order they were added, so the router's turn is up to date for all that start after it. */
export function onGameMessage<Type extends GameMessage['type']>(
  type: Type,
  listener: (message: MessageOf<GameMessage, Type>) => void,
): () => void {
  return gameMessages.on((message) => {
    if (message.type === type) listener(message as MessageOf<GameMessage, Type>);
  });
}

export function startListeningToGames(): void {
  window.addEventListener('message', ({ source, data }) => {
    if (source && source === gameWindow() && isRecord(data)) gameMessages.emit(data as GameMessage);
  });
}
