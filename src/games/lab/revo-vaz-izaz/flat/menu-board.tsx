/*
 * Draws the menu board, which shows either the title, with the winners if there are any, or the
 * current order. For an order, the team's name is measured first, and the width it takes is kept
 * free to the left of the amount, which is shrunk to fit the rest. Below stands the bar model, or
 * a hint when it is off. Sizes are estimates from character counts; no text is measured in the
 * browser.
 */
import { range } from '../../../../common/numbers';
import { wording } from '../logic';
import type { Order } from '../state';
import type { ShownStall } from '../view';

/** The board's inside, in the stall's units. */
const LEFT = 78;
/**
 * With LEFT it makes 400 the middle, where the titles are centred.
 */
const WIDTH = 644;
/** At most, for a team's name beside the amount. */
const NAME = { width: 150, height: 112, size: 25 };
const BAR = { top: 232, height: 52 };
/** A figure's width in the display typeface, as a share of its size. */
const FIGURE = 0.66;

/** A name's size and room, a line for each of its words. */
function nameRoom(name: string) {
  // Each word gets its own line, so the longest word sets the width and the number of words the
  // height.
  const words = name.split(' ');
  const longest = Math.max(...words.map((word) => word.length));
  // The tightest of three limits wins. "Player 1" has 6 letters at most and keeps size 25; a word
  // of 12 letters comes down to about 18.9.
  const size = Math.min(NAME.size, NAME.width / (FIGURE * longest), NAME.height / words.length);
  // The width at the chosen size: 99 for "Player 1", and no more than NAME.width.
  return { words, size, width: FIGURE * size * longest };
}

/**
 * What the amount needs to lay itself out in the space beside the name.
 */
interface AmountProps {
  order: Order;
  /**
   * Adds the answer to the text, which also makes it wider.
   */
  done: boolean;
  y: number;
  size: number;
  /** What stands to its left takes so much of the board. */
  aside: number;
}

/** "3/4 of 20", with the fraction's figures one over the other. */
function Amount({ order, done, y, size, aside }: AmountProps) {
  const { k, d, n, as, a } = order;
  const small = size * 0.62;
  // Empty for a fraction, whose figures are drawn separately.
  const words = as === 'fraction' ? '' : wording(k, d, as);
  // The longer of the two figures decides how wide the fraction is, with a little over for the
  // line between them.
  const stack = as === 'fraction' ? FIGURE * small * Math.max(String(k).length, String(d).length) + size * 0.1 : 0;
  // No stack, no gap: 0 passes straight through.
  const gap = stack && size * 0.28;
  // Used only for its length and must match the text drawn below. Trimming drops the space left by
  // empty words.
  const rest = `${words} of ${n}${done ? ` = ${a}` : ''}`.trim();
  const width = stack + gap + FIGURE * size * rest.length * 0.86;
  const room = WIDTH - aside;
  // Shrinks but never enlarges, and leaves 20 units free. "3/4 of 20" at size 78 is about 283
  // wide; beside "Player 1" there are 525, so it stays at 1.
  const scale = Math.min(1, (room - 20) / width);
  return (
    <g class="amount" transform={`translate(${LEFT + aside + room / 2} ${y}) scale(${scale})`} font-size={size}>
      {as === 'fraction' && (
        <g font-size={small} transform={`translate(${(stack - width) / 2} 0)`}>
          <text y={-size * 0.1}>{k}</text>
          <rect x={-stack / 2} y={-size * 0.035} width={stack} height={size * 0.08} rx="3" />
          <text y={size * 0.52}>{d}</text>
        </g>
      )}
      <text x={stack + gap - width / 2} y={size * 0.36}>
        {words} of {n}
        {done && <tspan class="answer"> = {a}</tspan>}
      </text>
    </g>
  );
}

/** The amount as a bar of equal parts, filled as far as the box is. */
function Bar({ order, view }: { order: Order; view: ShownStall }) {
  const { d, k, u, n } = order;
  // For 3/4 of 20 a part is 161 wide, and the dashed mark stands at 483. A box of 15 fills 15/20
  // of 644, which is also 483, so fill and mark meet when the order is right.
  const part = WIDTH / d;
  // A finished order shows the number even if no dart had revealed it.
  const known = view.revealed || view.done;
  return (
    <g class="bar" transform={`translate(${LEFT} ${BAR.top})`}>
      <rect width={k * part} height={BAR.height} fill="#9ff0c8" opacity=".34" />
      <rect
        class="fill"
        width={WIDTH}
        height={BAR.height}
        style={{ transform: `scaleX(${Math.min(1, view.box / n)})` }}
      />
      {range(0, d - 1).map((place) => (
        <g key={place}>
          <rect x={place * part} width={part} height={BAR.height} fill="none" stroke="#f7f3ea" stroke-width="3.5" />
          <text x={(place + 0.5) * part} y="37">
            {known ? u : '?'}
          </text>
        </g>
      ))}
      <path stroke="#ffe27a" stroke-width="6" stroke-dasharray="10 7" d={`M${k * part}-8v${BAR.height + 16}`} />
      <path fill="#ffe27a" d={`M${k * part - 13}-22h26l-13 15z`} />
    </g>
  );
}

interface Props {
  view: ShownStall;
  /** The team whose order it is, or the winners. */
  name: string;
  /**
   * Used for the frame as well as the name.
   */
  color: string;
}

export function MenuBoard({ view, name, color }: Props) {
  const { order, done, won } = view;
  // A win takes precedence, even if an order is still there.
  const words = won || !order;
  // Once done, the bar appears even for an order that had it off, and the amount moves up and gets
  // smaller to make room.
  const bar = order?.bar || done;
  const team = nameRoom(name);
  return (
    <g class="ll-menu" key={order?.key ?? String(won)}>
      <path stroke="#c9a06a" stroke-width="6" d="M120 40v60M680 40v60" />
      <rect x="52" y="88" width="696" height="212" rx="18" fill="#2c4037" stroke={color} stroke-width="10" />
      {words ? (
        <>
          <text class="title" x="400" y={won ? 160 : 205}>
            STALL OF THE DAY
          </text>
          {won && (
            <text
              class="winner"
              x="400"
              y="252"
              style={{ fill: color }}
              textLength={name.length > 17 ? 620 : undefined}
              lengthAdjust="spacingAndGlyphs"
            >
              {name.toUpperCase()}
            </text>
          )}
        </>
      ) : (
        <>
          <text class="team" y="100" font-size={team.size} style={{ fill: color }}>
            {team.words.map((word, line) => (
              <tspan key={line} x="72" dy={team.size}>
                {word}
              </tspan>
            ))}
          </text>
          <Amount
            order={order}
            done={done}
            aside={team.width}
            {...(bar ? { y: 158, size: 78 } : { y: 190, size: 88 })}
          />
          {bar ? (
            <Bar order={order} view={view} />
          ) : (
            <text class="hint" x="400" y="275">
              Bar model off: work it out!
            </text>
          )}
        </>
      )}
    </g>
  );
}
