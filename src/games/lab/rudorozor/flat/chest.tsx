/*
 * Draws one chest for the flat view: title, wizard, box, the gems of its answer, the last cast,
 * the dials and a caption. What is shown comes from the view, which follows the events, while the
 * title, the rules in the caption and the next position come from the state. Much of the movement
 * hangs on element keys: a new key mounts a fresh element.
 */
import { range } from '../../../../common/numbers';
import { dotted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { runeColor, runeNamed } from '../runes';
import type { RuneState } from '../state';
import { Toast } from '../toast';
import {
  type ChestView,
  codeText,
  type Dial as DialView,
  givesSecond,
  NUMERALS,
  nextPosition,
  ownerName,
  type RuneView,
} from '../view';
import { GemMark, Glyph } from './signs';

/**
 * All four poses are in the page at once and the current one gets the class `on`, so a change of
 * pose needn't wait for a picture.
 */
const WIZARD = ['idle', 'look', 'cheer', 'slump'] as const;
const picture = (name: string): string => `./rudorozor-assets/${name}.webp`;

function Dial({ dial, next }: { dial: DialView; next: boolean }) {
  const { num, rune, mark, solved } = dial;
  // Shows the most exact thing known: the number, else the rune's glyph, else a dash for a miss
  // and a question mark for an open position. The stone's key joins number, rune and mark, so a
  // change to any of them mounts it anew. The hard space below keeps the name's line in place when
  // there is no rune.
  const face = num ?? (rune ? <Glyph of={rune} /> : mark === 'miss' ? '–' : '?');
  return (
    <li class={classes('ru-dial', mark, solved && 'solved', next && 'next')} style={{ '--rune': runeColor(rune) }}>
      <span key={`${num}${rune}${mark}`} class="ru-stone">
        {face}
      </span>
      {solved && (
        <i class="ru-star">
          <Glyph of="star" />
        </i>
      )}
      <small>{runeNamed(rune)?.name ?? '\u00a0'}</small>
    </li>
  );
}

function caption({ level, flickersOn }: RuneState, { open, code }: ChestView) {
  // The code needs both an open chest and a code in the view; until then the caption explains the
  // gems.
  if (open && code) return `The code: ${codeText(code)}`;
  const second = level === 'sorcerer' ? 'Warm' : 'Flicker';
  return (
    <>
      {level === 'sorcerer' && 'Exact numbers · '}
      <GemMark kind="glow" /> Glow
      {givesSecond({ level, flickersOn }) && (
        <>
          {' '}
          <GemMark kind="flicker" /> {second}
        </>
      )}
      {level === 'apprentice' && ' · ★ solved for good'}
    </>
  );
}

interface ChestProps {
  state: RuneState;
  chest: number;
  view: RuneView;
  thrown: number;
}

/** The chest that is being guessed, or the winner's, its wizard, and the guess as it stands. */
export function ChestPanel({ state, chest, view, thrown }: ChestProps) {
  // An answer of 1 glow and 2 flickers makes gems 1 to 3: gem 1 is the glow, the rest flickers,
  // with `nth` running from 0 to 2.
  const { chests, answer, wizard, over } = view;
  const shown = chests[chest];
  if (!shown) return null;
  const { dials, open } = shown;
  // In a duel each side has a chest of its own, so the chest's index doubles as the side's.
  const title = state.mode === 'coop' ? `LOCK ${NUMERALS[chest]} OF III` : ownerName(state, chest).toUpperCase();
  // Null matches no position, so once the game is over no dial is marked as next.
  const next = over ? null : nextPosition(state);
  return (
    <section class="ru-chest">
      <h2 class={classes(open && 'open')}>
        <Fit>{dotted(title, open && 'OPEN')}</Fit>
      </h2>
      <div key={chest} class={classes('ru-table', open && 'open')}>
        <div class="ru-wizard" key={wizard.id}>
          {WIZARD.map((act) => (
            <img key={act} src={picture(`wizard-${act}`)} alt="" class={classes(act === wizard.act && 'on')} />
          ))}
        </div>
        <div class="ru-box">
          {[false, true].map((is) => (
            <img
              key={String(is)}
              src={picture(is ? 'chest-open' : 'chest-shut')}
              alt=""
              class={classes(is === open && 'on')}
            />
          ))}
        </div>
        {answer && (
          <div key={answer.id} class="ru-answer">
            {range(1, answer.glows + answer.flickers).map((gem) => (
              <GemMark key={gem} kind={gem <= answer.glows ? 'glow' : 'flicker'} nth={gem - 1} />
            ))}
          </div>
        )}
      </div>
      <div class="ru-cast">
        <Toast cast={view.cast} thrown={thrown} />
      </div>
      <ol class="ru-dials">
        {dials.map((dial, pos) => (
          <Dial key={pos} dial={dial} next={pos === next} />
        ))}
      </ol>
      <p class="ru-caption">{caption(state, shown)}</p>
    </section>
  );
}
