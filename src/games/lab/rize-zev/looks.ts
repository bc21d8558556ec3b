/*
 * Gives the game its colours and wording, and maps part ids to picture names; the records by kind
 * and mode must name each one to compile.
 */
import type { Kind, Mode, Part } from './state';

export const ACCENT = '#4fe0b0';
export const KIND_COLOR: Record<Kind, string> = {
  S: '#c7f27a',
  D: '#4fb3ff',
  T: '#ffb02e',
  OB: '#3ddc84',
  B: '#ff5a6e',
};
export const KIND_LABEL: Record<Kind, string> = {
  S: 'Easy part',
  D: 'Small part',
  T: 'Tricky part',
  OB: 'Key part',
  B: 'Vital part',
};
export const MODE_LABEL: Record<Mode, string> = { party: 'PARTY', solo: 'SOLO', practice: 'PRACTICE' };

export const livesText = (lives: number): string => (lives === 1 ? '1 life' : `${lives} lives`);

/** Drawn pictures of the parts, in their own folder. */
export const iconOf = (id: string): string => ICON.get(id) ?? '';

/**
 * Left and right share one picture. The lookup happens when iconOf is called, so the map may stand
 * below it.
 */
const ICON = new Map([
  ['brain', 'brain'],
  ['heart', 'heart'],
  ['lungs', 'lungs'],
  ['liver', 'liver'],
  ['kidneys', 'kidney'],
  ['wishbone', 'wishbone'],
  ['wisdom-tooth', 'tooth'],
  ['funny-bone', 'funny-bone'],
  ['hand-left', 'finger'],
  ['hand-right', 'finger'],
  ['kneecap-left', 'kneecap'],
  ['kneecap-right', 'kneecap'],
  ['toe-left', 'toe'],
  ['toe-right', 'toe'],
]);

/**
 * Follows the kind, not the place in the row: a simple patient's last part is of kind OB and does
 * not count as vital.
 */
export const isVital = (part: Part | null): boolean => part?.kind === 'B';
