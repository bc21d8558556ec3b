/*
 * Builds the figures around the picture. What is to be thrown at comes from the state, so the next
 * call shows at once, while points, lives and saved patients come from the view and wait until
 * their event has been played. While nobody has won, the large figures are those of the player to
 * throw.
 */
import { dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { current } from './logic';
import { ACCENT, KIND_COLOR, KIND_LABEL, MODE_LABEL } from './looks';
import type { BuzzRule, Part, WardState } from './state';
import type { WardView } from './view';

/** What to keep away from. */
function edge({ kind, n, any }: Part, rule: BuzzRule): string {
  const shaky = rule === 'shaky';
  // Asked before the kind, because a part that takes either bull also has a kind and would get the
  // wrong hint from the lines below.
  if (any) return shaky ? 'either bull counts · any single buzzes' : '25 or bullseye both count';
  if (kind === 'S') return shaky ? 'Shaky Hands: any other single buzzes' : 'single, double or treble all count';
  if (kind === 'OB') return shaky ? 'Shaky Hands: any other single buzzes' : 'bullseye counts too';
  // Singles and the outer bull are dealt with by now, so what is left needs a double, a treble or
  // the bullseye.
  if (shaky) return 'Shaky Hands: any single buzzes';
  return kind === 'B' ? 'the 25 buzzes' : `single ${n} buzzes`;
}

export function hud(state: WardState, view: WardView): HudModel {
  const { mode, parts, patientNo, players, cur, over, rule } = state;
  const part = current(state);
  // With 3 of 8 out the header says part 4. With all 8 out it stays at 8, which is what the
  // minimum below is for.
  const out = parts.filter((one) => one.out).length;
  // In the end the figures are the winner's, like the header.
  const seat = state.winner ?? cur;
  // Taken from the view, so a heart goes with its buzz and not before.
  const figures = view.players[seat];
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: dotted(
        MODE_LABEL[mode],
        `PATIENT\u00a0${patientNo}`,
        `PART\u00a0${Math.min(out + 1, parts.length)}\u00a0OF\u00a0${parts.length}`,
      ),
    },
    pills: players.map(({ name }, seat) => ({
      k: [<span class="rz-name">{name}</span>, view.players[seat]?.out ? ' · OFF' : ` ♥${view.players[seat]?.lives}`],
      v: view.scores[seat],
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: part
      ? {
          k: dotted(part.name, KIND_LABEL[part.kind]),
          text: dotted(`${part.tag} lifts it out (+${part.pts})`, edge(part, rule)),
        }
      : undefined,
    tiles: [
      // For screens that have no room for the call's card.
      ...(part ? [{ k: <span class="rz-aim">Aim</span>, v: part.tag, color: KIND_COLOR[part.kind] }] : []),
      { k: 'Lives', v: figures?.out ? 'OFF' : `♥ ${figures?.lives}` },
      ...(mode === 'party' ? [] : [{ k: 'Saved', v: view.saved }]),
    ],
    readout: { k: 'Points', v: view.scores[seat], color: ACCENT },
  };
}
