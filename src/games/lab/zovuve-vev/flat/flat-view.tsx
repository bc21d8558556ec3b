/*
 * Draws the whole game as one SVG harbour beside the board, for play without the 3D scene. The
 * state supplies the rule, team and medal, while the view supplies the light shown so far and the
 * current bustle, so the picture can lag behind the score. SVG paints in document order, which
 * puts the beam behind boats, quay and tower, and the sparks on top.
 */
import { classes } from '../../../../ui/classes';
import { Confetti } from '../../kit/confetti';
import { BOATS } from '../logic';
import type { BeamState } from '../state';
import { type BeamView, GOLD, MEDAL_LOOK, medalTitle, sumOf } from '../view';
import { BoardPicture } from './board-picture';
import { Beam, Boats, Dusk, Lighthouse, Paints, Quay, Sparks } from './harbour';
import { Seal } from './seal';
import { TeamBars } from './team-bars';

/**
 * These elements take no props, so they are built once; handing the renderer the same object each
 * time lets it skip comparing them.
 */
const DUSK = <Dusk />;
const PAINTS = <Paints />;
const QUAY = <Quay />;
const SEAL = <Seal />;
const BEAM = <Beam />;
/** The title is as large as fits. */
const TITLE = { width: 500, most: 62, letter: 0.72 };

/** What the numbers of this round must be, and why the last one was right or wrong. */
function Card({ state, view }: { state: BeamState; view: BeamView }) {
  // The key on the card's group is the title, so a new title builds a new group instead of
  // changing the old one.
  const { rule, working, medal, boats, visitDart } = state;
  const { last, party, total } = view;
  const title = party ? medalTitle(medal) : rule.title;
  // Up to 11 letters keep the full 62; a title of 20 gets 500 / (0.72 * 20), about 34.7.
  const size = Math.min(TITLE.most, TITLE.width / (TITLE.letter * title.length));
  // Needs a dart in the present visit, or the previous team's sum would stay up after the turn.
  const sum = working && visitDart > 0 && last && !party && sumOf(last);
  const lines = party ? [`${total} light`, `${boats} of ${BOATS} boats home`] : sum ? [last.reason, sum] : [];
  // Depends on the setting and not on the lines, so the card keeps its height before the first
  // dart of a visit.
  const height = working || party ? 178 : 112;
  return (
    <g class="bb-card" key={title} transform="translate(588 0)">
      <rect x="-268" width="536" height={height} rx="20" fill="#6b4126" />
      <rect x="-258" y="10" width="516" height={height - 20} rx="13" fill="#15346a" stroke="#f2c14e" stroke-width="4" />
      <text class="k" y="38">
        {party ? 'HARBOUR PARTY' : 'THIS ROUND'}
      </text>
      <text class="title" y={70 + 0.36 * size} font-size={size}>
        {title}
      </text>
      {lines.filter(Boolean).map((line, place) => (
        <text key={place} class="why" y={127 + 29 * place}>
          {line}
        </text>
      ))}
    </g>
  );
}

export function FlatView({ state, view }: { state: BeamState; view: BeamView }) {
  const { players, team, over, medal, hint } = state;
  const { bustle, party, total, light } = view;
  // The bustle's id is the key of the beam and seal groups: each new bustle mounts them afresh, so
  // CSS animations in them start from the beginning.
  return (
    <div class={classes('lk-duo board-last bb-flat', hint && 'hint', party && 'party', bustle?.kind)}>
      <svg class="bb-harbour" viewBox="0 0 856 610" aria-hidden="true">
        {PAINTS}
        {DUSK}
        <g key={`beam ${bustle?.id}`}>{BEAM}</g>
        <Boats view={view} />
        {QUAY}
        <Lighthouse state={state} view={view} />
        <text class="bb-total" x="132" y="84">
          {total}
        </text>
        <g key={`seal ${bustle?.id}`} transform="translate(282 596) scale(.8)">
          {SEAL}
        </g>
        <g transform="translate(342 478)">
          <TeamBars teams={players} light={light} active={over ? undefined : team} />
        </g>
        <Card state={state} view={view} />
        <Sparks view={view} />
      </svg>
      <BoardPicture state={state} view={view} />
      {party && <Confetti color={medal ? MEDAL_LOOK[medal].color : GOLD} />}
      {bustle?.kind === 'medal' && <Confetti key={bustle.id} color={bustle.color} />}
    </div>
  );
}
