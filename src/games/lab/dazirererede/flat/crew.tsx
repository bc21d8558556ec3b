/*
 * Draws the battering ram with two soldiers of each team at their own end. The soldiers are drawn
 * once, facing right, and a team's whole group is mirrored by its heading. The view decides a pose
 * class for each team, and the id of the current effort is part of the group's key, so every new
 * effort builds the groups anew. The shapes hold no timing; they only offer classes for the
 * stylesheet to move.
 */
import type { ComponentChildren } from 'preact';
import { classes } from '../../../../ui/classes';
import { heading, TEAMS } from '../logic';
import type { Team } from '../state';
import { TEAM_CLASS } from '../track';
import type { GateView } from '../view';
import { Layer } from './layer';

/**
 * Places are for a team with heading 1, left of the ram's centre at 0. With heading -1 the group's
 * scale turns -118 into 118. The x is also the key, so two soldiers can't share one.
 */
const SOLDIERS = [
  { x: -118, skin: '#f2b892', beard: '#b5562a' },
  { x: -182, skin: '#b97a55', beard: '#2e2024' },
];

/**
 * Two nested groups are needed, because a CSS transform on an element replaces its transform
 * attribute. The outer one holds the place and the inner one is free to move, with the joint at
 * its own origin.
 */
const limb = (x: number, y: number, look: string, shape: ComponentChildren) => (
  <g transform={`translate(${x} ${y})`}>
    <g class={look}>{shape}</g>
  </g>
);

/**
 * Drawn from the hip down: 28 of leg and half of the 12 wide stroke make 34, so a hip at -34 puts
 * the sole on the ground.
 */
const LEG = <path fill="none" stroke="#37283a" stroke-width="12" d="M0 0v28h8" />;

/** Faces right, with its feet on the origin. */
function Soldier({ skin, beard }: { skin: string; beard: string }) {
  const arm = (
    <>
      <path stroke="#aeb4c2" stroke-width="11" d="M0 0l24 8" />
      <circle cx="29" cy="10" r="7" fill={skin} />
    </>
  );
  // Later shapes cover earlier ones, so the arm comes last to lie over the body, and the helmet
  // follows the head and the plume.
  return (
    <g class="soldier" stroke-linecap="round" stroke-linejoin="round">
      {limb(-8, -34, 'leg', LEG)}
      {limb(7, -34, 'leg front', LEG)}
      <path class="cloth" d="M-17-70q17-12 34 0 7 20 5 44h-44q-2-24 5-44z" />
      <path stroke="#4a2a1e" stroke-width="7" stroke-linecap="butt" d="M-22-41h44" />
      <path fill="#ffd36b" d="M8-46h9v10H8z" />
      <circle cx="3" cy="-84" r="16" fill={skin} />
      <path fill={beard} d="M-9-84q6 8 28 5 1 18-14 16-14-3-14-21z" />
      <circle cx="19" cy="-83" r="4.5" fill={skin} />
      <circle cx="11" cy="-87" r="2.3" fill="#22161c" />
      <path class="cloth" d="M2-106q-8-16-26-4 12 0 18 10z" />
      <path fill="#d5dae4" d="M-14-92a17 17 0 0 1 34 0z" />
      <path stroke="#8d94a6" stroke-width="5" d="M-19-92h44" />
      {limb(0, -64, 'arm', arm)}
    </g>
  );
}

/**
 * Made for the right end of the log. It starts at 128 while the log runs to 134, so the two
 * overlap without a gap. RAM draws it a second time, mirrored.
 */
const RAM_HEAD = (
  <g>
    <path fill="#9aa1b3" d="M128-172q34-10 52 10l24 20q6 16-10 22l-66 6z" />
    <path fill="#666d82" d="M128-130l76-8q2 14-10 18l-66 6z" />
    <circle cx="178" cy="-148" r="4" fill="#22161c" />
    <path
      fill="none"
      stroke="#ffd36b"
      stroke-width="11"
      stroke-linecap="round"
      d="M166-168a25 25 0 1 0-14 38 13 13 0 0 0-4-24"
    />
  </g>
);

/**
 * The tyre's radius of 31 and half of its stroke of 4 make 33, the height of the hub, so the wheel
 * just touches the ground at 0.
 */
const wheel = (x: number) =>
  limb(
    x,
    -33,
    'wheel',
    <>
      <path stroke="#d9995a" stroke-width="6" d="M-28 0h56M-14-24l28 48M14-24l-28 48" />
      <circle r="26" fill="none" stroke="#b4713c" stroke-width="8" />
      <circle r="31" fill="none" stroke="#2c2630" stroke-width="4" />
      <circle r="7" fill="#2c2630" />
    </>,
  );

/**
 * The log, its ropes and both heads share one group, so they move together while the frame, roof
 * and wheels stay. The roof is drawn after them and covers the upper ends of the ropes.
 */
const RAM = (
  <g>
    <ellipse rx="205" ry="6" fill="#2a1420" opacity=".35" />
    <path fill="none" stroke="#5c3526" stroke-width="13" d="M-78-50l14-150M78-50L64-200M-72-60L68-130M72-60L-68-130" />
    <g class="log">
      <path stroke="#2c2630" stroke-width="5" stroke-dasharray="7 2" d="M-92-205v45M92-205v45" />
      <path fill="#a8652f" d="M-134-167h268v48h-268z" />
      <path fill="#d08c4a" d="M-134-167h268v12h-268z" />
      <path stroke="#74411f" stroke-width="3" d="M-80-146h70M20-139h56M-60-131h60" />
      <path fill="#74411f" d="M-134-126h268v7h-268z" />
      <path stroke="#3d3744" stroke-width="13" d="M-92-169v52M92-169v52" />
      {RAM_HEAD}
      <g transform="scale(-1 1)">{RAM_HEAD}</g>
    </g>
    <path fill="#6b3a26" d="M-126-194l34-42H92l34 42z" />
    <path stroke="#8f5232" stroke-width="9" stroke-dasharray="21 3" d="M-96-227H98M-107-215h216M-119-203h240" />
    <path stroke="#ffd36b" stroke-width="6" stroke-linecap="round" d="M-126-193h252" />
    <path stroke="#74411f" stroke-width="8" stroke-linecap="round" d="M-168-54h336" />
    <path fill="#8f5232" d="M-92-66H92v24H-92z" />
    {wheel(-52)}
    {wheel(52)}
  </g>
);

const DUST = (
  <g class="dust">
    <circle cx="-214" cy="-12" r="17" />
    <circle cx="-240" cy="-22" r="12" />
    <circle cx="-150" cy="-8" r="11" />
  </g>
);

/**
 * A win goes first, because the view still names a turn then. The team on turn shows its own
 * effort, or stands ready. The other team braces against a heave but stays idle during a slip:
 * with turn 0 and a slip, team 0 gets slip and team 1 idle.
 */
function poseOf({ won, turn, effort }: GateView, team: Team): string {
  if (won) return won.team === team ? 'cheer' : 'slump';
  if (team === turn) return effort?.kind ?? 'ready';
  return effort?.kind === 'heave' ? 'brace' : 'idle';
}

/** The ram, with each team's soldiers at their own end of it. */
export function Crew({ view }: { view: GateView }) {
  const heaving = view.effort?.kind === 'heave';
  // A group's key goes from "0 4" to "0 5" with the next effort, and to "0 undefined" once the
  // effort is cleared. Each change makes new elements, which starts their CSS animations from the
  // beginning.
  return (
    <Layer look={classes('gc-crew', heaving && 'heaving')}>
      <g transform="scale(1.15)" style={{ '--heading': heading(view.turn) }}>
        {RAM}
        {TEAMS.map((team) => (
          <g
            key={`${team} ${view.effort?.id}`}
            class={classes(TEAM_CLASS[team], poseOf(view, team))}
            transform={`scale(${heading(team)} 1)`}
          >
            {DUST}
            {SOLDIERS.map(({ x, ...looks }) => (
              <g key={x} class="post" transform={`translate(${x} 0)`}>
                <Soldier {...looks} />
              </g>
            ))}
          </g>
        ))}
      </g>
    </Layer>
  );
}
