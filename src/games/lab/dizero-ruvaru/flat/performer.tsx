/*
 * Draws one character as SVG: a digit or a star with legs, arms, a face and a costume. The shape
 * comes from a glyph in the scene's units, which is scaled to the picture and turned upright here.
 * Parts are painted from back to front, so the order of the elements decides what covers what:
 * legs, cape, body, arms, face, bow and hat.
 */
import { type Glyph, GOLD_BODY, glyphOf, HEIGHT, type Spot, STAR, THICK } from '../glyphs';
import { DIGIT_COLORS } from '../view';

/**
 * Picks the mouth alone. The open one is also filled, the other two are bare lines.
 */
export type Mood = 'smile' | 'open' | 'wobble';

/**
 * Picture units to one glyph unit, so a digit 1.12 high becomes 112 high before its legs are
 * added.
 */
const UNIT = 100;
/** From the boards to the digit's foot. */
const LEG = 30;
const INK = '#2a1a14';
const GLOVE = '#fff';
/**
 * Half the distance between the eyes, and their radius. The eyes touch or overlap slightly, since
 * 9.5 is less than 10.
 */
const EYE = { across: 9.5, radius: 10 };
const MOUTHS: Record<Mood, string> = {
  smile: 'M-11 0q11 11 22 0',
  open: 'M-12-1h24q-2 15-12 15t-12-15z',
  wobble: 'M-12 4l5-5 5 5 5-5 5 5 5-5',
};

/**
 * Glyphs count y upwards and SVG counts it downwards, hence the minus: [0.02, 0.84] becomes "2.0
 * -84.0".
 */
const place = ([x, y]: Spot): string => `${(x * UNIT).toFixed(1)} ${(-y * UNIT).toFixed(1)}`;
/**
 * Each stroke begins with its own M, so the two strokes of a 4 are not joined by a stray line.
 */
const outline = ({ strokes }: Glyph): string => strokes.map((stroke) => `M${stroke.map(place).join('L')}`).join('');

/**
 * Drawn with the brim about the origin, so the caller moves it to the glyph's hat spot. The team's
 * colour goes on the band.
 */
function Hat({ kind, color }: { kind: NonNullable<Glyph['wears']['hat']>; color: string }) {
  if (kind === 'tophat') {
    return (
      <g transform="rotate(7)">
        <path fill="#1b1418" d="M-15-2l-1-32h32l-1 32zM-26-5h52v6h-52z" />
        <path fill={color} d="M-15.6-5h31.200v-8h-31.200z" />
      </g>
    );
  }
  // What is not a top hat is a boater or a bowler, which share the band and differ in shape and
  // cloth.
  const straw = kind === 'boater';
  return (
    <g transform="rotate(7)" fill={straw ? '#e8c873' : '#1b1418'}>
      <path d={straw ? 'M-17-4v-15h34v15zM-30-5h60v6h-60z' : 'M-19-4a19 19 0 0 1 38 0zM-27-5h54v6h-54z'} />
      <path fill={color} d="M-18-5h36v-6h-36z" />
    </g>
  );
}

/** A digit, or a star, with its feet on the origin. Its costume is in its team's colour. */
export function Performer({ digit, color, mood }: { digit: number | 'star'; color: string; mood: Mood }) {
  // A star has no entry among the digits' glyphs or colours, so both are chosen apart from them.
  const glyph = digit === 'star' ? STAR : glyphOf(digit);
  const body = digit === 'star' ? GOLD_BODY : DIGIT_COLORS[digit];
  // The body is lifted by LEG, 30, while the legs start at 38. Their top 8 units lie behind the
  // body, which is painted later, so no gap shows at the hip.
  const { face, hat, legs, arms, wears } = glyph;
  const path = outline(glyph);
  // THICK is half a stroke, so this is 2 × 0.125 × 100 = 25. The ink beneath is 7 wider and shows
  // as a rim of 3.5 on both sides.
  const thick = 2 * THICK * UNIT;
  // The order matters: the cape is measured from left to right, and the arms mirror their curves
  // by index. For a 5 the shoulders are 72 apart, the cape's top is 52 wide and its hem 72 + 12 =
  // 84, which is 16 more at either end.
  const [left, right] = arms;
  return (
    <g class="pp-digit" fill="none" stroke-linecap="round" stroke-linejoin="round">
      {legs.map((x, leg) => (
        <g key={x} class={`leg ${leg ? 'right' : 'left'}`} transform={`translate(${x * UNIT} ${-LEG - 8})`}>
          <path stroke={INK} stroke-width="7" d={`M0 0v${LEG}`} />
          <path fill={wears.spats ? GLOVE : INK} stroke={INK} stroke-width="3" d={`M-6 ${LEG + 7}v-8q8-5 14 2l5 6z`} />
        </g>
      ))}
      <g class="body" transform={`translate(0 ${-LEG})`}>
        {wears.cape && (
          <path
            fill={color}
            stroke={INK}
            stroke-width="3"
            d={`M${place([left[0] + 0.1, left[1] + 0.14])}L${place([right[0] - 0.1, right[1] + 0.14])}l16 62q-38 12-${
              UNIT * (right[0] - left[0]) + 12
            } 0z`}
          />
        )}
        <path stroke={INK} stroke-width={thick + 7} d={path} />
        <path stroke={body} stroke-width={thick} d={path} />
        <path stroke="#fff" stroke-width="5" opacity=".4" d={path} transform="translate(-6 -7)" />
        {[left, right].map((shoulder, arm) => (
          <g key={arm} transform={`translate(${place(shoulder)})`}>
            <g class={`arm ${arm ? 'right' : 'left'}`}>
              <path stroke={INK} stroke-width="7" d={`M0 0q${arm ? 16 : -16} 8 ${arm ? 18 : -18} 26`} />
              <circle cx={arm ? 18 : -18} cy="30" r="8" fill={GLOVE} stroke={INK} stroke-width="3" />
            </g>
          </g>
        ))}
        <g transform={`translate(${place(face)})`}>
          {[-1, 1].map((side) => (
            <g key={side} transform={`translate(${side * EYE.across} -2)`}>
              <ellipse rx={EYE.radius} ry={EYE.radius * 1.15} fill="#fff" stroke={INK} stroke-width="2" />
              <circle class="pupil" r="5" fill="#120808" cx={-1.5 * side} cy="1.5" />
            </g>
          ))}
          <path
            stroke="#5a0f12"
            stroke-width="3.5"
            fill={mood === 'open' ? '#a8262c' : 'none'}
            d={MOUTHS[mood]}
            transform="translate(0 13)"
          />
        </g>
        {wears.bow && (
          <path
            fill={color}
            stroke={INK}
            stroke-width="2.5"
            transform={`translate(${place([face[0], face[1] - 0.3])})`}
            d="M0 0l-15-8v16zl15-8v16z"
          />
        )}
        {wears.hat && (
          <g transform={`translate(${place([hat[0], Math.min(HEIGHT, hat[1])])})`}>
            <Hat kind={wears.hat} color={color} />
          </g>
        )}
      </g>
    </g>
  );
}
