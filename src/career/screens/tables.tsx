/*
 * Draws the current run's page: a knockout gets its draw alone, while the other kinds get two tabs
 * that switch between standings and fixtures. The run comes from the career signal and the chosen
 * tab from the caller. The buttons hold no handler or state of their own; they only name their
 * action in `data-act`, such as `tab:fx`.
 */
import './tables.css';
import { classes } from '../../ui/classes';
import { STAGES } from '../engine/stages';
import type { StageRun } from '../state';
import { career } from './career';
import { Draw } from './draw';
import { Fixtures } from './fixtures';
import { Body, TopBar } from './parts';
import { Standings } from './standings';
import type { TablesTab } from './view';

type Kind = StageRun['kind'];

const SUBTITLE: Record<Kind, string> = {
  league: 'Table and fixtures',
  school: 'Table and fixtures',
  tour: 'Ranking and events',
  knockout: 'The draw',
};

/**
 * Knockout is left out because it has no tabs; indexing by `run.kind` type-checks only inside the
 * branch that has ruled it out.
 */
const TABS: Record<Exclude<Kind, 'knockout'>, Record<TablesTab, string>> = {
  league: { table: 'League table', fx: 'Fixtures and results' },
  school: { table: 'Standings', fx: 'Fixtures and results' },
  tour: { table: 'Ranking', fx: 'Events' },
};

/**
 * Typed text, not read from the scoring, so both notes have to be kept in step by hand.
 */
const TOUR_NOTE = 'Points per event: last 16 2, quarter-final 3, semi-final 4, final 6, winner 9.';
const LEAGUE_NOTE = '2 points for a win. Ties go to leg difference, then average.';

export function TablesScreen({ tab }: { tab: TablesTab }) {
  const state = career.value;
  if (!state) return null;
  const { run, matches } = state;
  // A stage number without an entry leaves both undefined instead of throwing here.
  const { name, target } = STAGES[run.stage] ?? {};
  return (
    <>
      <TopBar
        title={run.attempt > 1 ? `${name} (attempt ${run.attempt})` : (name ?? '')}
        subtitle={SUBTITLE[run.kind]}
      />
      <Body name="tables">
        {run.kind === 'knockout' ? (
          <Draw run={run} />
        ) : (
          <>
            <nav class="rir-tabs">
              {(['table', 'fx'] as const).map((each) => (
                <button
                  key={each}
                  type="button"
                  class={classes('pl-chip', each === tab && 'on')}
                  aria-pressed={each === tab}
                  data-act={`tab:${each}`}
                >
                  {TABS[run.kind][each]}
                </button>
              ))}
            </nav>
            {tab === 'fx' ? (
              <Fixtures run={run} matches={matches} />
            ) : (
              <>
                <Standings run={run} />
                <p class="rir-note">
                  {target}. {run.kind === 'tour' ? TOUR_NOTE : LEAGUE_NOTE} ★ = rival.
                </p>
              </>
            )}
          </>
        )}
      </Body>
    </>
  );
}
