/*
 * Draws the buttons for scoring by hand and passes what they mean to the session. `Keys` shows the
 * full number pad, a short row of target keys or neither, with Undo and Next visit below in each
 * case. The pad keeps one thing of its own, the chosen ring, and the session owns all scoring.
 */
import './keys.css';
import { useMemo, useState } from 'preact/hooks';
import { BULLSEYE, MISS, OUTER_BULL, shortLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { classes } from '../../../ui/classes';
import type { Session } from '../session';
import type { TargetKey } from '../views/view';

const RINGS = ['Single', 'Double', 'Treble'];

interface KeyProps {
  text: string;
  look?: string;
  /** A remote's ring starts here; on a key that "scores", not while scores are typed. */
  main?: boolean | 'scores';
  press(): void;
}

/**
 * `press` is called without the click event, so handlers such as `session.undo` are not given an
 * argument they did not ask for.
 */
const Key = ({ text, look, main, press }: KeyProps) => (
  <button type="button" class={classes('drill-key', look)} data-main={main || undefined} onClick={() => press()}>
    {text}
  </button>
);

function NumberPad({ throwDart }: { throwDart(dart: Hit): void }) {
  // 1, 2 or 3, matching the order of `RINGS` plus one.
  const [multiplier, setMultiplier] = useState(1);
  const key = (dart: Hit, look?: string) => {
    const press = () => {
      // The ring holds for one dart: after Treble and 20, the next 20 is a single again. The dart
      // itself was built during the render, so this reset does not change it.
      setMultiplier(1);
      throwDart(dart);
    };
    return (
      <Key key={dart.segment} text={shortLabel(dart)} look={look} main={dart.segment === 1 && 'scores'} press={press} />
    );
  };
  return (
    <>
      <div class="drill-rings">
        {RINGS.map((name, index) => (
          <button
            key={name}
            type="button"
            aria-pressed={multiplier === index + 1}
            onClick={() => setMultiplier(index + 1)}
          >
            {name}
          </button>
        ))}
      </div>
      <div class={classes('drill-numbers', multiplier > 1 && 'multiplied')}>
        {range(1, 20).map((segment) => key({ segment, multiplier }))}
        {key(OUTER_BULL, 'outer')}
      </div>
      <div class="drill-keyrow">
        {key(BULLSEYE, 'target')}
        {key(MISS, 'miss')}
      </div>
    </>
  );
}

/** The scoring buttons; without `keys` the board does the scoring. */
export function Keys({ session, keys }: { session: Session; keys: TargetKey[] | 'pad' | null }) {
  const { startedAt } = session.state.value;
  // The pad is kept between darts, so a new state does not redraw its many keys. A new go changes
  // `startedAt`, and as the `key` it also mounts a fresh pad with the ring back at Single.
  const pad = useMemo(() => <NumberPad key={startedAt} throwDart={session.dart} />, [startedAt, session]);
  const miss = () => session.dart(MISS);
  return (
    <div class={classes('drill-keys', keys === 'pad' && 'pad')}>
      {keys === 'pad' && pad}
      {Array.isArray(keys) && (
        <div class="drill-keyrow targets">
          {keys.map(([text, dart], index) => (
            <Key
              key={index}
              text={text}
              look="target"
              main={index === 0 && 'scores'}
              press={() => session.dart(dart)}
            />
          ))}
          <Key text="MISS" look="miss" press={miss} />
        </div>
      )}
      <div class="drill-keyrow actions">
        <Key text="Undo" press={session.undo} />
        {!keys && <Key text="Miss" press={miss} />}
        <Key text="Next visit" look={keys ? 'wide' : 'wide gold'} main={!keys} press={session.nextVisit} />
      </div>
    </div>
  );
}
