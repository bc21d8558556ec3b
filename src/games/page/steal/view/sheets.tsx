/*
 * Draws the three sheets around a game of steal: the setup before it, the result after it and the
 * rules. They keep no state of their own. Setup writes the player count and names through the
 * game's line-up, and the pace through the game itself. End works out its rows from the state with
 * `standings` and words them with the helpers from words.ts, while the evening's leaders come from
 * a signal on the display. Buttons call back into the game, apart from the one on Help, which just
 * clears the display's `helpOpen`.
 */
import { range } from '../../../../common/numbers';
import { counted } from '../../../../common/wording';
import { Chips } from '../../../../ui/chips';
import { Field, NameFields, Sheet, SheetButton } from '../../../../ui/sheet';
import { GoOnButton } from '../../../bridge/go-on';
import type { Game } from '../game';
import { standings } from '../logic';
import meta from '../meta.json';
import { label, money } from '../money';
import type { StealStanding, StealState } from '../state';
import type { Leader } from '../tonight';
import { COLORS, howEnded, winnersOf, winnerTitle } from '../words';

/**
 * The first of each pair is the value handed to `setPace`, the second is what the chip shows.
 */
const PACES = [
  ['normal', 'Normal'],
  ['quick', 'Quick'],
] as const;

/**
 * Seats count from 0 and badges from 1, so seat 0 reads "1" on the first of `COLORS`.
 */
const Swatch = ({ seat }: { seat: number }) => (
  <span class="pl-badge st-swatch" style={{ background: COLORS[seat] }}>
    {seat + 1}
  </span>
);

/**
 * The choice of player counts runs from 1 to the length of `COLORS`, which gives each seat a
 * colour of its own. A game online shows no START button, but the hint about the bull stays.
 */
export function Setup({ game }: { game: Game }) {
  const { lineUp, online } = game;
  return (
    <Sheet
      kicker={`PLIX Games presents · ${meta.min}–${meta.max} players`}
      title={<img class="st-logo" src="../assets/phone/logo-steal.webp" alt={meta.title} />}
      lede={meta.setup}
    >
      <Field label="Players">
        <Chips
          numeric
          options={range(1, COLORS.length).map((count) => [count, String(count)] as const)}
          current={lineUp.count.value}
          set={(count) => (lineUp.count.value = count)}
        />
        <NameFields
          names={lineUp.typed}
          rename={(seat, name) => lineUp.rename(seat, name)}
          badge={(seat) => <Swatch seat={seat} />}
        />
      </Field>
      <Field label="Pace">
        <Chips options={PACES} current={game.pace.value} set={(pace) => game.setPace(pace)} />
      </Field>
      <div class="pl-actions">
        {!online && <SheetButton label="START" onClick={() => game.start()} />}
        <span class="pl-hint">Or throw the bull to start</span>
      </div>
    </Sheet>
  );
}

/**
 * Empty parts drop out before the join, so no separator is left dangling. End passes an empty name
 * because the row already shows it, and a standing without a result then comes out as an empty
 * string.
 */
const nameAnd = ({ name, result }: StealStanding): string =>
  [name, howEnded(result), result && `their box held ${label(result.ownHeld)}`].filter(Boolean).join(' · ');

/**
 * Ranks are positions in the list, which must therefore arrive sorted. The name is the row's key,
 * so two leaders may not share one.
 */
const Leaderboard = ({ leaders, titled }: { leaders: readonly Leader[]; titled: boolean }) => (
  <div class="st-tonight">
    {titled && <h2 class="pl-label">Tonight’s leaderboard</h2>}
    <ol>
      {leaders.map(({ name, games, total }, index) => (
        <li key={name}>
          <i>{index + 1}</i>
          <b>{name}</b>
          <small>{counted(games, 'game')}</small>
          <span>{money(total)}</span>
        </li>
      ))}
    </ol>
  </div>
);

/** Stands in for the studio, where there is none. */
const Won = ({ box }: { box: number }) => (
  <div class="st-box st-won" aria-hidden="true">
    <i />
    <b>{box}</b>
  </div>
);

export function End({ game, state }: { game: Game; state: StealState }) {
  // The badge shows `placed`, which level players share, while the `first` style goes by position:
  // in a draw one row alone gets it.
  const rows = standings(state);
  const winners = winnersOf(rows);
  // In a draw the first winner stands for the others. The amount is the same for them, but the box
  // and the way it ended are this player's own.
  const [winner] = winners;
  const leaders = game.display.leaders.value;
  // Without a winner or a result this is an empty string, and the prize line shows just the
  // amount.
  const how = howEnded(winner?.result ?? null);
  return (
    <Sheet
      center
      aside={
        <>
          {!game.stage.scene.value && winner?.result && <Won box={winner.result.box} />}
          <Leaderboard leaders={leaders} titled={leaders.length > 1 || rows.length > 1} />
        </>
      }
      kicker={`${meta.title} · ${winners.length > 1 ? 'A draw' : 'Winner'}`}
      title={<span class="st-winner">{winnerTitle(rows)}</span>}
    >
      <p class="st-prize">
        <b>{money(winner?.amount ?? 0)}</b>
        {how}
      </p>
      <ol class="pl-results">
        {rows.map((row, index) => (
          <li key={row.seat} class={index === 0 ? 'pl-result first' : 'pl-result'}>
            <span class="pl-badge">{row.placed}</span>
            <b>
              {row.name}
              <small>{nameAnd({ ...row, name: '' })}</small>
            </b>
            <span>{money(row.amount)}</span>
          </li>
        ))}
      </ol>
      <div class="pl-actions">
        <GoOnButton label="PLAY AGAIN" note="Throw the bull" onClick={() => game.start()} />
        {!game.online && <SheetButton ghost label="NEW GAME" note="Back to setup" onClick={() => game.backToSetup()} />}
      </div>
    </Sheet>
  );
}

/**
 * These are fixed texts: the three darts and the 30 seconds don't follow the constants in the code
 * and have to be changed along with them. Each line is also its own key in the list, so no two may
 * be the same.
 */
const RULES = [
  'Throw one dart at any number to pick your box. It goes on the stand, sealed.',
  'Then three darts a visit open the other boxes, in any ring. A miss, your own box or an open one opens nothing.',
  'After every visit the banker rings. Hit the left half of the board to accept, the right half or the bull to decline, or use the buttons. No answer in 30 seconds declines. If you take the money, your game ends and your box is opened; against the computer, that ends the game for everyone.',
  'With two boxes left, hit the other one to steal it, or your own to stay with it.',
];

export function Help({ game }: { game: Game }) {
  return (
    <div class="st-help">
      <Sheet kicker="How to play" title={meta.title}>
        <ol>
          {RULES.map((rule) => (
            <li key={rule}>{rule}</li>
          ))}
        </ol>
        <p class="pl-lede">
          Everybody plays at the one wall, in turn: a box that anyone opens is gone for all of you, and no two can hold
          the same one.
        </p>
        <div class="pl-actions">
          <SheetButton closes label="BACK TO THE GAME" onClick={() => (game.display.helpOpen.value = false)} />
        </div>
      </Sheet>
    </div>
  );
}
