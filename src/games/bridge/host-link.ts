import { Emitter } from '../../common/emitter';
import { attempt, isRecord } from '../../common/guard';
import type { GameMessage, HostMessage, MessageOf } from '../../contract/messages';

export const inApp = window.parent !== window;

/** Reads something of the app's window; undefined outside the app, or when it cannot be reached. */
export const fromHost = <T>(read: (host: Window) => T): T | undefined =>
  inApp ? attempt(() => read(window.parent)) : undefined;

/** The seed that both apps of an online match share; 0 outside one. */
export const hostSeed = (): number => fromHost((host) => host.plixOnlineSeed) ?? 0;

/** The computer or the other device's player is up: the page's own scoring buttons stand aside for it. */
export const othersTurn = (): boolean => !!fromHost((host) => host.plixCpuTurn?.());

/** What a page's own UNDO does. The app's reaches a person's last dart; without the app, and online, it is one step. */
export function undoByHand(): void {
  const undo = fromHost((host) => host.plixUndoDart) ?? window.plixUndo;
  attempt(() => undo?.());
}

/** What a page's own MISS does. The app takes it like any dart by hand; without the app, the page counts it itself. */
export function missByHand(take: () => void): void {
  const miss = fromHost((host) => host.plixMiss) ?? take;
  miss();
}

/** While the page is closing: a removed page's messages aren't heard, so the app takes these as an answer. */
let lastWords: GameMessage[] | null = null;
/** The page is about to go. Whoever owes the app something, such as the result of a game still ending, posts it now. */
export const closing = new Emitter('[PlixStats] closing');

export function close(): GameMessage[] {
  const words: GameMessage[] = [];
  lastWords = words;
  closing.emit();
  lastWords = null;
  return words;
}

export function postToHost(message: GameMessage): void {
  if (lastWords) lastWords.push(message);
  else if (inApp) window.parent.postMessage(message, '/');
}

/** Only the app and the page itself may speak to a game. */
function listen(listener: (data: Record<string, unknown>) => void): void {
  window.addEventListener('message', ({ source, data }) => {
    if ((source === window.parent || source === window) && isRecord(data)) listener(data);
  });
}

export function onHostMessage<Type extends HostMessage['type']>(
  type: Type,
  listener: (message: MessageOf<HostMessage, Type>) => void,
): void {
  listen((data) => {
    if (data.type === type) listener(data as MessageOf<HostMessage, Type>);
  });
}

/** Makes `handler` the page's dart handler, for the `onDart` hook and for dart messages. It parses what it is given. */
export function acceptDarts(handler: (dart: unknown) => void): void {
  window.onDart = handler;
  listen((data) => {
    if (data.type === 'dart' || data.dart) handler(data.dart ?? data);
  });
}
