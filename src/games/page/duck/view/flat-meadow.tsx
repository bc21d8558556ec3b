// The meadow in 2D, for TVs and weak devices: what moves does so by CSS transforms alone.
import { signal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { type Dog, type Flock, type Flyer, feathersOf, VIEW } from '../flock';

/**
 * Longest time one frame may advance the flock. Browsers pause animation frames in a hidden tab,
 * so after 3 seconds away the ducks move on by 0.05 s and not by 3.
 */
const MAX_STEP_S = 0.05;

/**
 * Drawn facing right, with the head at positive x. The sign comes first and so lies behind the
 * body, and it is left out when no num is given, as for the birds the dog holds up. The colours
 * follow from the place, so a duck looks the same in the air and in the dog's paws.
 */
function Bird({ place, num }: { place: number; num?: number }) {
  const { head, breast, back, wing } = feathersOf(place);
  return (
    <svg viewBox="-60 -50 120 150" aria-hidden="true">
      {num !== undefined && (
        <g class="dk-sign">
          <path d="M-6 18L-16 44M6 18L16 44" stroke="#5a3d24" stroke-width="2.5" />
          <circle cy="66" r="29" fill="#fff8e6" stroke="#c8862a" stroke-width="5" />
          <text y="79">{num}</text>
        </g>
      )}
      <path d="M-34 2Q-56 -12 -58 -18Q-44 -14 -30 -8Z" fill={back} />
      <path d="M-8 20l-6 9 10 -3zM6 20l-6 9 10 -3z" fill="#f29a2e" />
      <ellipse rx="37" ry="20" fill={back} />
      <path d="M8 -19Q40 -22 36 4Q28 22 2 20Q20 4 8 -19Z" fill={breast} />
      <path d="M25 -15Q38 -12 42 -22L34 -30Z" fill="#fff" />
      <circle cx="40" cy="-28" r="15" fill={head} />
      <path d="M52 -32Q66 -28 68 -24Q60 -20 52 -22Z" fill="#f29a2e" />
      <circle cx="44" cy="-32" r="5" fill="#fff" />
      <circle cx="45.5" cy="-32" r="2.6" fill="#14120f" />
      <path class="dk-wing" d="M10 -6Q-2 -52 -30 -46Q-34 -20 -18 -4Z" fill={wing} stroke="#ffffff55" stroke-width="2" />
    </svg>
  );
}

/** Its eyes come over the reeds, which stand higher here. */
const PEEK_SHARE = 1.2;

/** Between its shows it keeps an eye on the ducks. */
const WATCHING: Dog = { mood: 'proud', ducks: [], s: 0 };

/**
 * The mood is also the class of the drawing, for the stylesheet to act on. The order in ducks
 * picks the spot: the first is at the right, the second at the left, and the third lower in the
 * middle, where x -20 and width 40 centre it on 0. The turn of -90 degrees about the box's centre
 * points the heads up. Eyes and ears are drawn once and mirrored by scale(-1 1).
 */
function Hound({ dog: { mood, ducks } }: { dog: Dog }) {
  return (
    <svg class={mood} viewBox="-70 -70 140 150" aria-hidden="true">
      <path d="M-36 80Q-40 20 0 18Q40 20 36 80Z" fill="#9a5b2c" />
      <path d="M-18 80Q-22 36 0 34Q22 36 18 80Z" fill="#f6ead6" />
      <path d="M-26 24Q0 36 26 24L24 33Q0 44 -24 33Z" fill="#c8302a" />
      <circle cy="41" r="5" fill="#f2c14e" />
      <g class="dk-head">
        <ellipse cy="-14" rx="34" ry="32" fill="#9a5b2c" />
        <path class="dk-jaw" d="M-15 6Q0 34 15 6Z" fill="#7b2f35" stroke="#f6ead6" stroke-width="4" />
        <ellipse cy="0" rx="21" ry="14" fill="#f6ead6" />
        <ellipse cy="-7" rx="8" ry="5.5" fill="#231711" />
        {[-1, 1].map((side) => (
          <g key={side} transform={`scale(${side} 1)`}>
            <path d="M26 -36Q52 -34 48 8Q44 24 34 14Q34 -14 22 -28Z" fill="#6d3c1b" />
            <ellipse cx="12" cy="-22" rx="6.5" ry="8" fill="#fff" />
            <ellipse cx="11" cy="-21" rx="3.2" ry="4.4" fill="#17110d" />
          </g>
        ))}
      </g>
      {mood === 'cup' && (
        <g class="dk-cup">
          <path d="M26 40L46 4L58 10L44 46Z" fill="#9a5b2c" />
          <path
            d="M38 -34H66Q66 -10 56 -8V0H62V6H42V0H48V-8Q38 -10 38 -34Z"
            fill="#ffc93c"
            stroke="#a86a0c"
            stroke-width="2"
          />
          <path
            d="M38 -29Q28 -28 31 -20Q33 -15 41 -14M66 -29Q76 -28 73 -20Q71 -15 63 -14"
            fill="none"
            stroke="#e09a1c"
            stroke-width="3.5"
          />
        </g>
      )}
      {ducks.map((place, index) => (
        <svg
          key={place}
          aria-hidden="true"
          x={[34, -74, -20][index]}
          y={index === 2 ? 4 : -46}
          width="40"
          height="50"
          overflow="visible"
        >
          <g transform="rotate(-90 20 25)">
            <Bird place={place} />
          </g>
        </svg>
      ))}
    </svg>
  );
}

/**
 * Traces two tiers from the tip down the right side and back up the left. With size 2.2 and y 27
 * the tip is at 19.52, the foot at 26.12, and the lower tier reaches 2.86 to either side.
 */
const pine = (x: number, y: number, size: number) =>
  `M${x} ${y - 3.4 * size}l${size} ${1.6 * size}h${-0.5 * size}l${0.8 * size} ${1.4 * size}h${-2.6 * size}l${0.8 * size} ${-1.4 * size}h${-0.5 * size}Z`;

/**
 * SVG paints in document order, so the land is listed from far to near. The slice with YMax fills
 * the box and keeps the bottom edge in view, cropping the top or the sides. In the family, place 0
 * swims ahead at x 50 and is the largest; the others follow 4.6 apart.
 */
function Land() {
  return (
    <svg class="dk-land" viewBox="0 0 160 60" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
      <path d="M0 22Q24 6 52 20T104 16T160 20V60H0Z" fill="#b4dab0" />
      <path d="M0 28Q30 14 62 26T120 22T160 28V60H0Z" fill="#9acb7c" />
      <path
        d={[6, 15, 40, 96, 108, 131, 150].map((x, index) => pine(x, 27 + (index % 2), 2.2)).join('')}
        fill="#3f8a55"
      />
      <path d="M0 32Q50 24 90 31T160 32V60H0Z" fill="#86bb4c" />
      {[
        [24, 32, 4.5],
        [32, 33, 3.4],
        [118, 32, 4.8],
        [140, 33, 3.8],
      ].map(([x = 0, y = 0, r = 0]) => (
        <g key={x}>
          <path d={`M${x - 0.6} ${y}h1.2v${-r}h-1.2Z`} fill="#7b5538" />
          <circle cx={x} cy={y - r * 1.5} r={r} fill="#5da23f" />
          <circle cx={x - r * 0.25} cy={y - r * 1.75} r={r * 0.6} fill="#86bf4a" />
        </g>
      ))}
      <ellipse cx="82" cy="42" rx="58" ry="7.5" fill="#c9b27a" />
      <ellipse cx="82" cy="42" rx="56" ry="6.6" fill="#5fb2d6" />
      <path d="M50 40h18M76 43h26M104 39.5h14M62 45h12" stroke="#d9f1f8" stroke-width="0.4" opacity="0.7" />
      <g class="dk-family">
        {[0, 1, 2, 3].map((place) => (
          <g key={place} transform={`translate(${50 - 4.6 * place} 42) scale(${place ? 0.8 : 1.05})`}>
            <path d="M-2.4 -0.9Q-1 -1.6 0.6 -1.2Q2 -1 2 0Q1.4 1 0 1Q-2 1 -2.4 -0.9Z" fill="#f7d667" />
            <circle cx="1.7" cy="-1.7" r="1.05" fill="#ffe07a" />
            <path d="M2.6 -1.9L3.8 -1.5L2.6 -1.2Z" fill="#f2913a" />
            <circle cx="2" cy="-1.9" r="0.2" fill="#14120f" />
          </g>
        ))}
      </g>
    </svg>
  );
}

/**
 * One path holds all 80 blades, 2 units apart over the width of 160. The offsets come from
 * remainders and not from a random source, so the pattern is the same on each load.
 */
const blades = range(0, 79)
  .map((blade) => {
    // Shifts a blade by 0 to 1.2. Blade 3 has 21 % 5 = 1 and stands at 6.3.
    const x = blade * 2 + ((blade * 7) % 5) * 0.3;
    // The tip lies between 1 and 6.4 from the top edge. Blade 3 has 33 % 7 = 5 and ends at 5.5.
    const top = 1 + ((blade * 11) % 7) * 0.9;
    // Rises from the foot to a tip leaning right and returns 2.6 further on. That is also the
    // widest step between neighbours, so their feet leave no gap.
    return `M${x} 14Q${x + 0.5} ${top + 4} ${x + 1.6} ${top}Q${x + 1.8} ${top + 6} ${x + 2.6} 14Z`;
  })
  .join('');

/**
 * The same blades are drawn twice, first darker and shifted up and left, which gives a back row
 * without a second path.
 */
const Reeds = () => (
  <svg class="dk-reeds" viewBox="0 0 160 14" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
    <path d={blades} fill="#4f8f2e" transform="translate(-1.2 -1.5)" />
    <path d={blades} fill="#7fb83e" />
    <path d="M0 12H160V14H0Z" fill="#5f9c33" />
  </svg>
);

/**
 * Steps the flock and draws it, by two routes. Positions go straight to the elements' styles on
 * each frame, without a render. A render follows when the signal changes, which is when the flock
 * brings a new list of flyers or another dog.
 */
export function FlatMeadow({ flock }: { flock: Flock }) {
  const field = useRef<HTMLDivElement>(null);
  const hound = useRef<HTMLDivElement>(null);
  // The ref keeps the first signal through later renders. Reading its value while rendering
  // subscribes the component to it.
  const shown = useRef(signal<{ flyers: readonly Flyer[]; dog: Dog | null }>({ flyers: [], dog: null })).current;

  useEffect(() => {
    let last: number | undefined;
    let frame = 0;
    const draw = (now: number) => {
      // Asked for before the early return, so the loop goes on while the field is not there. It
      // also keeps the id current for the cleanup.
      frame = requestAnimationFrame(draw);
      const element = field.current;
      if (!element) return;
      const { clientWidth: width, clientHeight: height } = element;
      // Half the visible width in the flock's units, less a margin of 1.6 and at least 3. At 16:9
      // it is about 0.89 times VIEW.height, minus the margin.
      flock.halfWidth = Math.max(3, ((VIEW.height / 2) * width) / height - 1.6);
      // The first frame has no predecessor, so last falls back to now and the step is 0.
      flock.step(Math.min(MAX_STEP_S, (now - (last ?? now)) / 1000));
      last = now;
      const { flyers, dog } = flock;
      // Compared by identity, so a list changed in place would not cause a render.
      if (flyers !== shown.value.flyers || dog !== shown.value.dog) shown.value = { flyers, dog };
      const unit = height / VIEW.height;
      for (const [index, { x, y, facing, falling, shotS, size }] of flyers.entries()) {
        // Children match flyers by index. The list can be ahead of the last render, so a flyer
        // without an element yet is skipped.
        const bird = element.children[index];
        if (!(bird instanceof HTMLElement)) continue;
        const px = width / 2 + x * unit;
        // Screen y grows downward, hence the minus. A duck at VIEW.middleY is at half the height.
        const py = height / 2 - (y - VIEW.middleY) * unit;
        // The tumble starts from 0 degrees at shotS 0.35 and has reached 180 at 0.71.
        const turn = falling && shotS !== null ? 500 * (shotS - 0.35) : 0;
        // The move stands first in the list, so it is neither turned nor scaled by what follows.
        bird.style.transform = `translate(${px}px, ${py}px) rotate(${turn}deg) scale(${size})`;
        bird.style.setProperty('--facing', String(facing < 0 ? -1 : 1));
      }
      // A share of the dog's own height: 100% is fully down, 0 fully up. A peek of 0.5 counts as
      // 0.6 and leaves it 40% down, unless dogUp is higher.
      if (hound.current)
        hound.current.style.transform = `translateY(${100 * (1 - Math.max(flock.dogUp, PEEK_SHARE * flock.peek))}%)`;
    };
    frame = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(frame);
  }, []);

  // Each flyer object is its own key in the list, so an element stays with its duck when another
  // one leaves. Without a show the dog is still drawn, since it may be peeking.
  const { flyers, dog } = shown.value;
  return (
    <div class="dk-flat">
      <i class="dk-cloud" />
      <i class="dk-cloud" />
      <i class="dk-cloud" />
      <Land />
      <div ref={field} class="dk-field">
        {flyers.map((flyer) => (
          <div key={flyer} class={classes('dk-bird', flyer.shotS !== null && 'shot', flyer.fleeing && 'fleeing')}>
            <Bird place={flyer.place} num={flyer.num} />
          </div>
        ))}
      </div>
      <div ref={hound} class="dk-hound">
        <Hound dog={dog ?? WATCHING} />
      </div>
      <Reeds />
    </div>
  );
}
