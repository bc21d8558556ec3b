/*
 * Shows a board on which one side lays out its ships, with a row for each ship and buttons beside
 * it. A press or drag marks the cell under the pointer, and letting go offers that cell to the
 * draft, which the placing helpers change. The draft lives only in this component until DONE has
 * checked it and sent it as an action. RANDOM skips the draft and asks the game for a fleet.
 */
import { useState } from 'preact/hooks';
import { segmentAt } from '../../../common/board';
import { classes } from '../../../ui/classes';
import { SheetButton } from '../../../ui/sheet';
import { BoardSVG } from '../kit/board-svg';
import { cellAt, FITTINGS, SAND, ShipPicture, waterAt, ZONES } from './chart';
import { parseCell, SHIPS, validateFleet } from './fleet';
import { emptyDraft, isComplete, takesTap, tapCell } from './placing';
import type { Cell, Side } from './state';
import { COLOR, type Context, NAME, SHIP_COLOR } from './view';

/**
 * The board is measured in units from -120 to 120 with the centre at 0, whatever its size on
 * screen.
 */
const BOARD_UNITS = 240;
const RIM_UNITS = 118;
/**
 * The radius between the two zones: nearer to the centre is inner, the rest outer.
 */
const BORDER_UNITS = ZONES[0][1];

/** The cell nearest to a pointer, because on a phone a cell is narrower than a finger. */
function cellUnder(event: PointerEvent, board: Element): Cell | null {
  const { left, top, width, height } = board.getBoundingClientRect();
  // A pointer three quarters across and halfway down gives x = 60 and y = 0. Screen y grows
  // downwards, so it is turned over to make up positive.
  const x = ((event.clientX - left) / width - 0.5) * BOARD_UNITS;
  const y = (0.5 - (event.clientY - top) / height) * BOARD_UNITS;
  const distance = Math.hypot(x, y);
  // With x before y, the angle is 0 at the top and grows clockwise. Past the rim there is no cell,
  // but the middle of the board still counts as an inner one.
  return distance > RIM_UNITS ? null : cellAt(segmentAt(Math.atan2(x, y)), distance < BORDER_UNITS ? 'I' : 'O');
}

const inWords = (cell: Cell): string => {
  const { zone, number } = parseCell(cell);
  return `${zone === 'O' ? 'OUTER' : 'INNER'} ${number}`;
};

interface PlacementProps {
  side: Side;
  /** Why the rules have sent the last fleet back. */
  why: string;
  ctx: Context;
}

/** Where a player hides a fleet. */
export function Placement({ side, why, ctx }: PlacementProps) {
  const [draft, setDraft] = useState(emptyDraft);
  const [fault, setFault] = useState(why);
  const [under, setUnder] = useState<Cell | null>(null);

  // Every edit goes through here, so an old complaint disappears as soon as the draft changes.
  const change = (next: typeof draft) => {
    ctx.sfx('click');
    setFault('');
    setDraft(next);
  };
  const follow = (event: PointerEvent) => {
    // A mouse also moves with no button held, and mere hovering must not mark a cell.
    if (event.buttons) setUnder(cellUnder(event, event.currentTarget as Element));
  };
  const drop = (event: PointerEvent) => {
    // The cell is taken where the pointer is let go, so a finger can slide to the right one before
    // it counts.
    const cell = cellUnder(event, event.currentTarget as Element);
    setUnder(null);
    // Letting go past the rim, or on a cell the draft does not take, changes nothing and makes no
    // sound.
    if (cell && takesTap(draft, cell)) change(tapCell(draft, cell));
  };
  const done = () => {
    // Uses the same check as the game's rules, so a faulty fleet is explained here and is not
    // sent.
    const reason = validateFleet(draft.ships);
    setFault(reason ?? '');
    if (reason) ctx.sfx('buzz');
    else ctx.act({ type: 'place', side, ships: draft.ships });
  };

  const shipAt = (cell: Cell) => draft.ships.find(({ cells }) => cells.includes(cell));
  const cellLook = (number: number, zone: string) => {
    const cell = cellAt(number, zone);
    const ship = shipAt(cell);
    // The marked cell gets a wide white edge, which shows around a finger and over a ship's colour
    // alike.
    const edge = cell === under ? { stroke: '#fff', sw: 3 } : { stroke: 'rgba(6,24,44,.55)', sw: 0.8 };
    return { fill: ship ? SHIP_COLOR[ship.type] : waterAt(number, zone), ...edge };
  };
  return (
    <section id="bs-place" class={`bs-${side}`} style={{ '--side': COLOR[side] }}>
      <div id="bs-pb">
        <div
          class="bs-sea"
          onPointerDown={follow}
          onPointerMove={follow}
          onPointerUp={drop}
          onPointerCancel={() => setUnder(null)}
        >
          <BoardSVG
            rim="#0b1f38"
            zones={ZONES}
            cell={cellLook}
            num={() => ({ size: 15, color: '#f6ead0' })}
            bull={() => ({ fill: SAND })}
          >
            {FITTINGS}
          </BoardSVG>
          {draft.ships.filter(isComplete).map((ship) => (
            <ShipPicture key={ship.type} side={side} ship={ship} />
          ))}
          {under && <b class="bs-under">{inWords(under)}</b>}
        </div>
      </div>
      <div id="bs-ps">
        <h1>{NAME[side]} FLEET</h1>
        <p>
          Tap cells for each ship: along a ring on neighbouring numbers (all OUTER or all INNER). The Destroyer and
          Submarine can also lie across one number. Ships may not touch.
        </p>
        {draft.ships.map((ship) => (
          <button
            key={ship.type}
            type="button"
            class={classes('bs-row', ship.type === draft.current && 'on', isComplete(ship) && 'complete')}
            onClick={() => setDraft({ ...draft, current: ship.type })}
          >
            <b style={{ color: SHIP_COLOR[ship.type] }}>{SHIPS[ship.type].name}</b>
            <span>{ship.cells.join(' ') || `${SHIPS[ship.type].size} cells`}</span>
          </button>
        ))}
        <p class="bs-why" role="status">
          {fault}
        </p>
        <div class="bs-buttons">
          <SheetButton ghost label="CLEAR" onClick={() => change(emptyDraft())} />
          <SheetButton ghost label="RANDOM" onClick={() => ctx.act({ type: 'randomFleet', side })} />
          <SheetButton label="DONE" onClick={done} />
        </div>
      </div>
    </section>
  );
}
