/*
 * Shows one stage of the career: where the player stands with it, its rules, and the attempts made
 * at it. The stage number picks the rules, blurb and backdrop, while the attempts are filtered
 * from the career's history. stageLook from the map decides the standing. A missing career or a
 * number with no stage draws nothing.
 */
import './tables.css';
import { oneDecimal, ordinal } from '../../common/wording';
import { STAGES } from '../engine/stages';
import type { HistoryEntry, Stage } from '../state';
import { career } from './career';
import { stageLook } from './map';
import { Body, Heading, Panel, picture, TopBar } from './parts';
import { backdrop } from './pictures';

/**
 * Indexed by stage, so the order must follow STAGES. The story's stage cards show the same lines.
 */
export const BLURBS = [
  '8 league matches, best of 5 legs, against the regulars.',
  '8 league matches, best of 5, against the county’s best.',
  '6 qualifier matches over 4 days, best of 7.',
  '8 floor events, one match each for you, best of 7 then 9.',
  'A 64-player knockout. Best of 9, the final best of 11.',
];

/**
 * The keys are the looks that stageLook can give; the present stage gets an empty heading text
 * beside its average.
 */
const STANDING = { skip: 'Skipped: you started higher.', done: 'Done.', locked: 'Still to come.', now: '', '': '' };

/**
 * A null place means a knockout exit, described by its round; otherwise the place counts and ko is
 * ignored.
 */
function finishText({ pos, ko }: Pick<HistoryEntry, 'pos' | 'ko'>): string {
  return pos === null ? `Out in the ${ko?.toLowerCase()}` : `Finished ${ordinal(pos)}`;
}

export function StageScreen({ stage }: { stage: Stage }) {
  const state = career.value;
  const rules = STAGES[stage];
  if (!state || !rules) return null;
  // Stays in the history's order. The attempt number is the key of a row, so it has to be unique
  // within a stage.
  const attempts = state.history.filter((entry) => entry.stage === stage);
  return (
    <>
      <TopBar title={rules.name} subtitle={`Stage ${stage + 1} of 5`} />
      <Body name="stage">
        <div class="rir-scene" style={{ backgroundImage: picture(backdrop(stage)) }} />
        <Heading note={`~${rules.avg} avg`}>{STANDING[stageLook(state, stage)]}</Heading>
        <Panel>
          {rules.target}. {BLURBS[stage]}
        </Panel>
        {attempts.length > 0 && <Heading>Your attempts</Heading>}
        <div class="rir-rounds">
          {attempts.map(({ attempt, outcome, pos, ko, avg }) => (
            <section key={attempt} class="rir-round">
              <h3>
                ATTEMPT {attempt}
                <small>{outcome === 'up' ? 'UP' : 'REPLAY'}</small>
              </h3>
              <ul>
                <li class="winner">
                  <span>{finishText({ pos, ko })}</span>
                  {avg !== null && <b>{oneDecimal(avg)} avg</b>}
                </li>
              </ul>
            </section>
          ))}
        </div>
      </Body>
    </>
  );
}
