/*
 * Draws the theatre for the flat view: scenery, a show card with the task, the circles with their
 * performers, and the curtains and front. The state and view are first turned into a cast, a list
 * of places from left to right with a digit and class names, and the circles are drawn from that
 * list alone. Scenery and front are constant elements, so a new dart changes only what lies
 * between them. Later elements cover earlier ones, so the curtains can hide the cast and the front
 * hides the curtains' edges.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { colorOf } from '../../kit/players';
import { placeOf } from '../logic';
import type { Card, Digit, PlacesState, Size } from '../state';
import { DIGIT_COLORS, GOLD, labelsOf, PLACE_WORDS, type StageView } from '../view';
import { Performer } from './performer';

/**
 * The middle of the 800 wide picture. Performers left of it come in from the left, the others from
 * the right.
 */
const MIDDLE = 400;
/** Where a circle's top is, and how large its performer stands on it. */
const CIRCLE_Y = 392;
/**
 * Two digits need four circles, as two tries are shown side by side. The wide gap from 290 to 510
 * parts the tries.
 */
const COLUMNS: Record<Size, { xs: number[]; scale: number }> = {
  2: { xs: [146, 290, 510, 654], scale: 1 },
  3: { xs: [196, 400, 604], scale: 1.12 },
  4: { xs: [146, 315, 485, 654], scale: 1 },
};
const RAYS = range(0, 13);
/**
 * Both ends of a range count, so this is six folds. The last starts at 5 × 68 + 14 = 354 and ends
 * at 384, inside the drape's 404.
 */
const FOLDS = range(0, 5);
/**
 * Eleven lights, from x = 30 to x = 770.
 */
const FOOTLIGHTS = range(0, 10);

/** What never changes is made once, and a dart's frame need not look at it. */
const SET = (
  <svg width="800" height="470" aria-hidden="true">
    <rect width="800" height="470" fill="url(#pp-sky)" />
    {RAYS.map((ray) => (
      <path
        key={ray}
        fill="#fff3c8"
        opacity=".16"
        d="M0-9L620-54V54L0 9z"
        transform={`translate(400 300) rotate(${ray * 27.7})`}
      />
    ))}
    <path fill="#c8684a" opacity=".75" d="M0 340q90-70 190-30 90-80 210-20 110-70 210 10 110-50 190 20v60H0z" />
    <path fill="#8a4a1e" d="M0 352h800v118H0z" />
    <path
      stroke="#5c2c10"
      stroke-width="3"
      opacity=".6"
      d="M0 376h800M0 408h800M0 442h800M250 352l-70 118M400 352v118M550 352l70 118M120 352L-40 470M680 352l160 118"
    />
    <ellipse cx="400" cy="410" rx="330" ry="46" fill="#ffdf9c" opacity=".35" />
  </svg>
);

/**
 * Both sides have the same shape at the same spot. The class is what tells them apart, so moving
 * the right one over is left to the stylesheet.
 */
const Drape = ({ side }: { side: 'left' | 'right' }) => (
  <g class={`drape ${side}`}>
    <path fill="#a3161c" d="M0 0h404v462H0z" />
    {FOLDS.map((fold) => (
      <path key={fold} fill={fold % 2 ? '#7a0c12' : '#c4262a'} d={`M${fold * 68 + 14} 0h30v462h-30z`} opacity=".8" />
    ))}
  </g>
);

/** Wider than the picture, for rooms that are. */
const PROSCENIUM = (
  <g class="pp-front">
    <path fill="#a3161c" d="M0 0h62q14 150-14 250 16 110 8 212H0zM800 0h-62q-14 150 14 250-16 110-8 212h56z" />
    <path fill="#7a0c12" d="M16 0h14q8 170-8 250 10 110 4 212H12zM784 0h-14q-8 170 8 250-10 110-4 212h14z" />
    <path fill="#c4262a" stroke="#e9b44c" stroke-width="5" d={`M1206 28V-6H-406v34${'q67 44 134 0'.repeat(12)}z`} />
    <path fill="#e0a83c" d="M-400 456h1600v14H-400z" />
    {FOOTLIGHTS.map((light) => (
      <circle key={light} cx={light * 74 + 30} cy="454" r="8" fill="#ffe9a8" stroke="#a8761c" stroke-width="2.5" />
    ))}
  </g>
);

/** The target's digits in their own colours, the one that is up standing out. */
function Target({ card, next }: { card: Card; next: number | null }) {
  // The string keeps the digits in reading order: 472 gives 4, 7, 2.
  const digits = [...String(card.target)].map(Number);
  return (
    <>
      {digits.map((digit, index) => {
        // Places count from the right, ones being 0, to match placeOf. In 472 the 4 has place 2
        // and stands at x = -72, the 7 at 0 and the 2 at 72.
        const place = digits.length - 1 - index;
        return (
          <text
            key={place}
            class={classes('figure', place === next && 'next')}
            x={(index - (digits.length - 1) / 2) * 72}
            y="56"
            fill={DIGIT_COLORS[digit]}
          >
            {digit}
          </text>
        );
      })}
    </>
  );
}

/**
 * The order of the cases matters. Winners come before the card, which may still be set at the end,
 * and a missing card must be caught before its kind is read.
 */
function ShowCard({ state, view }: { state: PlacesState; view: StageView }) {
  const { card, won } = view;
  const { size, visitDart, over } = state;
  // A text of more than 11 characters is squeezed or stretched to 370, to stay within the panel's
  // 410. Shorter ones keep their natural width.
  const words = (head: string, text: string, color = '#d93a2c') => (
    <>
      <text class="head" y="-36">
        {head}
      </text>
      <text
        class="word"
        y="38"
        fill={color}
        textLength={text.length > 11 ? 370 : undefined}
        lengthAdjust="spacingAndGlyphs"
      >
        {text}
      </text>
    </>
  );
  // The outer group holds the position and the inner one the class, so a CSS transform on the card
  // can't replace the translation.
  return (
    <g transform={`translate(${MIDDLE} 126)`}>
      <g class="pp-card lk-said">
        <path stroke="#d8b77a" stroke-width="5" d="M-150-150v80M150-150v80" />
        <rect x="-205" y="-72" width="410" height="150" rx="16" fill="#fdf1d2" stroke="#b8862c" stroke-width="9" />
        {won ? (
          words('STARS OF THE SHOW', labelsOf(state, won, ' + ').toUpperCase(), colorOf(state, won[0] ?? 0))
        ) : !card ? (
          words('TONIGHT', 'DIZERO, RUVARU!')
        ) : card.kind === 'closest' ? (
          <>
            <text class="head" y="-36">
              ROUND {card.round} · CLOSEST TO
            </text>
            <Target card={card} next={over ? null : placeOf(size, visitDart)} />
          </>
        ) : card.kind === 'biggest' ? (
          words(`ROUND ${card.round} · MAKE THE`, '▲ BIGGEST', '#1e8a3a')
        ) : (
          words(`ROUND ${card.round} · MAKE THE`, '▼ SMALLEST', '#2a62c9')
        )}
      </g>
    </g>
  );
}

/**
 * One circle and who is on it. An undefined digit leaves the circle empty.
 */
interface Cast {
  place: number;
  digit: Digit | undefined;
  /**
   * Class names in one string, which Circle also searches for 'enters', 'kept' and 'party'.
   */
  look: string;
}

/**
 * A starter is on stage before any dart, so it is made to look like a normal digit that was
 * thrown. Without one the list is empty.
 */
const starterOf = ({ starter }: Card): Digit[] => (starter ? [{ digit: starter, kind: 'normal', bull: false }] : []);

/** Who stands on the circles, from the left. */
function castOf(state: PlacesState, view: StageView): Cast[] {
  const { size, over } = state;
  const { card, darts, entering, keep, won, bang } = view;
  if (won) {
    // The winning number is read from the last round's rows, under the first winner's team. With
    // no such row it falls back to 0.
    const rows = state.history.at(-1)?.rows ?? [];
    const value = rows.find(({ team }) => team === won[0])?.value ?? 0;
    // Zeros in front are digits too: 47 with three places is shown as 0, 4, 7.
    const digits = [...String(value).padStart(size, '0')].map(Number);
    return digits.map((digit, index) => ({
      place: size - 1 - index,
      digit: { digit, kind: 'normal', bull: false },
      look: 'party',
    }));
  }
  // Starter, landed darts and the dart on its way, in the order of their places.
  const come: (Digit | undefined)[] = [...(card ? starterOf(card) : []), ...darts, ...(entering ? [entering] : [])];
  // No circle is next while a digit is coming on or after the end. Otherwise it is the first free
  // one: a starter and one dart fill 0 and 1, so 2 is next.
  const next = entering || over ? -1 : come.length;
  // The digit on its way was added last, so it has the last index.
  const arriving = entering ? come.length - 1 : -1;
  const look = (index: number) =>
    classes(
      index === arriving && 'enters',
      index === next && 'next',
      bang && 'party',
      !!come[index] && come[index]?.kind,
    );
  // From the highest place down: with three digits, index 0 is place 2 and index 2 is place 0.
  if (size !== 2)
    return range(0, size - 1).map((index) => ({ place: size - 1 - index, digit: come[index], look: look(index) }));
  // Both tries have the tens.
  return [0, 1, 0, 2].map((dart, index) => {
    // The four circles hold darts 0, 1, 0 and 2: the first pair is the first try, the second pair
    // the other. After 4, 2 and 7 they read 42 and 47.
    const tried = index < 2 ? 0 : 1;
    // A null means that nothing is decided yet, so neither pair is marked. When keep is 1, the
    // left pair is out and the right pair kept.
    const judged = keep === null ? '' : keep === tried ? 'kept' : 'out';
    return { place: index % 2 ? 0 : 1, digit: come[dart], look: classes(look(dart), judged) };
  });
}

/**
 * Moves to its column, then draws from back to front: beam, drum, top, name plate and performer.
 */
function Circle({ place, digit, look, x, scale, color }: Cast & { x: number; scale: number; color: string }) {
  const wild = digit?.kind === 'wild';
  // A wild card walks on as a star and turns into its digit when it no longer enters. The key
  // below holds this flag, so the change builds a new walker instead of altering the old one.
  const star = wild && look.includes('enters');
  const label = PLACE_WORDS[place] ?? '';
  // The plate grows with its word, 18 for a letter and 6 to spare: four letters make 78.
  const plate = 18 * label.length + 6;
  return (
    <g transform={`translate(${x} ${CIRCLE_Y})`}>
      <g class={classes('pp-circle', look)}>
        <path class="beam" d="M-26-400h52l52 400H-78z" fill="url(#pp-beam)" />
        <path fill="#8a5228" stroke="#4a2a08" stroke-width="3" d="M-72 0v30a72 17 0 0 0 144 0V0z" />
        <ellipse rx="72" ry="17" fill="#f3c887" stroke={color} stroke-width="7" />
        <rect
          x={-plate / 2}
          y="15"
          width={plate}
          height="30"
          rx="8"
          fill={look.includes('kept') ? '#ffe27a' : '#e0a83c'}
        />
        <text class="plate" y="38">
          {label}
        </text>
        {digit && (
          <g key={`${star} ${digit.digit}`} class="walk" style={{ '--from': x < MIDDLE ? '-300px' : '300px' }}>
            <g transform={`scale(${scale})`}>
              <Performer
                digit={star ? 'star' : digit.digit}
                color={color}
                mood={digit.kind === 'dropped' ? 'wobble' : look.includes('party') ? 'open' : 'smile'}
              />
            </g>
          </g>
        )}
      </g>
    </g>
  );
}

export function Stage({ state, view }: { state: PlacesState; view: StageView }) {
  const { size } = state;
  const { xs, scale } = COLUMNS[size];
  // Winners' colour first, then that of the team in the view, and gold while there is neither a
  // card nor a winner.
  const color = view.card || view.won ? colorOf(state, view.won?.[0] ?? view.team) : GOLD;
  // Winners with two digits fill two of four columns, so they start at column 1 and stand at 290
  // and 510.
  const cast = castOf(state, view);
  // The winners' two digits take the middle.
  const middle = cast.length < xs.length ? 1 : 0;
  return (
    <svg class={classes('pp-stage', view.rising && 'rising')} viewBox="0 0 800 470" aria-hidden="true">
      <defs>
        <linearGradient id="pp-sky" x2="0" y2="1">
          <stop offset="0" stop-color="#c95a4a" />
          <stop offset=".6" stop-color="#f6b878" />
          <stop offset="1" stop-color="#f9d79a" />
        </linearGradient>
        <linearGradient id="pp-beam" x2="0" y2="1">
          <stop offset="0" stop-color="#fff3c8" stop-opacity="0" />
          <stop offset="1" stop-color="#fff3c8" stop-opacity=".6" />
        </linearGradient>
      </defs>
      {SET}
      <ShowCard state={state} view={view} />
      {cast.map((one, index) => (
        <Circle key={index} {...one} x={xs[index + middle] ?? MIDDLE} scale={scale} color={color} />
      ))}
      <g class="pp-curtains">
        <Drape side="left" />
        <Drape side="right" />
      </g>
      {PROSCENIUM}
    </svg>
  );
}
