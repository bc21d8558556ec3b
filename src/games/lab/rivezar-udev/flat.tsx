/*
 * Draws the battle as flat markup: the beastie with hearts, block tokens and heroes on one side,
 * the target and its key on the other. What changes during play, such as hearts, blocks and the
 * running moment, comes from the view, while limits, players and the phase come from the game
 * state. While roles are being chosen just the beastie is shown.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { colorOf } from '../kit/players';
import { beastieOf, MAX_BLOCKS } from './logic';
import type { BeastieState } from './state';
import { TargetBoard } from './target';
import { type BeastieView, GREEN } from './view';

const ASSETS = './rivezar-udev-assets';
/**
 * From six players on, the row of heroes gets its crowded layout.
 */
const ROOMY = 5;
/**
 * The first entry of each pair serves both as the CSS class and as the kind that the legend's
 * filter tests.
 */
const KEY = [
  ['weak', 'WEAK 2/4/6'],
  ['near', 'NEXT TO 1'],
  ['sore', 'SORE ✚'],
  ['stomp', 'STOMP'],
] as const;

interface Props {
  state: BeastieState;
  view: BeastieView;
}

/**
 * Hearts are counted from 1, so with 11 of 12 left the first eleven are full and the twelfth is
 * empty.
 */
function Notice({ state, view }: Props) {
  return (
    <div class="ru-notice">
      <p class="ru-hearts" role="img" aria-label={`${view.hearts} of ${state.heartsMax} hearts`}>
        {range(1, state.heartsMax).map((heart) => (
          <i key={heart} class={classes(heart <= view.hearts && 'full')}>
            ♥
          </i>
        ))}
      </p>
      <p class="ru-blocks">
        BLOCKS
        {range(1, MAX_BLOCKS).map((block) => (
          <i key={block} class={classes(block <= view.blocks && 'held')} />
        ))}
      </p>
    </div>
  );
}

function Heroes({ state, view }: Props) {
  const { players, cur, over } = state;
  return (
    <div class={classes('ru-heroes', players.length > ROOMY && 'ru-crowd')}>
      {players.map(({ name, role }, seat) => (
        <figure
          key={seat}
          class={classes(seat === cur && !over && 'up', view.moment?.seat === seat && 'bashes')}
          style={{ '--tint': colorOf(state, seat), '--seat': seat }}
        >
          <img src={`${ASSETS}/${role ?? 'basher'}.webp`} alt="" />
          <figcaption>{name}</figcaption>
        </figure>
      ))}
    </div>
  );
}

/** The fete from the front, with the beastie's moments, and the board beside it. */
export function FlatView({ state, view }: Props) {
  // The moment's id is the key of the beastie's element: a new id rebuilds the element, so a CSS
  // animation on it starts again even for two equal blows.
  const { moment, cross, stunned, lastStand } = view;
  const { key, name } = beastieOf(state);
  // Returns before the heroes are drawn, as seats may still lack a role here.
  if (state.phase === 'roles') {
    return (
      <div class="lk-duo ru-flat">
        <div class="ru-beastie">
          <img src={`${ASSETS}/${key}.webp`} alt={name} />
        </div>
      </div>
    );
  }
  // The entry for neighbours needs the state's glow, and the whole key goes once the battle is
  // over.
  const legend = state.over ? [] : KEY.filter(([kind]) => kind !== 'near' || state.glow);
  return (
    <div class={classes('lk-duo board-last ru-flat', lastStand && 'dusk')}>
      <div class={classes('ru-green', moment?.kind)}>
        <Notice state={state} view={view} />
        <div key={moment?.id} class={classes('ru-beastie', cross && 'cross', stunned && 'stunned')}>
          <img src={`${ASSETS}/${key}.webp`} alt={name} decoding="sync" />
          {stunned && <b class="ru-zzz">Zzz</b>}
          {moment?.text && <b class="ru-blow">{moment.text}</b>}
        </div>
        <Heroes state={state} view={view} />
      </div>
      <div class="ru-target">
        <TargetBoard state={state} />
        <p class="ru-key">
          {legend.map(([kind, text]) => (
            <span key={kind} class={kind}>
              {text}
            </span>
          ))}
        </p>
      </div>
      {moment?.kind === 'beaten' && <Confetti color={GREEN} />}
    </div>
  );
}
