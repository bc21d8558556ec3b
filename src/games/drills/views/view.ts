import type { ComponentChildren } from 'preact';
import { BULL, BULLSEYE, OUTER_BULL, shotLabel } from '../../../common/dart';
import { counted, grouped } from '../../../common/wording';
import type { Hit } from '../../../contract/dart';
import { type Go, visitValue } from '../rules/frame';
import type { DrillSettings } from '../settings';

export const NONE = '—';

/** A small label over a value, which may have a muted note beside it. */
export type Figure = readonly [label: string, value: ComponentChildren, note?: string];

/** A by-hand button and the dart that it enters. */
export type TargetKey = readonly [text: string, dart: Hit];

interface SettingRow {
  label: string;
  /** A choice is lit while every setting that it changes has that value. */
  choices: (readonly [text: string, change: Partial<DrillSettings>])[];
  note?: string;
}

/** How one drill fills the parts of the drill screen and of the end screen. */
export interface DrillView<State extends Go> {
  /** In place of the catalogue's tag line. */
  tag?(state: State): string;
  /** Between the top bar and the body. */
  strip?(state: State): ComponentChildren;
  corner?(state: State): Figure | null;
  card(state: State): ComponentChildren;
  /** The card's big figure, where that is the score: it changes a frame ahead of the card. */
  score?(state: State): number;
  /** Once the go has ended, the card shows the result under this kicker. */
  doneKicker?(state: State): string;
  /** Beside the visit slots. */
  figure(state: State): Figure;
  /** That figure is the whole go's, not the visit's. */
  countsOn?: true;
  progress(state: State): ComponentChildren;
  stats(state: State, best: number | undefined): [Figure, Figure, Figure];
  /** By hand: the target's own buttons, or the number pad when any dart can count. */
  keys(state: State): TargetKey[] | 'pad';
  end(state: State): { head: string; result: string; third: Figure; line?: string; more?: ComponentChildren };
  settings?(chosen: DrillSettings): SettingRow[];
  /** The settings are offered before the first go. */
  opensWithSetup?: true;
}

export const allDone = (): string => 'ALL DONE';
export const scored = (state: Go): Figure => ['SCORED', visitValue(state)];
export const thisVisit = (state: Go): Figure => ['THIS VISIT', visitValue(state)];
export const thisRound = (state: Go): Figure => ['THIS ROUND', visitValue(state)];

export const orNone = (value: number | null | undefined, write = grouped): string =>
  value == null ? NONE : write(value);

export const dartCount = (count: number): string => counted(count, 'dart');

export function ringKeys(segment: number): TargetKey[] {
  const darts = segment === BULL ? [BULLSEYE, OUTER_BULL] : [1, 2, 3].map((multiplier) => ({ segment, multiplier }));
  return darts.map((dart) => [shotLabel(dart), dart]);
}

export function hitKey(segment: number, multiplier: number): TargetKey[] {
  const dart = { segment, multiplier };
  return [[`HIT ${shotLabel(dart)}`, dart]];
}

/** One choice for each value of a setting. */
export const choicesOf = <Name extends keyof DrillSettings>(
  name: Name,
  values: readonly DrillSettings[Name][],
  write: (value: DrillSettings[Name]) => string = String,
): SettingRow['choices'] => values.map((value) => [write(value), { [name]: value }]);
