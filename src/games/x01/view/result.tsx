/*
 * Announces a won leg, set or match and offers the way on. Result takes the winner from sideUp, so
 * the match must still have the winning side as the current one while this is on screen. The same
 * match.over flag picks the figures, Standings between legs and Review at the end, and steers
 * Actions towards the next leg or out of the match.
 */
import './result.css';
import { shotLabel } from '../../../common/dart';
import { at } from '../../../common/lists';
import { classes } from '../../../ui/classes';
import { SheetButton } from '../../../ui/sheet';
import { inApp, postToHost } from '../../bridge';
import { GoOnButton } from '../../bridge/go-on';
import { Confetti } from '../../classic/won';
import { showSetup, startMatch, startNextLeg } from '../controller';
import { finisher, type Match, sideUp } from '../rules/match';
import type { Settings } from '../rules/settings';
import { Review } from './review';
import { sideColour, sideName } from './side';
import { Standings } from './standings';

/**
 * The match is tested before the set, so a dart that wins both is announced as the match.
 */
function kickerOf({ over, setJustWon, leg }: Match): string {
  if (over) return 'GAME SHOT AND THE MATCH';
  return setJustWon ? 'GAME SHOT AND THE SET' : `GAME SHOT · LEG ${leg}`;
}

/**
 * Gives, for example, "Checked out 40 by Ann in 15 darts": the score is that at the start of the
 * visit, the darts are the current side's for the leg. The name is added for teams, where the
 * heading lists the members. A won set is appended unless the match is over.
 */
function lineOf(match: Match): string {
  const by = match.teams ? ` by ${finisher(match).name}` : '';
  const line = `Checked out ${match.visitStart}${by} in ${at(match.legDarts, match.cur)} darts`;
  return match.setJustWon && !match.over ? `${line} · Set ${match.set} to ${sideName(match, sideUp(match))}` : line;
}

/**
 * Returns a handler rather than posting at once, so it can be called while rendering.
 */
const goTo = (to: 'players' | 'games' | 'career') => () => postToHost({ type: 'plix:goto', to });

function Actions({ settings, match }: { settings: Settings; match: Match }) {
  if (!match.over) {
    const label = match.setJustWon ? 'NEXT SET' : 'NEXT LEG';
    return <GoOnButton label={label} note="Throw any dart" onClick={() => startNextLeg(match)} />;
  }
  // A finished career match has this one way on; the rematch and the ways to other games below are
  // for ordinary matches.
  if (settings.career) return <SheetButton label="CONTINUE" note="Back to your career" onClick={goTo('career')} />;
  return (
    <>
      <GoOnButton label="PLAY AGAIN" note="Throw the bull" onClick={startMatch} />
      {inApp ? (
        <>
          <SheetButton ghost label="CHANGE PLAYERS" note="Same game" onClick={goTo('players')} />
          <SheetButton ghost label="ALL GAMES" note="Pick another" onClick={goTo('games')} />
        </>
      ) : (
        <SheetButton ghost label="NEW MATCH" note="Back to setup" onClick={showSetup} />
      )}
    </>
  );
}

/** A leg, a set or the match is won. */
export function Result({ settings, match }: { settings: Settings; match: Match }) {
  const winner = sideUp(match);
  const name = sideName(match, winner).toUpperCase();
  const Figures = match.over ? Review : Standings;
  return (
    <main class={classes('x01-result', match.over && 'over')}>
      <div class={classes('won-lights', sideColour(match, winner))} />
      <div class="x01-scroll">
        <header class={classes('x01-winner', sideColour(match, winner))}>
          <p class="pl-kicker">{kickerOf(match)}</p>
          <h1 class="won-name" style={{ '--letters': name.length }}>
            {name}
          </h1>
          <div class="x01-how">
            <p>{lineOf(match)}</p>
            <div class="x01-route">
              {match.visit.map(({ d }, index) => (
                <b key={index}>{shotLabel(d)}</b>
              ))}
            </div>
          </div>
        </header>
        <Figures settings={settings} match={match} />
      </div>
      <footer class="x01-actions">
        <Actions settings={settings} match={match} />
      </footer>
      {match.over && <Confetti />}
    </main>
  );
}
