/*
 * Words the outcome of a replayed correction for the player. resultText picks the sentence,
 * leaving failures to failureText, and both build on the labels for entries and inputs.
 */
import { shotLabel } from '../../common/dart';
import { counted } from '../../common/wording';
import type { Entry, FixInput } from './history';
import type { ReplayResult } from './replay';

export const entryLabel = (entry: Entry): string =>
  entry.type === 'visit' ? String(entry.total) : shotLabel(entry.dart);

/** What the game counted: a typed total, or the dart as it was acknowledged. */
export const inputLabel = ({ entry, acks }: FixInput): string =>
  entry.type === 'visit' ? entryLabel(entry) : shotLabel(acks[0]);

const darts = (count: number): string => counted(count, 'dart');

function failureText({ failure, dropped }: ReplayResult): string {
  const cause = failure === 'refused' ? 'This game didn’t take that score' : 'Couldn’t go back that far in this game';
  // Stays empty when no step of the game's own was undone and no dart was lost; only then may the
  // text say that nothing changed.
  const losses = [
    ...(failure === 'own-step' ? ['a move of its own may be undone'] : []),
    ...(dropped ? [`${darts(dropped)} couldn’t be put back`] : []),
  ];
  return `${cause} — ${losses.length ? `${losses.join(' and ')}: check the score` : 'nothing changed'}`;
}

/**
 * Failure goes first because `dropped` means something else there: darts that could not be put
 * back, not darts cut off by the end of a turn.
 */
export function resultText(result: ReplayResult, name: string, input: FixInput, replacement: Entry | null): string {
  if (result.failure) return failureText(result);
  if (result.dropped) return `Fixed — that ended the turn, so the ${darts(result.dropped)} after it didn’t count`;
  // The old value is what the game counted, the new one what was entered: "Fixed: Ann’s visit of
  // 60 is now 45".
  const was = `${name}’s ${input.entry.type === 'visit' ? 'visit of ' : ''}${inputLabel(input)}`;
  return replacement ? `Fixed: ${was} is now ${entryLabel(replacement)}` : `Removed ${was}`;
}
