import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { COLS, filled, lights, warning } from '../road';
import type { Row } from '../state';
import { vehicleOf } from '../vehicles';
import { Sprite } from './sprites';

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

const at = (col: number) => ({ '--x': col });

/** Each keeps its key as it moves, so that it glides. */
function Traffic({ row, clock }: { row: Row; clock: number }) {
  const { dir } = row;
  const cols = range(SEEN.first, SEEN.last).filter((col) => filled(row, col, clock));
  const name = row.type === 'river' ? 'log' : vehicleOf(row.row);
  return (
    <>
      {cols.map((col) => (
        <i key={col - dir * clock} class={classes('thing', dir < 0 && 'back')} style={at(col)}>
          <Sprite name={name} />
        </i>
      ))}
    </>
  );
}

/** The one that has gone, the one that is here and the next. */
function Trains({ row, clock }: { row: Row; clock: number }) {
  const passing = [clock - 1, clock, clock + 1].filter((time) => filled(row, 0, time));
  return (
    <>
      {passing.map((time) => (
        <i
          key={time}
          class={classes('thing', 'train', row.dir < 0 && 'back')}
          style={at((COLS - 1) / 2 + row.dir * TRAIN_AWAY * (clock - time))}
        >
          <Sprite name="train" />
        </i>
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

export function Lane({ row, clock, away, glow, finish }: Props) {
  const { type, dir } = row;
  const warnings = glow && type !== 'verge' ? range(0, COLS - 1).map((col) => warning(row, col, clock)) : [];
  const look = classes('ground', type, row.row % 4 === 0 && 'odd', finish && 'finish', dir < 0 && 'back');
  return (
    <div class="lane" style={{ '--k': away, zIndex: 100 - away }}>
      <div class={look}>
        {range(0, COLS - 1).map((col) => (
          <i key={col} class={classes('square', warnings[col])} style={at(col)} />
        ))}
      </div>
      {row.row > 0 && <small class="number">{row.row}</small>}
      {type === 'rail' && (
        <>
          <b class={classes('lamps', lights(row, clock) && 'lit')} style={at(-0.95)} />
          <b class={classes('lamps', lights(row, clock) && 'lit')} style={at(COLS - 0.05)} />
          <Trains row={row} clock={clock} />
        </>
      )}
      {(type === 'road' || type === 'river') && <Traffic row={row} clock={clock} />}
      {type === 'verge' &&
        PLANTS.map(({ name, col }, place) => (
          <i key={col} class="thing plant" style={at(col + 0.6 * Math.sin(5 * row.row + place))}>
            <Sprite name={name} />
          </i>
        ))}
    </div>
  );
}
