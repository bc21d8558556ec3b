// A career opponent's table talk.
import { signal } from '@preact/signals';
import { Timer } from '../../common/time';
import type { CareerMatchOptions, RemarkKind } from '../../contract/x01';

const SHOWN_MS = 3200;
const QUIET_MS = 9000;
const CHANCE_OF_SILENCE = 0.45;
/**
 * These skip both the quiet time and the chance of silence, yet they start a new quiet time for
 * the other kinds.
 */
const ALWAYS: readonly RemarkKind[] = ['o180', 'p180'];

export const remark = signal<{ speaker: string; line: string } | null>(null);
const timer = new Timer();
/**
 * Minus infinity lets the first remark past the quiet check; 0 would hold it back during the
 * page's first 9 seconds.
 */
let lastAt = Number.NEGATIVE_INFINITY;

export function remarkOn(kind: RemarkKind, { lines, opp }: CareerMatchOptions): void {
  const choices = lines?.[kind];
  if (!choices?.length) return;
  if (!ALWAYS.includes(kind) && (performance.now() - lastAt < QUIET_MS || Math.random() < CHANCE_OF_SILENCE)) return;
  lastAt = performance.now();
  remark.value = { speaker: opp.toUpperCase(), line: choices[Math.floor(Math.random() * choices.length)] ?? '' };
  timer.start(SHOWN_MS, () => (remark.value = null));
}
