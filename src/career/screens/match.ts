// A career match's way to the 501 page and back.
import { storage } from '../../common/storage';
import type { RosterEntry } from '../../contract/launch';
import type { CareerMatchOptions } from '../../contract/x01';
import { launch } from '../../host/launch';
import { rulesOf } from '../engine/stages';
import type { CareerState, MatchStep, Stage } from '../state';
import * as words from '../words';
import { career, change, isOutdated, keptMatch, profile, saveKey } from './career';
import { engine } from './engine';
import { plainName, withNick } from './names';
import { backdrop } from './pictures';

/**
 * Only the exact stored text '1' switches this on. playMatch reads it anew at each start, so a
 * change takes effect with the next match.
 */
const AUTOPLAY_KEY = 'plix-career-autoplay';
const AUTOPLAY_AVERAGE = 119;

/** For the match's header, as "ROUND 3", "DAY 2 OF 4" or "QUARTER-FINAL". */
export function shortLabel(label: string, round: number): string {
  // The number comes from the zero-based round and not from the label: 'Floor event 5 of 8 · last
  // 32' with round 4 gives EVENT 5. A Day label keeps its own numbers and loses what follows the
  // first ' · '.
  if (label.startsWith('Round')) return `ROUND ${round + 1}`;
  if (label.startsWith('Floor')) return `EVENT ${round + 1}`;
  return (label.startsWith('Day') ? (label.split(' · ')[0] ?? '') : label).toUpperCase();
}

function remarks(lines: words.OpponentLines, me: CareerState['me']): CareerMatchOptions['lines'] {
  const filled = (list: readonly string[]) => list.map((line) => words.fill(line, me));
  const { o180, p180, obust, pbust, omiss } = lines;
  return {
    o180: filled(o180),
    p180: filled(p180),
    obust: filled(obust),
    pbust: filled(pbust),
    omiss: filled(omiss),
  };
}

const titleOf = (stage: Stage): string => `Rud ir Izi · ${rulesOf(stage).name}`;

/**
 * The kept options are spread first, so that the title made here replaces theirs. Stage is
 * compared with undefined because 0 is a stage too.
 */
export function resumeMatch(): void {
  const [kept, stage] = [keptMatch(), career.value?.stage];
  if (kept && stage !== undefined) launch('x01', kept.roster, { ...kept.options, title: titleOf(stage) });
}

export function playMatch(step: MatchStep): void {
  // A walk-on ends by itself, and another window may have played this match meanwhile.
  if (isOutdated()) return;
  // The match has to begin before the launch, since its id goes into the block below. If nothing
  // could be begun, no page opens.
  const begun = change((draft) => engine.begin(draft, Date.now()));
  const state = career.value;
  if (!begun || !state) return;
  const { stage, toWin, bestOf, opp } = step;
  // The result comes back with this id and key: the key finds the save it belongs to, the id the
  // match that is pending there.
  const block: CareerMatchOptions = {
    id: begun.id,
    key: saveKey(),
    bg: backdrop(stage),
    label: shortLabel(step.label, step.round),
    toWin,
    bestOf,
    opp: withNick(opp),
    oppFirst: opp.first,
    lines: remarks(step.lines, state.me),
  };
  const player: RosterEntry = { name: state.me.name, player_id: profile.value.player_id };
  // For trying a career out: the computer throws both sides.
  if (storage.get(AUTOPLAY_KEY) === '1') player.cpu = { avg: AUTOPLAY_AVERAGE, traits: {}, k: 1 };
  // The player comes first, as side 0, which is how the legs and averages of a result are read
  // later.
  launch('x01', [player, { name: plainName(opp), cpu: step.profile }], {
    x01: 501,
    mode: 'best',
    legs: bestOf,
    unit: 'legs',
    setLegs: 3,
    inn: 'Straight',
    out: 'Double',
    coRate: true,
    teams: 0,
    title: titleOf(stage),
    autostart: true,
    career: block,
  });
}
