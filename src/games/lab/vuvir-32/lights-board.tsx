/*
 * Draws the dartboard for the visit in hand, with the darts that would leave Gold picked out. It
 * asks the rules whether lights may be shown, turns the lit codes into a set, and colours beds,
 * numbers and bull from that set. If no single dart will do but the darts left can, the board
 * stays dark and a hint is written over it.
 */
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { lightsFor, route } from './berths';
import { lightsShown } from './logic';
import type { HarbourState } from './state';

const GOLD = '#ffc93a';
const DARK = ['#1b1a1f', '#2b2a31'];
/**
 * Two zones share S, so S20 lights both single beds of 20.
 */
const ZONE_DARTS: Record<string, string> = { D: 'D', T: 'T', O: 'S', I: 'S' };

/** The board with the Harbour Lights: while they are on, every dart that leaves Gold. */
export function LightsBoard({ state }: { state: HarbourState }) {
  const { rem, fav, over, allowed, visit } = state;
  const on = !over && lightsShown(state);
  const lit = new Set(on ? lightsFor(rem, fav).map(({ code }) => code) : []);
  const ahead = on && !lit.size && route(rem, allowed - visit.length, fav) !== null;
  if (!lit.size && !ahead) return <BoardSVG />;
  // With 52 left D10 is lit, which is enough to light the number 10.
  const isLit = (number: number) => ['S', 'D', 'T'].some((ring) => lit.has(ring + number));
  return (
    <BoardSVG
      cell={(number, zone) =>
        lit.has(`${ZONE_DARTS[zone]}${number}`)
          ? { fill: GOLD, stroke: '#fff6da', sw: 1.6, look: 'vh-lit' }
          : { fill: DARK[LabCommon.idx(number) % 2] }
      }
      num={(number) => (isLit(number) ? { color: GOLD, size: 21 } : { color: '#77747f', size: 10 })}
      bull={(ring) => ({ fill: lit.has(ring === 'B' ? 'BULL' : '25') ? GOLD : '#34323b' })}
    >
      {ahead && (
        <g class="vh-two">
          <text y="-8">TWO TO</text>
          <text y="28">MAKE</text>
        </g>
      )}
    </BoardSVG>
  );
}
