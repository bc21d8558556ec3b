/*
 * Turns the latest board report into the colour and wording that the menus share. Whoever follows
 * the board writes `boardReport`; `boardStatus` is worked out from it, so readers redraw when the
 * report changes. Each case must fill the same five fields, because readers take them without
 * checking the state.
 */
import { computed, signal } from '@preact/signals';
import type { BoardState } from '../../contract/dart';
import { boardBrand } from '../../host/board-state';

/**
 * Holds 'manual' besides the board's own states, for scores typed in without a board.
 */
export const boardReport = signal<BoardState | 'manual'>('idle');

/**
 * How the menus show the board: a colour, the rail's two lines, Home's pill, the venue edition's top bar, and Profile's
 * title and line.
 */
export const boardStatus = computed(() => {
  const [name, short] = boardBrand() === 'doza' ? ['Doza', 'DOZA'] : ['PLIX Games', 'PLIX'];
  const notConnected = ['Auto scoring', 'Not connected · tap to set up'];
  switch (boardReport.value) {
    case 'connected':
      return {
        colour: 'rgb(61,220,132)',
        rail: [short, 'CONNECTED'],
        pill: `${name} · Board 1 · Connected`,
        line: `${name} connected`,
        row: [name, 'Connected · tap to re-calibrate'],
      };
    // A dropped board reads as connecting, not as offline, though `row` already offers the set-up.
    case 'connecting':
    case 'disconnected':
      return {
        colour: 'rgb(242,193,78)',
        rail: [short, 'CONNECTING'],
        pill: `${name} · connecting…`,
        line: `${name} connecting…`,
        row: notConnected,
      };
    case 'manual':
      return {
        colour: 'rgb(79,179,255)',
        rail: ['TAP TO', 'SCORE'],
        pill: 'No board · tap to score',
        line: 'Tap to score',
        row: ['Auto scoring', 'Typing scores in · tap to set up the board'],
      };
    // Takes 'idle', the starting value, and any other state not named above.
    default:
      return {
        colour: 'rgb(255,107,90)',
        rail: [short, 'OFFLINE'],
        pill: `${name} · not connected · tap to set up`,
        line: `${name} not connected`,
        row: notConnected,
      };
  }
});
