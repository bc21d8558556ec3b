import { useMemo } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { COLS, filled, lights, warning } from '../road';
import type { Row } from '../state';
import { vehicleOf } from '../vehicles';

/** Also what is beside the squares, where the traffic comes from. */
const SEEN = { first: -5, last: 9 };
/** How far off the train waits, in columns. */
const TRAIN_AWAY = 16;
/** On each strip of grass, beside the squares. */
const PLANTS = [
  { name: 'tree', col: -4 },
  { name: 'bush', col: -2.2 },
  { name: 'bush', col: COLS + 1.2 },
  { name: 'tree', col: COLS + 3 },
] as const;

const LONGEST_HOP = 3;

const at = (col: number) => ({ '--x': col });

/** All of a row moves as one. Each vehicle has its own place in that, and stays in it. */
function Traffic({ row, clock }: { row: Row; clock: number }) {
  const { dir } = row;
  const cols = range(SEEN.first, SEEN.last).filter((col) => filled(row, col, clock));
  const look = classes('thing', row.type === 'river' ? 'log' : vehicleOf(row.row), dir < 0 && 'left');
  return (
    <div class="traffic" style={at(dir * clock)}>
      {cols.map((col) => (
        <i key={col - dir * clock} class={look} style={at(col - dir * clock)} />
      ))}
    </div>
  );
}

/** The train that has gone, the one that is here and the next. */
function Crossing({ row, clock }: { row: Row; clock: number }) {
  const passing = [clock - 1, clock, clock + 1].filter((time) => filled(row, 0, time));
  const lamps = classes('lamps', lights(row, clock) && 'lit');
  const away = (time: number) => (COLS - 1) / 2 + row.dir * TRAIN_AWAY * (clock - time);
  return (
    <>
      <b class={lamps} style={at(-0.95)} />
      <b class={lamps} style={at(COLS - 0.05)} />
      {passing.map((time) => (
        <i key={time} class={classes('thing train', row.dir < 0 && 'left')} style={at(away(time))} />
      ))}
    </>
  );
}

interface Props {
  row: Row;
  clock: number;
  /** Rows away from the one that the picture is about. */
  away: number;
  glow: boolean;
  finish: boolean;
}

function Ground({ row, clock, glow, finish }: Omit<Props, 'away'>) {
  const { type, dir } = row;
  const look = classes('ground', type, row.row % 4 === 0 && 'odd', finish && 'finish', dir < 0 && 'left');
  const squares = type !== 'verge' || finish ? range(0, COLS - 1) : [];
  return (
    <div class={look}>
      {squares.map((col) => (
        <i key={col} class={classes('square', glow && warning(row, col, clock))} style={at(col)} />
      ))}
    </div>
  );
}

/** A row of the road. When the picture only moves on, what is in it stays as it was drawn. */
export function Lane({ row, clock, away, glow, finish }: Props) {
  const moves = row.type !== 'verge';
  const content = useMemo(
    () => (
      <>
        <Ground row={row} clock={clock} glow={glow} finish={finish} />
        {row.row > 0 && <small class="number">{row.row}</small>}
        {row.type === 'rail' ? <Crossing row={row} clock={clock} /> : moves && <Traffic row={row} clock={clock} />}
        {!moves &&
          PLANTS.map(({ name, col }, place) => (
            <i key={col} class={`thing ${name}`} style={at(col + 0.6 * Math.sin(5 * row.row + place))} />
          ))}
      </>
    ),
    [moves && clock, glow, finish],
  );
  return (
    <div class={classes('lane', away > 0 && away <= LONGEST_HOP && 'near')} style={{ '--k': away, zIndex: 100 - away }}>
      {content}
    </div>
  );
}
