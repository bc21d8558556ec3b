import { Emitter } from '../common/emitter';
import { attempt } from '../common/guard';
import type { GameInput } from '../contract/messages';
import { gameTurn, gameWindow, postToGame } from './frame';
import { liveMatch, onlRemote, peerName } from './online';
import { fixBusy } from './session';
import { toast } from './toast';

/** An input is about to be handed to the game. */
export const inputSent = new Emitter<[GameInput]>('[host] input');

/** The one gate: every dart and typed visit, from whatever source, reaches the game through here. */
export function gameSend(input: GameInput): void {
  if (!gameWindow()) return;
  const match = fixBusy.value ? null : liveMatch();
  const forPeer = input.net ? null : match;
  if (forPeer?.keepsForLater(input)) return;
  if (forPeer?.undoing) {
    toast(`Waiting for ${peerName()} to take back the last dart`);
    return;
  }
  const turn = input.net || fixBusy.value ? null : gameTurn();
  if (forPeer && turn && onlRemote(turn.seat)) {
    toast(`${peerName()}’s turn`);
    return;
  }
  if (turn?.pause && !(input.type === 'dart' && input.dart.act)) return;
  if (input.type === 'dart' && !input.dart.act) attempt(() => window.plixTrainDart?.(input));
  inputSent.emit(input);
  if (match && input.type === 'dart') {
    const tape = match.playDart(input);
    forPeer?.sendIn(input, tape);
  } else {
    forPeer?.sendIn(input, null);
    postToGame(input);
  }
}
