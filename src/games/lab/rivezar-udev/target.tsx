/*
 * Colours the dartboard from the state alone, anew at each render. Fields and numbers both take
 * their look from `lookOf`, so they agree, and the Stomp Zone is laid over that look instead of
 * being one itself.
 */
import { BoardSVG } from '../kit/board-svg';
import { neighbourNums, stompNums, weakNums } from './logic';
import type { BeastieState } from './state';

interface Look {
  fill: string;
  /** The number's own colour and size. */
  color: string;
  size: number;
  sign?: string;
}

const LOOKS = {
  weak: { fill: '#f6b51e', color: '#ffd75a', size: 19, sign: '★' },
  sore: { fill: '#f0559d', color: '#ff9acb', size: 17, sign: '✚' },
  marked: { fill: '#8d4fd0', color: '#c9a2ff', size: 13, sign: '+' },
  near: { fill: '#8a8a2c', color: '#d5d08a', size: 12 },
  plain: { fill: '#2d6b3c', color: '#9db8a2', size: 10 },
} satisfies Record<string, Look>;
const STOMP = { fill: '#7a1d1d', edge: '#ff5a4a', color: '#ff8a7a' };

/** What each number is worth now: gold weak points, pink sore spots and the red Stomp Zone. In the end, nothing. */
export function TargetBoard({ state }: { state: BeastieState }) {
  const weak = weakNums(state);
  const stomp = state.over ? [] : stompNums(state);
  const near = state.glow ? neighbourNums(state) : [];
  const lookOf = (number: number): Look => {
    if (state.over) return LOOKS.plain;
    // The order decides when a number is several things at once: one that is both weak and sore
    // shows as weak.
    if (weak.includes(number)) return LOOKS.weak;
    if (state.sore.includes(number)) return LOOKS.sore;
    if (state.marked.includes(number)) return LOOKS.marked;
    return near.includes(number) ? LOOKS.near : LOOKS.plain;
  };
  const cell = (number: number, zone: string) => {
    const look = lookOf(number);
    const stomped = stomp.includes(number);
    // Red fills only plain fields; the others keep their colour and get just the red edge.
    // Comparing by identity works because `lookOf` hands out the shared objects.
    const fill = stomped && look === LOOKS.plain ? STOMP.fill : look.fill;
    const ring = zone === 'D' || zone === 'T';
    return {
      fill: ring ? `color-mix(in srgb, ${fill} 78%, #fff)` : fill,
      color: '#2a1606',
      ...(stomped ? { stroke: STOMP.edge, sw: 1.6 } : { stroke: 'rgba(6,30,12,.6)', sw: 0.7 }),
      ...(zone === 'O' && { text: look.sign, size: 17 }),
    };
  };
  const num = (number: number) => {
    const { color, size } = lookOf(number);
    // Near and plain numbers, at 12 and 10, turn red and grow to 13. Marked, sore and weak ones
    // are big enough to keep their own look.
    return stomp.includes(number) && size < 13 ? { color: STOMP.color, size: 13 } : { color, size };
  };
  return (
    <BoardSVG rim="#0f2416" cell={cell} num={num} bull={(ring) => ({ fill: ring === 'B' ? '#ffe14d' : '#e0473c' })} />
  );
}
