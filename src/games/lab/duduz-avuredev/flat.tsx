/*
 * Draws the night in two dimensions: the town with its sign and figures, and the dartboard whose
 * numbers serve as lamps. Lamps and the current moment come from the view, while the visit, the
 * need and the names come from the state. When foggy says the visit is hidden, lamp looks, glass
 * outlines, number sizes and counts are replaced by neutral ones that give nothing away. BoardSVG
 * draws the board itself and asks the callbacks in Board for colours and sizes.
 */
import { angleOf, pointAt } from '../../../common/board';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { BoardSVG } from '../kit/board-svg';
import { Confetti } from '../kit/confetti';
import { nameOf } from '../kit/players';
import { Dawn } from './dawn';
import { foggy } from './fog';
import { burns, litCount, MAX_WEBS, nightOf, visit, webCount } from './logic';
import { DARK, type Lamp, type LampState, LIT, SHIELD, WEB } from './state';
import { colorOf, GLASS, GOLD, type LampView, type Moment } from './view';

const ASSETS = './duduz-avuredev-assets';
/**
 * The first word of a pair is both the key and the CSS class of its span, so renaming a kind means
 * renaming its style too.
 */
const KEY = [
  ['lit', 'LIT'],
  ['shield', '◇ SHIELD'],
  ['dark', 'DARK'],
  ['web', '✳ COBWEB'],
] as const;

interface Look {
  fill: string;
  /** Doubles and trebles. */
  ring: string;
  sign?: string;
}

const LOOKS: Record<Lamp, Look> = {
  [DARK]: { fill: '#232b63', ring: '#303a7d' },
  [LIT]: { fill: '#f7b733', ring: '#ffd36b' },
  [SHIELD]: { fill: '#ffe39a', ring: '#fff3cf', sign: '◇' },
  [WEB]: { fill: '#70749a', ring: '#868ab0', sign: '✳' },
};
/**
 * One look for the whole board, so that neither colour nor sign tells a lit lamp from a dark one.
 */
const FOG: Look = { fill: '#7d83a8', ring: '#8d93b6', sign: '?' };
const INK = '#2a1a4a';

interface Props {
  state: LampState;
  view: LampView;
}

/** Wind from the Baron's bellows, or a spark at each lamp. */
function Flourish({ moment }: { moment: Moment }) {
  return (
    <g key={moment.id} class={`da-${moment.kind}`}>
      {moment.lamps.map((number, place) => {
        // The y from pointAt is negated wherever it is drawn, because SVG counts y downwards. A
        // gust's stroke starts at 0.16 of its radius, about 15 from the centre, and ends at 96.
        const { x, y } = pointAt(moment.kind === 'gust' ? 96 : 71, angleOf(number));
        // The lamp's place in the moment's list reaches the styles, so effects can follow one
        // another in that order.
        const style = { '--step': place };
        if (moment.kind === 'light') return <circle key={number} cx={x} cy={-y} r="17" style={style} />;
        // With a pathLength of 1, one dash rule in the styles fits strokes of whatever real
        // length.
        return <path key={number} d={`M${0.16 * x} ${-0.16 * y}L${x} ${-y}`} pathLength="1" style={style} />;
      })}
    </g>
  );
}

function Board({ state, view }: Props) {
  const fog = foggy(view);
  const lampAt = (number: number): Lamp => view.lamps[number - 1] ?? DARK;
  const lookOf = (number: number): Look => (fog ? FOG : LOOKS[lampAt(number)]);
  const cell = (number: number, zone: string) => {
    const { fill, ring, sign } = lookOf(number);
    // Glass shows as an outline, which the fog look does not cover, so fog has to be tested here
    // as well.
    const glazed = !fog && lampAt(number) === SHIELD;
    return {
      fill: zone === 'D' || zone === 'T' ? ring : fill,
      color: INK,
      ...(glazed ? { stroke: GLASS, sw: 1.7 } : { stroke: 'rgba(12,14,48,.75)', sw: 0.8 }),
      ...(zone === 'O' && { text: sign, size: 17 }),
    };
  };
  // False too once the plan has run out, as there is no visit then.
  const baronUp = visit(state)?.side === 'baron';
  // What the thrower is after stands out.
  const num = (number: number) => {
    const lit = burns(lampAt(number));
    if (fog) return { color: '#dfe3ff', size: 14 };
    // The two booleans agree when the Baron is up and the lamp burns, or when he is not and it
    // doesn't; those numbers get size 20. A cobwebbed lamp doesn't burn, so it is large for
    // Lamplighters.
    return { color: lit ? GOLD : '#b4bcf5', size: lit === baronUp ? 20 : 14 };
  };
  return (
    <BoardSVG rim="#0e1238" cell={cell} num={num} bull={(ring) => ({ fill: ring === 'B' ? '#c3a9ff' : '#7a52d8' })}>
      {view.moment && <Flourish moment={view.moment} />}
    </BoardSVG>
  );
}

/** The square at night with the Baron in it, and the board whose numbers are the lamps. */
export function FlatView({ state, view }: Props) {
  const { need, gust, baron, plan, vi } = state;
  const { moment } = view;
  const fog = foggy(view);
  const lit = litCount(view.lamps);
  const blowing = moment?.kind === 'gust';
  const figure = blowing ? 'puff' : moment?.kind === 'saved' ? 'sulk' : 'baron';
  // Past the last visit there is no entry, so no Lamplighter is drawn and the Baron isn't marked
  // as up.
  const up = plan[vi];
  const baronUp = up?.side === 'baron';
  // The figures' keys contain the moment's id, so a new moment mounts them afresh and their CSS
  // animations start over. Dawn creeps up with the visits: after 6 of 13, 0.45 * 6 / 13 gives
  // about 0.21, and a saved town jumps to 1.
  return (
    <div
      class={classes('lk-duo board-last da-flat', moment?.kind, fog && 'fog')}
      style={{ '--dawn': moment?.kind === 'saved' ? 1 : (0.45 * vi) / plan.length }}
    >
      <div class="da-town">
        <div class={classes('da-sign', lit >= need && !fog && 'safe')}>
          <small>{dotted(nightOf(state).name, `need ${need}`)}</small>
          <p>
            <b>{fog ? '?' : lit}</b>/ {need} NEEDED
          </p>
          <Dawn state={state} view={view} />
        </div>
        <div class="da-people">
          <figure key={`baron${moment?.id}`} class={classes('da-baron', baronUp && 'up', blowing && 'blows')}>
            <img src={`${ASSETS}/${figure}.webp`} alt="" decoding="sync" />
            <figcaption>{nameOf(state, baron)} · Baron</figcaption>
          </figure>
          {up && !baronUp && (
            <figure key={`hero${moment?.id}`} class={classes('da-hero up', moment?.kind === 'light' && 'lights')}>
              <img src={`${ASSETS}/lamplighter.webp`} alt="" decoding="sync" />
              <figcaption style={{ '--tint': colorOf(state, up.seat) }}>{nameOf(state, up.seat)}</figcaption>
            </figure>
          )}
        </div>
      </div>
      <div class="da-target">
        <Board state={state} view={view} />
        <p class="da-key">
          {KEY.map(([kind, text]) => (
            <span key={kind} class={kind}>
              {text}
            </span>
          ))}
          <span>{dotted(`COBWEBS ${fog ? '?' : webCount(view.lamps)} / ${MAX_WEBS}`, `GUST ${gust}`)}</span>
        </p>
      </div>
      {moment?.kind === 'saved' && <Confetti color={GOLD} />}
    </div>
  );
}
