/*
 * Draws the panel beside the patient: a card with the board, the called part and the thrower's
 * lives, and below it the tray of parts already out. What is called comes from the state and is
 * there at once, while lives and tray come from the view and change only when their event is
 * played.
 */
import { dotted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { nameOf } from '../../kit/players';
import { current } from '../logic';
import { KIND_COLOR, KIND_LABEL } from '../looks';
import type { WardState } from '../state';
import type { WardView } from '../view';
import { PartIcon } from './pictures';
import { TargetBoard } from './target-board';

/**
 * Beyond this, a row of hearts gives way to a single heart with a number.
 */
const MOST_HEARTS = 8;
const CARD_ICON = 30;
const TRAY_ICON = 32;

function Hearts({ lives, max }: { lives: number; max: number }) {
  // Goes by the most a player can have, not by what is left, so the style doesn't switch as lives
  // are lost.
  if (max > MOST_HEARTS) return <span class="hearts">♥ × {lives}</span>;
  // With 2 of 3 lives this gives two full hearts and a hollow one. Lives must lie between 0 and
  // max, as repeat throws on a negative count.
  return (
    <span class="hearts">
      {'♥'.repeat(lives)}
      <i>{'♡'.repeat(max - lives)}</i>
    </span>
  );
}

/**
 * The same line twice, for the styles to treat differently. A pathLength of 100 lets dashes be
 * given as hundredths of the line, however wide it is stretched.
 */
const Trace = () => (
  <svg class="trace" viewBox="0 0 200 30" preserveAspectRatio="none" aria-hidden="true">
    {['flat', 'beat'].map((look) => (
      <path
        key={look}
        class={look}
        pathLength="100"
        d="M0 18h46l5-5 5 5h6l5-15 7 25 5-10h39l5-5 5 5h6l5-15 7 25 5-10h54"
      />
    ))}
  </svg>
);

function Card({ state, view }: { state: WardState; view: WardView }) {
  const part = current(state);
  const player = view.players[state.cur];
  // With no player in this seat max falls back to 0, and the thrower's block is left out below.
  const { max = 0 } = state.players[state.cur] ?? {};
  return (
    <div class="rz-card">
      <div class="rz-board">
        <TargetBoard part={part} rule={state.rule} />
      </div>
      <div class="rz-facts">
        {part ? (
          <div class="target" style={{ '--kind': KIND_COLOR[part.kind] }}>
            <small>{dotted(KIND_LABEL[part.kind], `${part.pts} pts`)}</small>
            <span>
              <PartIcon id={part.id} size={CARD_ICON} />
              {part.name}
            </span>
            <strong>
              <Fit>{part.tag}</Fit>
            </strong>
          </div>
        ) : (
          <div class="target">
            <small>{state.how === 'saved' ? 'All done' : 'Everyone is off the ward'}</small>
          </div>
        )}
        {player && part && (
          <div class="thrower">
            <small>{nameOf(state, state.cur)}</small>
            {player.out ? <small class="off">OFF THE WARD</small> : <Hearts lives={player.lives} max={max} />}
          </div>
        )}
        <Trace />
      </div>
    </div>
  );
}

function Tray({ view }: { view: WardView }) {
  // Keeps the order of the patient's parts, not the order in which they came out. The data-tray
  // mark on each entry is where the flight looks for its landing place.
  const out = view.parts.filter((part) => part.out);
  const { moment } = view;
  return (
    <div class="rz-tray">
      <small>
        PATCHED UP · {out.length}/{view.parts.length}
      </small>
      <div>
        {out.map(({ id }) => (
          <span key={id} data-tray={id} class={classes(moment?.kind === 'lifted' && moment.part === id && 'arrives')}>
            <PartIcon id={id} size={TRAY_ICON} />
          </span>
        ))}
      </div>
    </div>
  );
}

export const Panel = (props: { state: WardState; view: WardView }) => (
  <aside class="rz-panel">
    <Card {...props} />
    <Tray view={props.view} />
  </aside>
);
