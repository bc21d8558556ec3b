/*
 * Builds the head-up display from the rules' state and the view of the show. Names, frame and
 * advice come from `state`, while scores and fallen pins come from `view`, so the figures do not
 * run ahead of the animation. The strip and the pin board are added only over a scene.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import type { Context } from './events';
import { Key, PinBoard, Strip } from './panels';
import { ALL, clearingShot, numbersFor } from './pins';
import type { LanesState } from './state';
import type { LanesView } from './view';

/**
 * With more players than this the pills are dropped altogether, not cut short.
 */
const MOST_PILLS = 3;

function aim({ phase, standing }: LanesState): HudModel['aim'] {
  if (phase === 'rolloff') {
    return { k: 'ROLL-OFF', text: 'One dart: most pins wins. Any treble or the bullseye takes all ten' };
  }
  // A full rack has fixed advice, so `clearingShot` is asked only about what is left of one.
  if (standing.length === ALL.length) return { text: 'Double 1 or 11, or any treble, is a STRIKE' };
  const { pin, bed } = clearingShot(standing);
  // A pin can be hit by either of two numbers, and both are named.
  const numbers = numbersFor(pin).join(' or ');
  return {
    text: bed === 'single' ? `Single ${numbers} clears the lane` : `Double ${numbers}, or any treble, clears the lane`,
  };
}

export function hud(state: LanesState, view: LanesView, { flat }: Pick<Context, 'flat'>): HudModel {
  const { cur, phase, players, solo, frame, framesEach, dart } = state;
  const name = nameOf(state, cur);
  const rollOff = phase === 'rolloff';
  // Beside the winner's name stand the winner's figures.
  const told = state.winner ?? cur;
  // `dart` counts the throws already made, so after the first of three this reads 2.
  const left = `DARTS LEFT ${VISIT_DARTS - dart}`;
  // The frame tile is capped at `framesEach`, so a counter past the end does not read 11/10. The
  // pin readout is ten less the pins standing in the view, and goes to 0 for the winner's party.
  return {
    who: {
      name: solo && !rollOff ? name : `${name} to throw`,
      color: colorOf(state, cur),
      sub: rollOff
        ? 'ROLL-OFF · ONE DART · MOST PINS WINS'
        : dotted(`FRAME ${frame} OF ${framesEach}`, left, players[cur]?.bumpers && 'BUMPERS'),
    },
    pills:
      players.length > MOST_PILLS
        ? []
        : view.players.map(({ total }, seat) => ({
            k: nameOf(state, seat),
            v: total,
            color: colorOf(state, seat),
            on: seat === cur && !state.over,
          })),
    aim: aim(state),
    tiles: [
      { k: 'Frame', v: `${Math.min(frame, framesEach)}/${framesEach}` },
      { k: 'Score', v: view.players[told]?.total ?? 0 },
    ],
    readout: {
      k: rollOff ? 'Roll-off' : 'Pins down',
      v: view.party === 'win' ? 0 : ALL.length - view.standing.length,
      color: colorOf(state, told),
    },
    // The 2D picture has its own.
    ...(!flat && {
      side: !state.over && <Strip state={state} view={view} />,
      corner: !state.over && (
        <div class="tl-corner">
          <Key />
          <PinBoard state={state} />
        </div>
      ),
    }),
  };
}
