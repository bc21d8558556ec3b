// The keys that say what a dart or a typed visit should have been.
import { Delete } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useState } from 'preact/hooks';
import { BULLSEYE, isVisitTotal, MISS, OUTER_BULL, typeDigit } from '../../common/dart';
import { range } from '../../common/numbers';
import type { Dart } from '../../contract/dart';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { keyed } from '../keyed';
import { gameEntry } from '../session';
import { toast } from '../toast';
import type { Entry } from './history';

/**
 * Each name is the key's label as well, and its value is spread into the dart: TREBLE and then 20
 * gives segment 20, multiplier 3. The two singles differ in `ring` alone.
 */
const RINGS = {
  SINGLE: { multiplier: 1, ring: 'outer' },
  'INNER S': { multiplier: 1, ring: 'inner' },
  DOUBLE: { multiplier: 2 },
  TREBLE: { multiplier: 3 },
} as const;
type RingName = keyof typeof RINGS;

/**
 * Both sets of keys report through these two and change nothing in the game themselves; an Entry
 * or null is also what fxApply takes as its replacement.
 */
interface KeysProps {
  /** With null, removes the input. */
  change(entry: Entry | null): void;
  back(): void;
}

/** Looks like the pad's keys, but acts on a finished tap: a slip here rewrites the game. */
function Key(props: { class?: string | false; label?: string; tap(): void; children: ComponentChildren }) {
  return (
    <button type="button" class={classes('qm-key', props.class)} aria-label={props.label} onClick={props.tap}>
      {props.children}
    </button>
  );
}

const BackKey = ({ back }: Pick<KeysProps, 'back'>) => (
  <Key class="fx-plain" tap={back}>
    ← Back
  </Key>
);

export function DartKeys({ change, back }: KeysProps) {
  // Picking a ring sends nothing: it decides what the number keys mean, and a tap on one of those
  // sends at once. 25, BULL and MISS disregard it.
  const [ring, setRing] = useState<RingName>('SINGLE');
  // Returns the tap handler, so nothing is sent while the keys are drawn. `src` is written after
  // the spread, so 'fix' wins over any source already on the dart.
  const choose = (dart: Dart) => () => change({ type: 'dart', dart: { ...keyed(dart), src: 'fix' } });
  const singlesApart = gameEntry.value?.singles === 'apart';
  // INNER S is offered where the game's entry keeps singles apart; elsewhere SINGLE is the one key
  // for them, and sends ring 'outer'.
  const rings = (Object.keys(RINGS) as RingName[]).filter((name) => name !== 'INNER S' || singlesApart);
  return (
    <>
      <div class="fx-row">
        {rings.map((name) => (
          <Key key={name} class={name === ring && 'on'} tap={() => setRing(name)}>
            {name}
          </Key>
        ))}
      </div>
      <div class="fx-numbers">
        {range(1, 20).map((segment) => (
          <Key key={segment} tap={choose({ segment, ...RINGS[ring] })}>
            {segment}
          </Key>
        ))}
      </div>
      <div class="fx-row">
        <Key class="outer-bull" tap={choose(OUTER_BULL)}>
          25
        </Key>
        <Key class="bull" tap={choose(BULLSEYE)}>
          BULL
        </Key>
        <Key tap={choose(MISS)}>MISS</Key>
      </div>
      <div class="fx-foot">
        <BackKey back={back} />
        <Key class="fx-plain fx-remove" tap={() => change(null)}>
          Remove this dart — it wasn’t a throw
        </Key>
      </div>
    </>
  );
}

export function TotalKeys({ change, back }: KeysProps) {
  // Kept as text, so that Delete can cut off the last digit: 140 becomes 14.
  const [typed, setTyped] = useState('');
  const total = Number(typed);
  // A refused total leaves the digits as they are, so the player can correct them after the toast.
  const save = () =>
    isVisitTotal(total) ? change({ type: 'visit', total }) : toast(`${total} can’t be scored with 3 darts`);
  // The updater form builds on the latest text, so two quick taps don't overwrite each other.
  const digitKey = (digit: number) => (
    <Key key={digit} tap={() => setTyped((before) => typeDigit(before, String(digit)))}>
      {digit}
    </Key>
  );
  return (
    <div class="fx-typing">
      <p class="fx-typed">
        <span class="q-label">VISIT SCORE</span>
        <output>{total}</output>
      </p>
      <div class="fx-digits">
        {range(1, 9).map(digitKey)}
        <Key label="Delete" tap={() => setTyped((before) => before.slice(0, -1))}>
          <Icon of={Delete} />
        </Key>
        {digitKey(0)}
        <Key class="on" tap={save}>
          SAVE
        </Key>
      </div>
      <BackKey back={back} />
    </div>
  );
}
