/*
 * Draws the game without the 3D scene: the tower unrolled as a strip, the tower as rings on the
 * board, and a heap of bricks once it is down. The pictures take the starting heights and gold
 * from the state and the bricks still standing from the view, so they follow the show of a dart.
 * FlatView puts them together, while Strip, TowerMap and Live also serve the HUD.
 */
import { useEffect, useState } from 'preact/hooks';
import { range, sum } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Trailing } from '../../../ui/trailing';
import { BoardSVG } from '../kit/board-svg';
import { Confetti } from '../kit/confetti';
import { colorOf } from '../kit/players';
import type { StackState } from './state';
import { ORDER } from './tower';
import { BRICK_GOLD, isGold, paintOf, type StackView, tallest } from './view';

interface Props {
  state: StackState;
  view: StackView;
}

const WIDE = 10;
/**
 * In drawing units: area is the height of the columns, row the space for the numbers below them
 * and margin the room for the arrows at both ends. The column width is the same in all three.
 */
const SIZE = {
  small: { margin: 11, area: 22, row: 9 },
  large: { margin: 14, area: 70, row: 14 },
  tall: { margin: 14, area: 115, row: 14 },
};
/** Beside the score pad of a tablet or a TV, where nothing else fills the height. */
const TALL_ROOM =
  '(min-aspect-ratio: 7/10) and (max-aspect-ratio: 1/1) and (min-height: 600px), ' +
  '(min-aspect-ratio: 1/1) and (max-aspect-ratio: 5/4) and (min-height: 900px)';
const FOREMAN = ['foreman', 'cheer'] as const;
const STAR = 'M0-1 .28-.34 1-.31.43.12.62.81 0 .42-.62.81-.43.12-1-.31-.28-.34z';

/** Which way a falling block goes, and how far. */
const flight = (place: number, level: number) => ({
  '--dx': `${((place * 7 + level * 11) % 9) * 3.4 - 13.6}px`,
  '--turn': `${((place * 5 + level * 3) % 7) * 60 - 180}deg`,
});

interface ColumnProps extends Props {
  /**
   * An index into the board order, not the number on the board.
   */
  place: number;
  size: keyof typeof SIZE;
}

function Column({ state, view, place, size: build }: ColumnProps) {
  const column = ORDER[place] ?? 0;
  const small = build === 'small';
  const { area, row } = SIZE[build];
  // The height of one brick: with a tallest column of four, the large strip gives 70 / 4 = 17.5.
  const size = area / tallest(state);
  const height = view.h[place] ?? 0;
  const hit = view.hit.includes(column);
  const gold = state.golds.includes(column);
  // A hit outranks gold, and gold is named only while the column stands.
  const label = hit ? 'hit' : height ? (gold ? 'gold' : '') : 'gone';
  return (
    <g transform={`translate(${place * WIDE})`}>
      <rect class={classes('back', hit && 'hit')} x="0.3" width={WIDE - 0.6} height={area} rx="1" />
      {!height && <path class="base" d={`M1.4 ${area - 0.5}h7.2`} />}
      {!height && gold && <path class="star" d={STAR} transform={`translate(5 ${area - 3.4})scale(2)`} />}
      {range(0, (state.start[place] ?? 0) - 1).map((level) => {
        const golden = isGold(state, place, level);
        // Level 0 is the lowest brick, and y grows downwards: at 17.5 a brick its top lies at 70 -
        // 17.5 = 52.5.
        const top = area - (level + 1) * size;
        // The small strip leaves fallen bricks out. The larger ones keep them in the page with the
        // class off, so that they can fly away by the offsets from flight.
        if (small && level >= height) return null;
        return (
          <g key={level} class={classes('block', level >= height && 'off')} style={flight(place, level)}>
            <g>
              <rect
                x="0.6"
                y={top + 0.3}
                width={WIDE - 1.2}
                height={size - 0.6}
                rx={small ? 0.8 : 1.5}
                class={golden ? 'golden' : undefined}
                fill={golden ? BRICK_GOLD : paintOf(place, level)}
              />
              {!small && <rect class="shine" x="1.5" y={top + 1.2} width={WIDE - 3} height={size * 0.2} rx="0.9" />}
              {golden && size > 4 && (
                <path class="star" d={STAR} transform={`translate(5 ${top + size / 2})scale(${small ? 1.9 : 3})`} />
              )}
            </g>
          </g>
        );
      })}
      <text class={label} x={WIDE / 2} y={area + row * 0.72}>
        {column}
      </text>
    </g>
  );
}

/** The ring, unrolled. Its two ends join. */
export function Strip({ state, view, size }: Omit<ColumnProps, 'place'>) {
  // The small strip is the one the HUD shows beside the 3D scene.
  const small = size === 'small';
  const { margin, area, row } = SIZE[size];
  const across = ORDER.length * WIDE;
  // One end mark: an arrow and the number of the column that follows beyond the edge.
  const end = (x: number, arrow: string, column?: number) => (
    <g class="end" transform={`translate(${x} ${area / 2})`}>
      <text y="-1">{arrow}</text>
      <text y={small ? 7 : 8}>{column}</text>
    </g>
  );
  // The viewBox adds a margin on both sides and a little space on top. The large strip is 200 + 28
  // wide and 70 + 14 + 4 high.
  return (
    <svg
      class={classes('ss-strip', small && 'small')}
      viewBox={`${-margin} ${small ? -1 : -4} ${across + 2 * margin} ${area + row + (small ? 1 : 4)}`}
      aria-hidden="true"
    >
      {end(-margin / 2, '↺', ORDER.at(-1))}
      {end(across + margin / 2, '↻', ORDER[0])}
      {ORDER.map((column, place) => (
        <Column key={column} state={state} view={view} place={place} size={size} />
      ))}
    </svg>
  );
}

/** The tower from above, laid over the board: one ring for each level, the lowest inside. */
export function TowerMap({ state, view }: Props) {
  const levels = tallest(state);
  // The 72 units between bull and rim are shared out among the levels, so a higher tower gets
  // thinner rings.
  const deep = 72 / levels;
  // With four levels a ring is 18 deep: level 0 runs from 24 to 41 and level 1 from 42 to 59,
  // which leaves a gap of one unit. The outermost ends at 95 whatever the number of levels.
  const zones = range(0, levels - 1).map(
    (level) => [String(level), 24 + level * deep, 23 + (level + 1) * deep] as const,
  );
  return (
    <BoardSVG
      rim="rgb(14 34 54 / .86)"
      zones={zones}
      cell={(column, zone) => {
        const place = ORDER.indexOf(column);
        // Zones are named by their level as text, so the name turns back into the number here.
        const level = Number(zone);
        // A brick that is gone leaves a faint cell, so the full height of the tower can still be
        // read.
        if (level >= (view.h[place] ?? 0)) return { fill: 'rgb(255 255 255 / .08)' };
        return isGold(state, place, level)
          ? { fill: BRICK_GOLD, stroke: '#fffbe0', sw: 2.2 }
          : { fill: paintOf(place, level) };
      }}
      num={(column) => {
        // A number hit shines yellow, one that stands is white, and an empty column fades.
        const hit = view.hit.includes(column);
        const stands = view.h[ORDER.indexOf(column)];
        return { size: 13, color: hit ? '#ffe14d' : stands ? '#fff' : 'rgb(255 255 255 / .4)' };
      }}
      bull={() => ({ fill: 'none' })}
    >
      <text class="left" y="7">
        {sum(view.h)}
      </text>
    </BoardSVG>
  );
}

/** What the dart on its way has earned so far. Empty, it keeps its place: the last dart's banner may still stand. */
export function Live({ live }: Pick<StackView, 'live'>) {
  // The outer element stays even without points. The chain is named from 2 on, and its key gives
  // each new count a fresh element.
  return (
    <div class="ss-live lk-said">
      {!!live?.points && (
        <>
          <b>+{live.points}</b>
          {live.chain > 1 && <i key={live.chain}>CHAIN ×{live.chain}</i>}
        </>
      )}
    </div>
  );
}

function lastDart({ phase }: StackState, { last }: StackView): string {
  if (phase === 'playoff') return 'Play-off: one dart each, the highest wins';
  // Before the first dart the caption explains how the strip is to be read.
  if (!last) return 'Board order · the two ends join: 5 is next to 20';
  // Rubble darts are recorded without a chain, so a missing one counts as 0.
  const { label, points, chain = 0 } = last;
  return `${label} · +${points}${chain > 1 ? ` · chain ×${chain}` : ''}`;
}

/**
 * Twenty-nine blocks in five rows, worked out once. The shifts of up to 2 units and turns of up to
 * 15 degrees come from the block and row numbers instead of chance, so the heap looks the same at
 * each drawing. The first block of the bottom row lands at x = 100 - 68 - 2 = 30, turned by -15.
 */
const HEAP = [9, 8, 6, 4, 2].flatMap((blocks, row) =>
  range(0, blocks - 1).map((block) => ({
    x: 100 + (block - (blocks - 1) / 2) * 17 + ((block * 7 + row * 5) % 5) - 2,
    y: 64 - row * 11.5,
    turn: ((block * 13 + row * 29) % 31) - 15,
    paint: paintOf(block, row),
  })),
);

/** What is left of the tower. Every dart at it makes it jump. */
const Heap = ({ darts }: { darts: number }) => (
  <svg key={darts} class="ss-strip ss-heap" viewBox="0 0 200 74" aria-hidden="true">
    {HEAP.map(({ x, y, turn, paint }, block) => (
      <g key={block} style={{ '--up': `${-6 - ((block * 5) % 17)}px` }}>
        <g transform={`translate(${x} ${y})rotate(${turn})`}>
          <rect x="-8" y="-5.5" width="16" height="11" rx="1.8" fill={paint} />
          <rect class="shine" x="-6.6" y="-4.4" width="13.2" height="2.6" rx="1" />
        </g>
      </g>
    ))}
  </svg>
);

/**
 * Tells whether the strip has room to be tall, and draws again when a turned or resized window
 * changes that.
 */
function useTallRoom(): boolean {
  const room = matchMedia(TALL_ROOM);
  const [tall, setTall] = useState(room.matches);
  // Subscribes once, on the query object of the first render. The listener and the cleanup keep
  // using that object, although later renders make new ones.
  useEffect(() => {
    const see = () => setTall(room.matches);
    room.addEventListener('change', see);
    // Removal needs the same function on the same object; otherwise the listener would outlive the
    // component.
    return () => room.removeEventListener('change', see);
  }, []);
  return tall;
}

export function FlatView({ state, view }: Props) {
  const tall = useTallRoom();
  // Counted from the view, so the caption goes down with the falling bricks.
  const bricks = sum(view.h);
  // The last ones are still falling.
  const stands = bricks > 0 || view.live !== null;
  // The foreman cheers during the party and while a column is marked as hit. Both of his pictures
  // stay in the page, and hidden picks one of them.
  const cheers = view.party || view.hit.length > 0;
  // While the tower stands, the map and the strip show it; after that the heap takes their place.
  // The heap is given the sum of all players' darts as its key, so a further dart builds it anew.
  return (
    <Trailing>
      <div class="lk-between">
        <div class="ss-flat">
          <div class="ss-captions">
            <p>{stands ? `THE TOWER, UNROLLED · ${bricks} BRICKS LEFT` : 'THE TOWER IS DOWN'}</p>
            <p class={classes('last', (state.phase === 'playoff' || !view.last) && 'hint')}>{lastDart(state, view)}</p>
          </div>
          {stands && <TowerMap state={state} view={view} />}
          {stands ? (
            <Strip state={state} view={view} size={tall ? 'tall' : 'large'} />
          ) : (
            <Heap darts={sum(view.players.map(({ darts }) => darts))} />
          )}
          <div class="ss-foreman">
            {FOREMAN.map((pose) => (
              <img key={pose} src={`smash-stack-assets/${pose}.webp`} alt="" hidden={(pose === 'cheer') !== cheers} />
            ))}
          </div>
          {view.party && <Confetti color={colorOf(state, state.winner ?? 0)} />}
        </div>
      </div>
    </Trailing>
  );
}
