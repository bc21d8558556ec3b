/*
 * Turns state and view into the texts and panels around the target. One model serves the choice of
 * roles, another the battle and its end. Aims, role hints and the next attack are worked out from
 * the state, while health, hearts, blocks and damage are taken from the view, so they change when
 * their events are shown. The hint under the name and the task in the aim line both ask
 * giftCounts, which keeps them in agreement.
 */
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import { RolePicker } from '../kit/role-picker';
import type { HudModel } from '../kit/types';
import { beastieOf, belchNext, MAX_BLOCKS, nextAttack, ROLE, ROLES, stompNums, weakNums } from './logic';
import type { BeastieState } from './state';
import { type BeastieView, type Context, CROSS, GREEN, roleOf, shortName } from './view';

/** "20, 6 and 19". */
function listed(numbers: readonly number[]): string {
  // An empty list gives an empty text, and a single number stands alone without "and".
  const last = numbers.at(-1) ?? '';
  return numbers.length > 1 ? `${numbers.slice(0, -1).join(', ')} and ${last}` : String(last);
}

/** In the Last Stand only damage counts, and the other roles' gifts come too late. */
const giftCounts = ({ players, cur, lastStand }: BeastieState): boolean =>
  !lastStand || players[cur]?.role === 'basher';

function task(state: BeastieState): string {
  // Has to come before the switch, or a Mender would still be promised a heal that the rules
  // refuse in the Last Stand. A Basher passes and reaches the default.
  if (!giftCounts(state)) return 'only damage counts now';
  switch (state.players[state.cur]?.role) {
    case 'warden':
      // The numbers run clockwise: in an opening with the first weak point on 20 and a zone five
      // wide this reads 2-17-3-19-7.
      return `Stomp Zone ${stompNums(state).join('-')}, or a bull for a block`;
    case 'lookout':
      return 'plain numbers become sore spots';
    case 'mender':
      // Asks the state's hearts, not the view's, because the text is about the dart to come.
      return state.hearts >= state.heartsMax ? 'hearts are full' : 'any dart on the board heals 1';
    default:
      return 'your damage is doubled';
  }
}

const aim = (state: BeastieState): string =>
  dotted(
    `Weak points glow on ${listed(weakNums(state))}`,
    state.sore.length > 0 && `sore spots ${state.sore.join(', ')}`,
    task(state),
  );

/** The beastie's health, and what it is up to. */
function HealthPanel({ state, view }: { state: BeastieState; view: BeastieView }) {
  const { over, maxHp } = state;
  // The bar is scaled by health over its maximum: 38 of 50 gives 0.76.
  const { hp, cross, stunned, lastStand } = view;
  // In the Last Stand the visit ends in a win or a loss, so the beastie has no further turn to
  // warn of.
  const threatens = !over && !lastStand;
  return (
    <div class={classes('ru-health', hp > 0 && 'lk-said', cross && 'cross')}>
      <div class="ru-bar">
        <i style={{ transform: `scaleX(${hp / maxHp})` }} />
        <b>{shortName(state.beastie)}</b>
        <strong>
          {hp} / {maxHp}
        </strong>
      </div>
      {hp > 0 && (
        <p>
          {lastStand && !over && <span class="alarm">LAST STAND</span>}
          {stunned && !over && <span class="calm">STUNNED · NO ATTACK</span>}
          {!stunned && threatens && belchNext(state) && <span class="belch">BIG BELCH NEXT TURN</span>}
          {cross && <span class="alarm">CROSS</span>}
          {threatens && <span>NEXT HIT {nextAttack(state)}</span>}
        </p>
      )}
    </div>
  );
}

export function Roles({ state, ctx }: { state: BeastieState; ctx: Context }) {
  // A card's action names no seat, so the rules give the role to the seat in pick. The count of
  // holders against roleCap tells the picker how many places are taken.
  const { players, roleCap, pick } = state;
  return (
    <RolePicker
      ctx={ctx}
      kicker={`PICK YOUR ROLE · UP TO ${roleCap} EACH`}
      picker={{ name: nameOf(state, pick), color: colorOf(state, pick) }}
      cards={ROLES.map((role) => ({
        ...ROLE[role],
        holders: players.filter((player) => player.role === role).map(({ name }) => name),
        places: roleCap,
        action: { type: 'pick', role },
      }))}
      seats={players.map(({ name, role }, seat) => ({
        name,
        color: colorOf(state, seat),
        role: role ? ROLE[role].name : undefined,
        on: seat === pick,
      }))}
      rest={{ label: 'AUTO-PICK THE REST', action: { type: 'autoRoles' } }}
    />
  );
}

export function hud(state: BeastieState, view: BeastieView): HudModel {
  const { phase, pick, cur, players, over, heartsMax } = state;
  if (phase === 'roles') {
    return {
      who: { name: 'Pick your roles', color: colorOf(state, pick), sub: beastieOf(state).name },
      aim: { k: 'ROLES', text: 'Tap a role card for each player' },
    };
  }
  const role = roleOf(state, cur);
  // The look follows the view's Last Stand, while the words follow the state's.
  return {
    look: classes('ru', view.lastStand && !over && 'ru-last'),
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: dotted(state.lastStand && 'LAST STAND', role.name, giftCounts(state) && role.hint),
    },
    pills: players.map(({ name }, seat) => ({
      k: name,
      v: view.dmg[seat],
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: { text: aim(state) },
    tiles: [
      { k: 'Hearts', v: `${view.hearts}/${heartsMax}` },
      { k: 'Blocks', v: `${view.blocks}/${MAX_BLOCKS}` },
    ],
    readout: { k: 'Beastie', v: view.hp, color: view.cross ? CROSS : GREEN },
    side: <HealthPanel state={state} view={view} />,
  };
}
