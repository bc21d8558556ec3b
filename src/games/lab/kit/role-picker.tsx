import './role-picker.css';
import type { ComponentChildren } from 'preact';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { SheetButton } from '../../../ui/sheet';
import type { GameAction, KitContext, LabState } from './types';

interface RoleCard {
  name: string;
  hint: string;
  color: string;
  /** In its disc; the name's initial unless given. */
  sign?: ComponentChildren;
  /** The names of those who have it already, and how many may. */
  holders: readonly string[];
  places: number;
  /** The step that takes it, but for the `seat`. */
  action: GameAction;
}

interface RolePickerProps<State extends LabState> {
  ctx: Pick<KitContext<State>, 'act' | 'sfx'>;
  kicker: string;
  /** Whose turn to choose it is. */
  picker: { name: string; color: string };
  cards: readonly RoleCard[];
  seats: readonly { name: string; color: string; role?: string; on: boolean }[];
  /** Gives everybody else one. */
  rest: { label: string; action: GameAction };
}

/** Where a team's players take their roles or stations, one after another. It goes into the HUD's `layer`. */
export function RolePicker<State extends LabState>(props: RolePickerProps<State>) {
  const { ctx, kicker, picker, cards, seats, rest } = props;
  const seat = seats.findIndex(({ on }) => on);
  const firstFree = cards.find(({ holders, places }) => holders.length < places);
  const take = ({ holders, places, action }: RoleCard) => {
    const full = holders.length >= places;
    ctx.sfx(full ? 'buzz' : 'click');
    if (!full) ctx.act({ ...action, seat });
  };
  // Everybody's cards are new ones, so a doubled tap or Enter chooses for one player only.
  return (
    <section key={seat} class="pl-sheet center lk-roles">
      <div class="pl-stack">
        <p class="pl-kicker">{kicker}</p>
        <h1 class="pl-title" style={{ color: picker.color }}>
          {picker.name}
        </h1>
        <div class="lk-role-cards" style={{ '--cards': cards.length }}>
          {cards.map((card) => {
            const { name, hint, color, sign = name[0], holders, places } = card;
            const taken = `${holders.length}/${places}`;
            return (
              <button
                key={name}
                type="button"
                class={classes('lk-role', holders.length >= places && 'full')}
                style={{ '--tint': color }}
                data-main={card === firstFree || undefined}
                onClick={() => take(card)}
              >
                <i>{sign}</i>
                <b>{name}</b>
                <span>{hint}</span>
                <small>{dotted(holders.join(', ') || 'Nobody yet', taken)}</small>
              </button>
            );
          })}
        </div>
        <div class="lk-role-seats">
          {seats.map(({ name, color, role, on }, seat) => (
            <span key={seat} class={classes(on && 'on')} style={{ '--tint': color }}>
              {dotted(name, role)}
            </span>
          ))}
        </div>
        <div class="pl-actions">
          <SheetButton
            label={rest.label}
            onClick={() => {
              ctx.sfx('click');
              ctx.act(rest.action);
            }}
          />
        </div>
      </div>
    </section>
  );
}
