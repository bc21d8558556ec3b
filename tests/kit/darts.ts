/*
 * Turns written shot labels into darts with the classic games' parser, and throws at a label that
 * it rejects.
 */
import type { Dart } from '../../src/contract/dart';
import { parse } from '../../src/games/classic/parse';

/** "T20 S5 25 BULL MISS" as darts. */
export function darts(labels: string): Dart[] {
  return labels
    .trim()
    .split(/\s+/)
    .map((label) => {
      const dart = parse(label);
      if (!dart) throw new Error(`Not a dart: ${label}`);
      return { ...dart };
    });
}

/**
 * Further labels are parsed but dropped.
 */
export const dart = (label: string): Dart => darts(label)[0] as Dart;
