import { useMemo } from 'preact/hooks';
import { BoardSVG } from '../kit/board-svg';
import { steerOf } from './hops';
import { preview } from './logic';
import type { AzorState, Steer } from './state';
import { COLOR, STEER_COLOR } from './view';

const HOPS: Record<string, number> = { D: 2, T: 3 };
const KEYS: [string, Steer][] = [
  ['LEFT', -1],
  ['UP', 0],
  ['RIGHT', 1],
];
/** One number of each way: all others of that way do the same. */
const SAMPLE: Record<Steer, number> = { [-1]: 11, 0: 20, 1: 6 };

/** "#rrggbb" with so much of its light. */
const dimmed = (color: string, share: number): string =>
  `rgb(${[1, 3, 5].map((at) => Math.round(share * Number.parseInt(color.slice(at, at + 2), 16))).join()})`;

/** Which beds end badly if they are hit now, as "-1 2" for a double on the left. */
function hurtful(state: AzorState): string[] {
  if (!state.glow || state.phase !== 'play') return [];
  return KEYS.flatMap(([, steer]) =>
    [1, 2, 3]
      .filter((multiplier) => preview(state, { segment: SAMPLE[steer], multiplier }).bump)
      .map((multiplier) => `${steer} ${multiplier}`),
  );
}

const draw = (hurts: readonly string[]) => (
  <div id="za-ring">
    <BoardSVG
      rim="#10140c"
      cell={(number, zone) => {
        const steer = steerOf(number);
        const hops = HOPS[zone] ?? 1;
        const light = hurts.includes(`${steer} ${hops}`) ? 0.2 : hops > 1 ? 0.72 : 1;
        return { fill: dimmed(STEER_COLOR[steer], light) };
      }}
      num={(number) => ({ color: STEER_COLOR[steerOf(number)], size: 13 })}
      bull={(ring) => ({ fill: ring === 'B' ? COLOR.bubble : '#f3efe6' })}
    />
    <p>
      {KEYS.map(([word, steer]) => (
        <b key={word} style={{ background: STEER_COLOR[steer] }}>
          {word}
        </b>
      ))}
    </p>
    <small>1 · 2 · 3 HOPS</small>
    <small>BULL = SHIELD · 25 = BACK</small>
  </div>
);

/** The board as a steering wheel: each number in the colour of its way, and dark where the hop would hurt. */
export function Ring({ state }: { state: AzorState }) {
  const hurts = hurtful(state);
  return useMemo(() => draw(hurts), [hurts.join()]);
}
