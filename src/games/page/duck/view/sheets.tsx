/*
 * Draws the duck game's setup and end screens by filling the shared SetupScreen and EndScreen with
 * its own texts, badges and rows. Both place the same Leaderboard beside them, and its `state`
 * decides between offering RESET and marking new entries. The list and its marks come from signals
 * in TopTen, while the end screen's rows are worked out from the game state by `standings`.
 */
import { at } from '../../../../common/lists';
import { grouped } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Tool } from '../../../../ui/tool';
import type { Page } from '../../frame';
import { EndScreen, SetupScreen } from '../../frame/screens';
import { standings } from '../game';
import meta from '../meta.json';
import type { State } from '../state';
import type { TopTen } from '../top-ten';

interface SheetProps {
  page: Page;
  top: TopTen;
}

function Leaderboard({ top, state }: { top: TopTen; state: 'setup' | 'over' }) {
  const rows = top.entries.value;
  // Matches by name and score, not by place, so two rows that share both are marked alike.
  const isFresh = ({ name, score }: { name: string; score: number }) =>
    state === 'over' && top.fresh.value.some((entry) => entry.name === name && entry.score === score);
  return (
    <div class="dk-top">
      <header>
        <h2 class="pl-kicker">Leaderboard</h2>
        {rows.length > 0 && state === 'setup' && <Tool label="RESET" onClick={() => top.reset()} />}
      </header>
      {rows.length ? (
        <ol>
          {rows.map((entry, index) => (
            <li key={index} class={classes(isFresh(entry) && 'fresh')}>
              <i>{index + 1}</i>
              <span>{entry.name.toUpperCase()}</span>
              <small>{entry.hits}</small>
              <b>{grouped(entry.score)}</b>
            </li>
          ))}
        </ol>
      ) : (
        <p>No scores yet. Finish a game to post one.</p>
      )}
    </div>
  );
}

/**
 * Seats count from 0: seat 0 wears the badge 1.
 */
const swatch = (seat: number) => <span class="pl-badge">{seat + 1}</span>;

export function Setup({ page, top }: SheetProps) {
  // Online the frame ignores darts on this screen, so the hint about throwing one is left out.
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents"
      lede={meta.setup}
      swatch={swatch}
      start="START"
      hint={page.frame.online ? undefined : 'or throw any dart'}
      aside={<Leaderboard top={top} state="setup" />}
    />
  );
}

export function End({ page, top, state }: SheetProps & { state: State }) {
  // The order of this list decides everything below: its first row is the winner, and tied players
  // still get different places.
  const rows = standings(state);
  const { name, score } = at(rows, 0);
  return (
    <EndScreen
      page={page}
      kicker={`Game over · ${meta.title}`}
      winner={rows.length > 1 ? `${name.toUpperCase()} WINS` : `${grouped(score)} PTS`}
      rows={rows.map((row, index) => ({
        ...row,
        place: String(index + 1),
        text: [`${row.hits}/${row.ducks}`, `×${row.best}`, grouped(row.score)],
      }))}
      legend="Ducks hit · best streak · score"
      swatch={() => null}
      rematch="PLAY AGAIN"
      newGame="MENU"
      aside={<Leaderboard top={top} state="over" />}
    />
  );
}
