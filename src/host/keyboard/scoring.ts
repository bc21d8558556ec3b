import { signal } from '@preact/signals';
import { typeDigit } from '../../common/dart';
import { keyed } from '../keyed';
import { manualDart, sendVisit } from '../pad/entry';
import { keepPadOpen, padOpen, setManual, totalsMode, typedTotal, typingTotal } from '../pad/state';
import { gameReset } from '../session';
import { toast } from '../toast';
import { typedDart } from './dart-text';

const MOST_DART_KEYS = 5;

/** The keys typed so far for one dart, in upper case. */
export const dartKeys = signal('');
gameReset.on(() => (dartKeys.value = ''));

/** There is a mouse, and so most likely a keyboard; or a key has been typed. */
export const keyboardInUse = signal(matchMedia('(hover: hover) and (pointer: fine)').matches);

export const somethingTyped = (): boolean => (totalsMode.value ? typingTotal.value : !!dartKeys.value);

function type(character: string): void {
  if (padOpen.value) keepPadOpen();
  else setManual(true);
  if (totalsMode.value) typedTotal.value = typeDigit(typedTotal.value, character);
  else dartKeys.value = (dartKeys.value + character.toUpperCase()).slice(0, MOST_DART_KEYS);
}

function enterDart(text: string): void {
  const dart = typedDart(text);
  if (dart) manualDart(keyed(dart));
  else toast('Type T20, D16, 5, 25, B or M');
}

/** Takes a key that belongs to scoring. */
export function scoreKey(key: string): void {
  const totals = totalsMode.value;
  const entry = totals ? typedTotal : dartKeys;
  const text = entry.value;
  keyboardInUse.value = true;
  if (key === 'Backspace') entry.value = text.slice(0, -1);
  else if (key === 'Escape' || key === 'Enter') entry.value = '';
  else type(key);

  if (key !== 'Enter') return;
  if (totals) sendVisit(Number(text));
  else enterDart(text);
}
