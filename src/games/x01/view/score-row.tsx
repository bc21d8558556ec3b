/*
 * Draws one side's row on the scoreboard: name, tally, points left, checkout help and a few
 * figures. ScoreRow gets the whole match and an index, and compares that with match.cur to know
 * whether its side is throwing. Most of it comes from the match passed in, but PointsLeft and
 * Remark read the controller's signals directly and so can update by themselves.
 */
import './score-row.css';
import './score-row-shapes.css';
import { MAX_CHECKOUT } from '../../../common/checkout';
import { at } from '../../../common/lists';
import { hyphenated, shortName } from '../../../common/names';
import { counted, NO_FIGURE, oneDecimal, percentText } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Score } from '../../../ui/trailing';
import { match as liveMatch } from '../controller';
import { remark } from '../remarks';
import { routeOut } from '../rules/aim';
import { checkedIn, dartsLeft, type Match, membersOf, memberUp, pointsLeft, thrower } from '../rules/match';
import type { Settings } from '../rules/settings';
import { average, checkoutRate } from '../rules/stats';
import { sideColour, sideName, Tally } from './side';

interface MatchProps {
  settings: Settings;
  match: Match;
}

/**
 * The rule helpers take the match without a side, so ScoreRow mounts this for the side that is up
 * and no other.
 */
function CheckoutBox({ settings, match }: MatchProps) {
  // Nothing is shown until the side has checked in and its score is within reach of a checkout;
  // past this point, no route means too few darts are left or no finish exists.
  if (!checkedIn(match) || pointsLeft(match) > MAX_CHECKOUT) return null;
  const route = routeOut(settings, match);
  if (!route) {
    return (
      <div class="x01-out none">
        <p>{`NO CHECKOUT WITH ${counted(dartsLeft(match), 'dart').toUpperCase()} · SET IT UP`}</p>
      </div>
    );
  }
  return (
    <div class="x01-out">
      <p>{match.teams > 0 && `${thrower(match).name.toUpperCase()}, `}YOU'RE ON · THROW</p>
      <div class="x01-route">
        {route.map((label, index) => (
          <b key={index}>{label}</b>
        ))}
      </div>
    </div>
  );
}

/**
 * A value of exactly "BUST" also turns on the warning style, so the text of side.last matters here
 * beyond its display.
 */
function Cell({ of, label, value }: { of?: string; label: string; value: string | number }) {
  return (
    <div class={classes(value === 'BUST' && 'bust')}>
      <dt>
        {of && <span>{of} </span>}
        {label}
      </dt>
      <dd>{value}</dd>
    </div>
  );
}

/** Follows the match itself, a frame ahead of the row around it. */
function PointsLeft({ index }: { index: number }) {
  // The optional chain covers the moment when the live match is already gone but this row is still
  // mounted.
  return <Score value={liveMatch.value?.rem[index]} />;
}

function Remark() {
  if (!remark.value) return null;
  // The line serves as the key, so a new remark gets a fresh element, while the same line again
  // keeps the old one.
  const { speaker, line } = remark.value;
  return (
    <div key={line} class="x01-remark" role="status">
      <h3>{speaker}</h3>
      <p>{line}</p>
    </div>
  );
}

export function ScoreRow({ settings, match, index }: MatchProps & { index: number }) {
  const side = at(match.sides, index);
  const players = membersOf(match, side);
  // Sets the width of the progress bar: 167 left of 501 gives 1 - 167 / 501, two thirds full.
  const left = at(match.rem, index);
  const up = index === match.cur;
  const name = match.teams ? `TEAM ${side.letter}` : sideName(match, side);
  // The remark hangs on the second row alone, so it appears once however many sides there are, and
  // not at all with one side.
  return (
    <section
      class={classes('x01-side', sideColour(match, side), up && 'up')}
      style={{ '--letters': name.length }}
      aria-current={up}
    >
      <div class="x01-card">
        <header class="x01-who">
          <h2>{hyphenated(name)}</h2>
          {up && <span class="x01-tag">THROWING</span>}
          {match.teams > 0 && (
            <p class="x01-members">
              {side.members.map((seat) => (
                <span key={seat} class={classes(seat === memberUp(side) && 'next')}>
                  {shortName(at(match.players, seat).name)}
                </span>
              ))}
            </p>
          )}
        </header>
        <Tally side={side} sets={settings.unit === 'sets'} />
        <div class="x01-left">
          <p>
            <PointsLeft index={index} />
          </p>
        </div>
        <div class="x01-lower">
          {up && <CheckoutBox settings={settings} match={match} />}
          <dl class="x01-cells">
            <Cell of={match.teams ? 'TEAM' : 'MATCH'} label="AVG" value={oneDecimal(average(players))} />
            <Cell label="LAST" value={side.last ?? NO_FIGURE} />
            {settings.coRate && !match.teams && <Cell label="CO %" value={percentText(checkoutRate(players))} />}
          </dl>
        </div>
        <i class="x01-scored" style={{ scale: `${1 - left / settings.x01} 1` }} />
      </div>
      {index === 1 && <Remark />}
    </section>
  );
}
