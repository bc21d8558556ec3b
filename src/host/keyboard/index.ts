import { attempt } from '../../common/guard';
import { gameCovered } from '../covers';
import { frameLoaded } from '../frame';
import { resting, totalsMode } from '../pad/state';
import { isTextField } from '../remote/elements';
import { navigateFromField, navigateKey } from '../remote/keys';
import { navigating, stopForTyping } from '../remote/navigation';
import { inGame } from '../session';
import { isScoringCharacter, ownerOf } from './owner';
import { scoreKey, somethingTyped } from './scoring';

function takeKey(event: KeyboardEvent): void {
  const { key, target, metaKey, ctrlKey, altKey, isComposing } = event;
  if (metaKey || ctrlKey || altKey || isComposing) return;
  if (isTextField(target)) {
    navigateFromField(event, target);
    return;
  }
  const totals = totalsMode.value;
  // Where nothing is scored, as between two legs, a total would only be lost.
  const covered = gameCovered.value || (totals && resting.value);
  const situation = { inGame: inGame(), covered, navigating: navigating(), typed: somethingTyped() };
  const owner = ownerOf(key, { ...situation, totals });
  if (owner === 'navigation') navigateKey(event);
  if (owner !== 'scoring') return;
  event.preventDefault();
  if (isScoringCharacter(key, totals)) stopForTyping();
  scoreKey(key);
}

/** Hears every key first, in the app's document and in the game's, and hands it to scoring or to the remote. */
export function startKeys(): void {
  const listen = (view: Window) => attempt(() => view.addEventListener('keydown', takeKey, true));
  listen(window);
  frameLoaded.on(listen);
}
