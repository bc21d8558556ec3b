/*
 * Draws the panels over the meadow from the game's state: scores, target numbers, the round, the
 * current go and the test board. Some values are read from the state directly and others through
 * useTrailing or inside Trailing, so one panel can mix the two. The panels do not change the
 * state; the one thing passed back is the height of the target box, which Targets reports to the
 * flock.
 */
import { useEffect, useRef } from 'preact/hooks';
import type { Bed } from '../../../../common/board';
import { VISIT_DARTS } from '../../../../common/dart';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { grouped } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import type { Flock } from '../flock';
import { factorAt, ROUNDS } from '../logic';
import meta from '../meta.json';
import type { State } from '../state';

function Hunters({ state }: { state: State }) {
  const { players, cur } = state;
  const painted = useTrailing(state);
  return (
    <section class="pl-panel dk-players" aria-label="Scores">
      <h1 class="pl-kicker">{meta.title}</h1>
      <ol>
        {players.map(({ name, score }, seat) => {
          // The streak comes from the trailing state, the score beside it from the current one. A
          // seat missing from the trailing players counts as 0.
          const streak = painted.players[seat]?.streak ?? 0;
          return (
            <li key={seat} class={classes(seat === cur && 'up')}>
              <span>
                <Fit>{name.toUpperCase()}</Fit>
              </span>
              {streak > 1 && <i>{`×${streak}`}</i>}
              <b>
                <Instant>{grouped(score)}</Instant>
              </b>
            </li>
          );
        })}
      </ol>
    </section>
  );
}

function Targets({ state: { wave }, flock }: { state: State; flock: Flock }) {
  const box = useRef<HTMLDivElement>(null);
  // Tells the flock where the target box ends, as a share of the window's height: a bottom edge at
  // 216 of 1080 pixels gives 0.2. The observer also reports once when it starts, which delivers
  // the first value. The outer div is rendered even for an empty wave, so the element is there
  // when this effect runs, once after mounting.
  useEffect(() => {
    const element = box.current;
    if (!element) return;
    const sizes = new ResizeObserver(() => flock.flyBelow(element.getBoundingClientRect().bottom / innerHeight));
    sizes.observe(element);
    return () => sizes.disconnect();
  }, []);
  return (
    <div ref={box} class="dk-targets">
      {wave.length > 0 && (
        <>
          <h2 class="pl-label">{wave.length > 1 ? 'HIT THESE NUMBERS' : 'HIT THIS NUMBER'}</h2>
          <ul>
            {wave.map(({ num, st }, place) => (
              <li key={`${place} ${num}`} class={st}>
                {num}
              </li>
            ))}
          </ul>
        </>
      )}
    </div>
  );
}

function Go({ state }: { state: State }) {
  const { darts, players, cur, wave } = useTrailing(state);
  // The factor for the next hit, not the last one, hence the 1 added: a streak of 2 shows
  // factorAt(3).
  const factor = factorAt(at(players, cur).streak + 1);
  return (
    <section class="pl-panel dk-go" aria-label="This go">
      <div>
        <h2 class="pl-label">Darts</h2>
        <p class="dk-pips" role="img" aria-label={`${darts} left`}>
          {range(1, VISIT_DARTS).map((dart) => (
            <i key={dart} class={classes(dart <= darts && 'left')} />
          ))}
        </p>
        <p class="dk-bar">
          {wave.some(({ st }) => st === 'fly') && <i style={{ scale: `${darts / VISIT_DARTS} 1` }} />}
        </p>
      </div>
      <div>
        <h2 class="pl-label">Streak</h2>
        <b class={classes(factor > 1 && 'gold')}>{`x${factor}`}</b>
      </div>
      <div>
        <h2 class="pl-label">Last dart</h2>
        <b>
          <Instant>{state.lastHit}</Instant>
        </b>
      </div>
    </section>
  );
}

/**
 * Both shades have a lit and an unlit colour, so the board's pattern stays visible on a target
 * number.
 */
function bedFill({ segment, dark }: Bed, numbers: readonly number[]): string {
  if (numbers.includes(segment)) return dark ? '#d9a533' : '#f2c14e';
  return dark ? '#11151d' : '#1b212c';
}

export function Hud({ page, flock, state }: { page: Page; flock: Flock; state: State }) {
  const { round, visitNo, visitHits, wave } = state;
  // Just the ducks still flying, so a number goes dark on the board once its duck is hit or gone.
  const numbers = wave.filter(({ st }) => st === 'fly').map(({ num }) => num);
  return (
    <div class="pl-hud dk-hud">
      <Hunters state={state} />
      <Targets state={state} flock={flock} />
      <Trailing>
        <section class="pl-panel dk-round">
          <h2 class="pl-label">Round</h2>
          <b>{`${round}/${ROUNDS}`}</b>
          <small>{`GO ${visitNo + 1} · HITS ${visitHits}/${VISIT_DARTS}`}</small>
        </section>
      </Trailing>
      <Go state={state} />
      <Tools page={page} />
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => bedFill(bed, numbers)}
          numberFill={(segment) => (numbers.includes(segment) ? '#f2c14e' : '#ffffff40')}
        />
      </Trailing>
    </div>
  );
}
