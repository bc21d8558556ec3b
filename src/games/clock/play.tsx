/*
 * Draws the play screen of round the clock: the ring of numbers, the current aim, the visit's
 * darts and a card for each player. Play first passes the state through useCalled, so a finished
 * visit stays with its thrower for a moment. Parts wrapped in Trailing or read through useTrailing
 * follow in their own time, while those in Instant are marked out from them.
 */
import './clock.css';
import type { ComponentChildren } from 'preact';
import { angleOf, BED_RADIANS, BOARD_ORDER, pointAt, sectorPath } from '../../common/board';
import { shotLabel } from '../../common/dart';
import { hyphenated } from '../../common/names';
import { percent } from '../../common/numbers';
import { counted } from '../../common/wording';
import { classes } from '../../ui/classes';
import { Fit } from '../../ui/fit';
import { Instant, Trailing, useTrailing } from '../../ui/trailing';
import { VisitSlots } from '../../ui/visit-slots';
import { useCalled } from '../classic/called';
import { BULL_TARGET, type ClockState, type Player, thrower } from './logic';
import meta from './meta.json';

const RING_PREFIX = { Singles: '', Doubles: 'D', Trebles: 'T' };

export const targetLabel = (target: number): string => (target === BULL_TARGET ? 'BULL' : String(target));

/**
 * Numbers below the target are marked as passed and the target itself as current. At 21 the centre
 * lights up, and at 22 nothing is current any more.
 */
export function Ring({ target }: { target: number }) {
  return (
    <svg class="clock-ring" viewBox="-110 -110 220 220" aria-hidden="true">
      <circle class="rim" r="108" />
      {BOARD_ORDER.map((number) => {
        const angle = angleOf(number);
        // Radius 92 puts the number inside its sector, which spans 74 to 106. The y is negated
        // below because SVG counts it downwards.
        const { x, y } = pointAt(92, angle);
        return (
          <g key={number} class={classes('number', number === target && 'now', number < target && 'passed')}>
            <path d={sectorPath(74, 106, angle - BED_RADIANS / 2, angle + BED_RADIANS / 2)} />
            <circle cx={x} cy={-y} r={number === target ? 9.5 : 7.5} />
            <text x={x} y={-y} dy="0.35em">
              {number}
            </text>
          </g>
        );
      })}
      <circle class={classes('centre', target === BULL_TARGET && 'now')} r="74" />
    </svg>
  );
}

function Card({ player, up }: { player: Player; up: boolean }) {
  // The count and the bar use these trailing values, while the large target reads `player`
  // directly.
  const { darts, done, target } = useTrailing(player);
  // Targets already cleared out of 21: on target 8 that is 7 of 21, a third. A player waiting for
  // the bull has 20 of 21, and only finishing fills the bar.
  const progress = done ? 100 : percent(target - 1, BULL_TARGET);
  return (
    <div class={classes('pl-panel clock-card', up && 'up')}>
      <Fit>{hyphenated(player.name)}</Fit>
      <strong>
        <Instant>{player.done ? '✓' : targetLabel(player.target)}</Instant>
      </strong>
      <span class="pl-label">{counted(darts, 'dart')}</span>
      <div class="clock-bar">
        <i style={{ width: `${progress}%` }} />
      </div>
    </div>
  );
}

export function Play({ state: newest, children }: { state: ClockState; children: ComponentChildren }) {
  const state = useCalled(newest);
  // While a visit lingers, the seat is the held one but the players are the newest. If the third
  // dart hits 7, the same thrower is shown, already aiming for 8.
  const { name, target } = thrower(state);
  const lit = useTrailing(state.cur);
  // The bull has no prefix in any mode. Text over two characters gets the smaller `long` look, so
  // D20 has it and D7 does not.
  const aim = target === BULL_TARGET ? 'BULL' : RING_PREFIX[state.mode] + target;
  // The aim's key below joins seat and aim, so it is mounted anew even when the next player has
  // the same target: "0 7" becomes "1 7".
  return (
    <main class="pl-hud clock">
      <header class="clock-top">
        <Trailing>
          <p class="pl-kicker">
            {meta.title.toUpperCase()} · {state.mode.toUpperCase()}
          </p>
          <h1>
            Round {state.round}
            {state.closing && ' · last round'}
          </h1>
        </Trailing>
      </header>
      <div class="clock-face">
        <Trailing>
          <Ring target={target} />
        </Trailing>
        <div class="clock-centre">
          <Trailing>
            <p>{`${name.toUpperCase()}\u00a0· AIM FOR`}</p>
          </Trailing>
          <strong key={useTrailing(`${state.cur} ${aim}`)} class={classes('clock-aim', aim.length > 2 && 'long')}>
            <Instant>{aim}</Instant>
          </strong>
          <VisitSlots
            darts={state.visit.map(({ dart, hit }) => ({ label: shotLabel(dart), look: hit ? 'hit' : 'miss' }))}
          />
        </div>
      </div>
      <div class={classes('clock-cards', state.players.length > 4 && 'tight')}>
        {state.players.map((player, seat) => (
          <Card key={seat} player={player} up={seat === lit} />
        ))}
      </div>
      {children}
    </main>
  );
}
