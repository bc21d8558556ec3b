/*
 * Draws the career's home screen: the stage map, a card with the standing and the next step, the
 * trophies and the average curve. MapScreen reads the career signal and hands the same state to
 * all four. Standing and next step are not stored but worked out from that state and the clock
 * while rendering. Buttons carry codes such as `stage:2`, which the layer's click listener passes
 * on, so nothing here changes the career. The look of a stage and the closing day are worked out
 * here for other screens as well.
 */
import './map.css';
import { dayText } from '../../common/calendar';
import { clamp, percent } from '../../common/numbers';
import { dotted, ordinal } from '../../common/wording';
import { refreshed } from '../../menus/refreshed';
import { classes } from '../../ui/classes';
import { summary as summaryOf } from '../engine/player';
import { STAGES } from '../engine/stages';
import type { CareerState, NextStep, Stage, StageSummary } from '../state';
import * as words from '../words';
import { career, nextStep, unsaved } from './career';
import { Curve } from './curve';
import { playerTitle, withNick } from './names';
import { Act, Body, Chips, Heading, Panel, PlayerPortrait, Portrait, picture, TopBar } from './parts';
import { MAP, trophyPicture } from './pictures';
import { MODES } from './start';

/** Where each stage stands on the map, in per cent of its width and height. */
const WAYPOINTS = [
  [12.4, 80],
  [35.2, 68.6],
  [56.1, 57.6],
  [74, 47.4],
  [87.9, 32.8],
] as const;

/**
 * In per cent, so that the bar shows a sliver even before the first match.
 */
const LEAST_PROGRESS = 3;

/** An event's last day. It closes at midnight UTC, and that is early on the next one for whoever lives east of there. */
export const lastDay = (closes: number): string => dayText(closes - 1, 'UTC');

/**
 * Having the key is what counts, not the value stored under it. Trophies are looked up by position
 * here, so their list has to stay in stage order.
 */
const hasWon = ({ trophies }: CareerState, stage: Stage): boolean => (words.TROPHIES[stage]?.id ?? '') in trophies;

/**
 * The order of the checks decides. A trophy beats everything, so a stage already won is "done"
 * even while the career still stands on it. For a career begun at stage 1 and now at 3, without
 * trophies, stage 0 is "skip", 1 and 2 get no look, 3 is "now" and 4 "locked".
 */
export function stageLook(state: CareerState, stage: Stage): 'done' | 'now' | 'skip' | 'locked' | '' {
  if (hasWon(state, stage)) return 'done';
  if (stage === state.stage && !state.champion) return 'now';
  if (stage < state.startTier) return 'skip';
  return stage > state.stage ? 'locked' : '';
}

function StageMap({ state }: { state: CareerState }) {
  // Falls back to the first waypoint for a stage without one. The cast merely satisfies the
  // tuple's type and checks nothing at run time.
  const [x, y] = WAYPOINTS[state.stage as 0] ?? WAYPOINTS[0];
  return (
    <section class="rir-world" style={{ backgroundImage: picture(MAP) }}>
      {WAYPOINTS.map(([left, top], stage) => (
        <button
          key={stage}
          type="button"
          class={classes('rir-waypoint', stageLook(state, stage))}
          aria-label={STAGES[stage]?.name}
          data-act={`stage:${stage}`}
          style={{ left: `${left}%`, top: `${top}%` }}
        >
          <b>{STAGES[stage]?.name}</b>
          <i>{hasWon(state, stage) ? '✓' : stage + 1}</i>
        </button>
      ))}
      {!state.champion && (
        <span class="rir-you" style={{ left: `${x}%`, top: `${y}%` }}>
          YOU
        </span>
      )}
    </section>
  );
}

/**
 * Picks the box by the kind of step. Each branch returns, which narrows the type, so the match
 * fields can be read at the end.
 */
function NextBox({ next }: { next: NextStep }) {
  if (next.kind === 'champion') {
    return (
      <div class="rir-next">
        <img class="rir-cup" src={trophyPicture('world-trophy')} alt="" />
        <p>
          <b>Champion of The Big One</b>
          From the pub to the top. Start a new career any time in Settings.
        </p>
      </div>
    );
  }
  // The button is there to show the date and is disabled, since there is no match to open yet.
  if (next.kind === 'wait') {
    return (
      <div class="rir-next">
        <p>
          <b>Next event opens {dayText(next.opens)}</b>
          Real Career: one event a week, 7 days to play it. Everyone plays the same weeks.
        </p>
        <Act act="go:card" disabled>
          Opens {dayText(next.opens)}
        </Act>
      </div>
    );
  }
  // Offers no button, because the player has nothing to do in this state.
  if (next.kind === 'catchup') {
    return (
      <div class="rir-next">
        <p>
          <b>Catching up…</b>
          The weeks you missed are being played.
        </p>
      </div>
    );
  }
  // Whatever is left besides a match leads to the story. This has to stay after the branches
  // above, or it would swallow them.
  if (next.kind !== 'match') {
    return (
      <div class="rir-next">
        <Act act="go:story">Continue</Act>
      </div>
    );
  }
  // `closes` is compared with undefined because a match need not have a closing time, and the text
  // is then left out.
  const { opp, label, bestOf, closes } = next;
  return (
    <div class="rir-next">
      <Portrait of={opp} />
      <p>
        <b>Next: v {withNick(opp)}</b>
        {dotted(label, `best of ${bestOf}`, closes !== undefined && `closes ${lastDay(closes)}`)}
      </p>
      <Act act="go:card">Next match</Act>
    </div>
  );
}

/**
 * Entries that do not apply stay in the list as false or undefined, which the return type allows
 * for. A first attempt is not mentioned; the second shows "Attempt 2".
 */
function standingChips(
  state: CareerState,
  { season, week, assist, attempt }: StageSummary,
): (string | false | undefined)[] {
  return [
    state.mode === 'real' ? `Real Career · season ${season}, week ${week}` : 'Quick Career',
    assist && 'Assist on',
    attempt > 1 && `Attempt ${attempt}`,
    state.sponsor?.name,
  ];
}

/**
 * Brings together two views of one state: the summary says how far the stage has come, and the
 * next step says what to do now.
 */
function CareerCard({ state }: { state: CareerState }) {
  const summary = summaryOf(state, Date.now());
  const next = nextStep(state);
  const { played, total, pos, champion, target } = summary;
  const flair = words.FLAIR.find(({ id }) => id === state.me.flair)?.t;
  // A position is shown once a match has been played, as a table before that says nothing. The bar
  // for 3 of 12 matches is 25% wide, 0 of 12 is lifted to 3%, and the upper bound keeps it inside
  // its frame. The first link is named after the kind of run, so a new kind needs a name there.
  return (
    <Panel kind="career">
      <header>
        <PlayerPortrait frame={state.me.frame} />
        <p class="rir-eyebrow">
          Your career · {playerTitle(state.me.name, state.me.nick)}
          {flair && ` ${flair}`}
        </p>
      </header>
      <div class="rir-standing">
        <h2>{champion ? 'Champion' : summary.stageName}</h2>
        <p>
          {next.kind === 'match' ? next.label : `${played} of ${total} played`}
          {pos !== null && played > 0 && <b>{ordinal(pos)} place</b>}
        </p>
      </div>
      {!champion && (
        <>
          <div class="rir-progress">
            <i style={{ width: `${clamp(percent(played, total), LEAST_PROGRESS, 100)}%` }} />
          </div>
          <p class="rir-note">Target: {target}</p>
        </>
      )}
      {unsaved.value && (
        <p class="rir-unsaved" role="alert">
          Your career couldn’t be saved on this device. Its storage may be full.
        </p>
      )}
      <Chips of={standingChips(state, summary)} />
      <NextBox next={next} />
      <nav class="rir-ways">
        <Act act="go:tables" kind="ghost">
          {{ tour: 'Ranking', knockout: 'Draw', league: 'Table', school: 'Table' }[state.run.kind]}
        </Act>
        <Act act="go:shop" kind="ghost">
          Shop
        </Act>
      </nav>
    </Panel>
  );
}

/**
 * Shows all the trophies, with the won ones marked by the same test as on the map. The total in
 * the heading is written out and has to agree with the list.
 */
function Cabinet({ state }: { state: CareerState }) {
  return (
    <Panel kind="cabinet">
      <Heading note={`${Object.keys(state.trophies).length} of 5`}>Trophy cabinet</Heading>
      <ol>
        {words.TROPHIES.map(({ id, name, stage }) => (
          <li key={id} class={classes(hasWon(state, stage) && 'won')}>
            <img src={trophyPicture(id)} alt="" />
            {name}
          </li>
        ))}
      </ol>
    </Panel>
  );
}

/**
 * Reading `refreshed` subscribes the screen to it, though the value is unused. Without that, a
 * refresh that leaves the career signal alone would not redraw what depends on the clock.
 */
export function MapScreen() {
  void refreshed.value;
  const state = career.value;
  if (!state) return null;
  return (
    <>
      <TopBar title="Rud ir Izi" subtitle={MODES[state.mode].name} back="close" />
      <Body name="map">
        <StageMap state={state} />
        <CareerCard state={state} />
        <Cabinet state={state} />
        <Curve state={state} />
      </Body>
    </>
  );
}
