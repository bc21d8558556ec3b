/*
 * Builds the two full sheets around the queue card: the one between duels, with heading, records
 * and the button for the next challenge, and the one laid over a running duel. What they show is
 * worked out from the state at each render, and their buttons send actions through ctx or call the
 * close they were given. The one state kept here is that of the close button, which has to be
 * pressed twice.
 */
import { useEffect, useState } from 'preact/hooks';
import { dotted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import type { Context } from '../events';
import { canStart } from '../logic';
import type { LastDuel, Reign, VivizazState } from '../state';
import { type Tile, Tiles } from '../tiles';
import { inWins } from '../view';
import { QueueCard } from './entry';

/**
 * How long the first press on the close button holds before it has to be made again.
 */
const ARMED_MS = 3000;
/** A doubled press is one. */
const DOUBLED_MS = 600;
const LEGENDS_SHOWN = 4;

export interface SheetProps {
  state: VivizazState;
  ctx: Context;
}

interface Heading {
  kicker: string;
  title: string;
  line: string;
  tiles?: Tile[];
}

/**
 * Words the last duel. The second tile is the reign that ended if there was one, and otherwise the
 * winner's own, so a fight for a vacant title shows the new reign of one win.
 */
function verdict({ no, how, names, winner, scores, newChamp, reignEnded, reign, head, retired }: LastDuel): Heading {
  const [name, loser] = [names[winner], names[winner ? 0 : 1]];
  // A duel that ran to its end gets no extra words, so false stands here in their place.
  const ending = how === 'tb' ? 'SUDDEN DEATH' : how !== 'end' && 'EARLY FINISH';
  const gone = `${loser} is out the airlock. ${name}`;
  const tiles: Tile[] = [
    ['FINAL SCORE', `${scores[winner]}-${scores[winner ? 0 : 1]}`],
    reignEnded ? ['REIGN ENDED', inWins(reignEnded)] : ['REIGN', inWins(reign)],
  ];
  if (head) tiles.push(['HEAD START', `+${head}`]);
  const kicker = dotted(`DUEL ${no}`, ending);
  // Has to come before newChamp, because a winner who retires has left the title vacant and must
  // not be announced as its holder.
  if (retired) {
    const line = `${name} retires undefeated after ${inWins(reign)}. The title is vacant.`;
    return { kicker, title: 'HALL OF FAME!', line, tiles };
  }
  if (newChamp) return { kicker, title: 'NEW CHAMPION!', line: `${gone} takes the crown.`, tiles };
  return { kicker, title: 'STILL THE CHAMP!', line: `${gone} stays on.`, tiles };
}

/**
 * The last duel takes precedence over the standing of the title; the two fallbacks below serve a
 * session in which none has been finished.
 */
function heading({ last, champ }: VivizazState): Heading {
  if (last) return verdict(last);
  if (!champ) return { kicker: 'VIVIZAZ', title: 'TITLE VACANT', line: 'Two names in the queue fight for the title.' };
  return { kicker: 'VIVIZAZ', title: 'CHAMPION WAITING', line: `Join the queue to challenge ${champ.name}.` };
}

const Heading = ({ kicker, title, line, tiles = [] }: Heading) => (
  <header class="al-head">
    <p class="pl-kicker">{kicker}</p>
    <h1 class="pl-title" style={{ '--letters': title.length }}>
      {title}
    </h1>
    <p class="al-line">{line}</p>
    <Tiles tiles={tiles} />
  </header>
);

/**
 * Retirements are added at the end of hof, so the list takes its last LEGENDS_SHOWN and turns them
 * round to put the newest on top.
 */
function Records({ champ, tonight, allTime, hof }: VivizazState) {
  const row = (label: string, name: string, note = '', look?: string) => (
    <li class={look}>
      <small>{label}</small>
      <b>{name}</b>
      <span>{note}</span>
    </li>
  );
  // A record that nobody holds yet shows a dash and an empty note.
  const longest = (label: string, held: Reign | null) => row(label, held?.name ?? '-', held ? inWins(held.reign) : '');
  return (
    <section class="al-card al-records">
      <h2>VENUE RECORDS</h2>
      <ul>
        {champ ? row('VENUE CHAMPION', champ.name, inWins(champ.reign), 'gold') : row('TITLE', 'Vacant')}
        {longest('LONGEST REIGN TONIGHT', tonight)}
        {longest('ALL-TIME RECORD', allTime)}
      </ul>
      {hof.length > 0 && (
        <>
          <h2>HALL OF FAME</h2>
          <ul>
            {hof
              .slice(-LEGENDS_SHOWN)
              .reverse()
              .map(({ name, wins, date }, place) => (
                <li key={place}>
                  <b>★ {name}</b>
                  <span>{dotted(inWins(wins).toUpperCase(), date)}</span>
                </li>
              ))}
          </ul>
        </>
      )}
    </section>
  );
}

/** Two taps, so that no stray one ends the evening. */
function CloseButton({ ctx }: Pick<SheetProps, 'ctx'>) {
  // The button is either armed or not, and settled says whether it takes a press. The first press
  // arms it and disables it for DOUBLED_MS, so the second half of a double tap is lost. From 600
  // ms to 3000 ms a further press closes the session; after that it falls back to its first state.
  const [armed, setArmed] = useState(false);
  const [settled, settle] = useState(true);
  useEffect(() => {
    if (!armed) return;
    const timers = [setTimeout(() => settle(true), DOUBLED_MS), setTimeout(() => setArmed(false), ARMED_MS)];
    // Clears both timers when the button goes away or is disarmed, so that none acts on a later
    // state.
    return () => timers.forEach(clearTimeout);
  }, [armed]);
  const press = () => {
    if (armed) return ctx.act({ type: 'close' });
    setArmed(true);
    settle(false);
  };
  return (
    <button type="button" class={classes('pl-btn', armed ? 'danger' : 'ghost')} disabled={!settled} onClick={press}>
      {armed ? 'TAP AGAIN TO CLOSE' : 'CLOSE SESSION'}
    </button>
  );
}

/**
 * The line under the challenge button: who would meet, or what is lacking. With no Champion and
 * one name waiting it reads "Needs 1 more in the queue".
 */
function pairing(state: VivizazState): string {
  const { champ, queue } = state;
  const [first, second] = queue;
  // Asked before the names are used, as first and second are undefined in a queue that is too
  // short.
  if (canStart(state)) return champ ? `${first} v ${champ.name}` : `${first} v ${second} for the title`;
  return champ ? 'Add a name to the queue' : `Needs ${2 - queue.length} more in the queue`;
}

/** The screen between duels. */
export function IdleSheet({ state, ctx }: SheetProps) {
  return (
    <div class="al-sheet">
      <Heading {...heading(state)} />
      <Records {...state} />
      <QueueCard state={state} ctx={ctx} />
      <footer>
        <CloseButton ctx={ctx} />
        <button
          type="button"
          class="pl-btn al-go"
          data-main
          disabled={!canStart(state)}
          onClick={() => ctx.act({ type: 'challenge' })}
        >
          TAP TO CHALLENGE
          <small>{pairing(state)}</small>
        </button>
      </footer>
    </div>
  );
}

/** The queue alone, over a duel that goes on. */
export function QueueSheet({ state, ctx, close }: SheetProps & { close(): void }) {
  // The heading is fixed text, because heading(state) would tell of the previous duel while this
  // one goes on.
  return (
    <div class="al-sheet in-duel">
      <Heading kicker="DUEL IN PROGRESS" title="THE QUEUE" line="Join the back of the queue, or take a name off it." />
      <QueueCard state={state} ctx={ctx} />
      <footer>
        <button type="button" class="pl-btn al-go" data-main data-close onClick={close}>
          BACK TO THE DUEL
        </button>
      </footer>
    </div>
  );
}
