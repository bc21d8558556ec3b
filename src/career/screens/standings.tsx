// A run's table or ranking.
import { signed } from '../../common/wording';
import { classes } from '../../ui/classes';
import { form } from '../engine/player';
import { ranking, table } from '../engine/tables';
import type { FloorRun, LeagueRun, StageRun } from '../state';
import { career } from './career';
import { Face } from './parts';
import { entrant } from './people';

/**
 * One row in a form that both kinds of run are brought to, which lets Standings draw them alike.
 */
interface Line {
  id: string;
  pos: number;
  /** One figure for each column after the name. */
  figures: string[];
}

/** Under which place of each stage the line is drawn that a player has to reach. */
const CUT = [4, 1, 2, 8];
/**
 * The figures carry no names, so their order in tourLines and leagueLines has to match these
 * headings.
 */
const COLUMNS = { tour: ['AVG', 'PTS'], league: ['P', 'W', '+/-', 'PTS'] };
/**
 * How many rows from the top a compact list keeps.
 */
const SHORT = { tour: 10, league: 8 };
/** A league that has no more rows is always shown whole. */
const LEAGUE_WHOLE = 10;

function tourLines(run: FloorRun): Line[] {
  // The player's average comes from the career's present form rather than from the field, and is
  // worked out once for all rows.
  const mine = career.value && form(career.value);
  return ranking(run).map(({ id, i, pos, pts }) => {
    // Place 0 in the field is the player. An average that is missing or zero leaves its cell blank
    // instead of showing 0.
    const average = i === 0 ? mine : run.field[i]?.avg;
    return { id, pos, figures: [average ? average.toFixed(0) : '', String(pts)] };
  });
}

/**
 * The four figures stand in the order of COLUMNS.league; signed formats the leg difference for the
 * +/- column.
 */
const leagueLines = (run: LeagueRun): Line[] =>
  table(run).map(({ id, pos, p, w, ld, pts }) => ({
    id,
    pos,
    figures: [String(p), String(w), signed(ld), String(pts)],
  }));

export function Standings({ run, compact }: { run: Exclude<StageRun, { kind: 'knockout' }>; compact?: boolean }) {
  // Any run that isn't a tour is drawn as a league.
  const kind = run.kind === 'tour' ? 'tour' : 'league';
  const lines = run.kind === 'tour' ? tourLines(run) : leagueLines(run);
  // A compact league of 10 rows is shown whole, but one of 12 is cut to 8. A tour is always cut
  // when compact.
  const whole = !compact || (kind === 'league' && lines.length <= LEAGUE_WHOLE);
  // The player's own row is kept wherever it stands: in 11th place of a cut league it follows the
  // first eight as a ninth row. Places come from the full list, so it still reads 11.
  const shown = whole ? lines : lines.filter(({ id }, index) => index < SHORT[kind] || id === 'me');
  return (
    <ol class={classes('rir-table', kind)}>
      <li class="head">
        <span>#</span>
        <span>PLAYER</span>
        {COLUMNS[kind].map((name) => (
          <span key={name}>{name}</span>
        ))}
      </li>
      {shown.map(({ id, pos, figures }) => {
        // The lines hold ids alone; name, portrait and rivalry are looked up as each row is drawn.
        const { name, portrait, rival } = entrant(id);
        // A run whose stage has no entry in CUT gets no line, since no place equals undefined.
        return (
          <li key={id} data-id={id} class={classes(id === 'me' && 'me', pos === CUT[run.stage] && 'cut')}>
            <span>{pos}</span>
            <span>
              <Face portrait={portrait} />
              <b>{name}</b>
              {rival && '★'}
            </span>
            {figures.map((figure, column) => (
              <span key={column}>{figure}</span>
            ))}
          </li>
        );
      })}
    </ol>
  );
}
