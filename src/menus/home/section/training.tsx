// The top of the Training Zone: the Skill level, this week's figures and what to carry on with.
import './panels.css';
import type { ComponentChildren } from 'preact';
import { TOP_LEVEL } from '../../../common/practice-store';
import { counted, dotted, grouped, percentText } from '../../../common/wording';
import type { HomeAction } from '../adapter';
import { ago } from '../data/ago';
import { CLIMB, DRILL_NAME } from '../data/games';
import { goResult } from '../data/recent';
import { Change, ProgressRing } from '../parts';
import type { ZiroR3 } from '../ziro';

/**
 * What OfferRow needs for one suggestion: its words, and the action that the button hands to the
 * adapter. LevelCard and `carryOn` each build one.
 */
interface Offer {
  title: string;
  line: string;
  button: string;
  action: HomeAction;
}

const OfferRow = ({ ziro, offer }: { ziro: ZiroR3; offer: Offer }) => (
  <div class="z-offer">
    <p>
      <b>{offer.title}</b>
      {offer.line}
    </p>
    <button type="button" class="pl-btn" data-main onClick={() => ziro.adapter.act(offer.action)}>
      {offer.button}
    </button>
  </div>
);

/**
 * Without a Skill level, `sk` is empty: the card then asks for the test and shows dashes where the
 * percentage would be.
 */
export function LevelCard({ ziro }: { ziro: ZiroR3 }) {
  const { sk, prog, opens } = ziro.data.value.practice;
  // Stays empty without a level, which lets the ring fall back to NO TEST. Below the top it names
  // the next level, so level 3 reads TO LV 4.
  const goal = sk && (sk.level < TOP_LEVEL ? `TO LV ${sk.level + 1}` : 'TOP LEVEL');
  // `opens` counts the days until the test can be taken again; at 0 it is on offer now. Only the
  // words depend on it: the button starts the same drill either way.
  const test: Offer = {
    title: opens > 0 ? `Level Test opens in ${counted(opens, 'day')}` : 'Take this week’s Level Test',
    line: 'One attempt a week counts',
    button: opens > 0 ? 'Practise' : 'Take it',
    action: { act: 'drill', v: 'leveltest' },
  };
  return (
    <div class="z-panel z-skill">
      <p>
        <small>Skill level</small>
        <strong>
          {sk?.level ?? 'Not set'} {sk && <span>/ {TOP_LEVEL}</span>}
        </strong>
        {sk ? `From your Level Test: ${sk.score} points` : 'Take the Level Test to set it'}
      </p>
      <ProgressRing percent={prog}>
        {sk ? `${prog}%` : '—'}
        <small>{goal ?? 'NO TEST'}</small>
      </ProgressRing>
      <OfferRow ziro={ziro} offer={test} />
    </div>
  );
}

/**
 * One entry of the week's list; `children` is the small remark under the label.
 */
const Figure = ({ value, label, children }: { value: string | number; label: string; children: ComponentChildren }) => (
  <li>
    <b>{value}</b>
    {label}
    {children}
  </li>
);

/**
 * Shows the streak, the darts thrown and the doubles hit, each with a remark for when there is
 * nothing to report yet.
 */
function WeekFigures({ ziro }: { ziro: ZiroR3 }) {
  const { stats, practice } = ziro.data.value;
  const { darts, dp, dbl } = practice;
  // A null `dp` means there is no week to compare with, which is not the same as 0, drawn as a
  // rise of 0%. The arrow carries the sign, so -12 reads ▼ 12%. A null `dbl` turns its remark into
  // a hint on what to play.
  return (
    <ul class="z-panel z-week">
      <Figure value={stats.streak} label="day streak">
        {stats.streak > 0 ? <em class="z-rise">keep it up</em> : <em>start today</em>}
      </Figure>
      <Figure value={grouped(darts)} label="darts this week">
        {dp === null ? <em>vs last week</em> : <Change by={dp} text={`${Math.abs(dp)}%`} />}
      </Figure>
      <Figure value={percentText(dbl)} label="doubles hit">
        <em>{dbl === null ? 'play Lockdown' : 'Lockdown + checkouts'}</em>
      </Figure>
    </ul>
  );
}

/**
 * Picks one suggestion, and the order of the checks is the priority: a match still in progress,
 * then the last drill, then a first game. A player with both a match and a drill is offered the
 * match.
 */
function carryOn({ device: { match, now }, practice: { lastDrill } }: ZiroR3['data']['value']): Offer {
  if (match) {
    // Two names are joined as `A v B` before the state is added.
    const { title, names } = match.summary;
    return {
      title: `Carry on: ${title}`,
      line: dotted(names.join(' v '), 'in progress'),
      button: 'Resume',
      action: { act: 'resume' },
    };
  }
  // `now` comes from the same device reading as the rest of the data, so the age of the drill is
  // as of the last refresh and does not tick on by itself.
  if (lastDrill) {
    return {
      title: `Carry on: ${DRILL_NAME.get(lastDrill.game)}`,
      line: dotted(`Last time: ${goResult(lastDrill)}`, ago(lastDrill.at, now)),
      button: 'Again',
      action: { act: 'drill', v: lastDrill.game },
    };
  }
  // Reached only with neither a match nor an earlier drill, so a new player still has something to
  // start.
  return {
    title: `Start with ${CLIMB.title}`,
    line: 'Six darts to finish from 121',
    button: 'Play',
    action: { act: 'drill', v: CLIMB.key },
  };
}

/**
 * The offer is worked out again on each draw, so it follows the data when a game ends and the home
 * is refreshed.
 */
export const TrainingTop = ({ ziro }: { ziro: ZiroR3 }) => (
  <div class="z-training" data-row>
    <LevelCard ziro={ziro} />
    <WeekFigures ziro={ziro} />
    <div class="z-panel z-carry">
      <OfferRow ziro={ziro} offer={carryOn(ziro.data.value)} />
    </div>
  </div>
);
