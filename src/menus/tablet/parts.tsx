// Small pieces that several screens share.
import type { ComponentChildren } from 'preact';
import { initials } from '../../common/names';
import { setting } from '../../common/settings';
import { isNative } from '../../native/platform';
import { classes } from '../../ui/classes';
import { playerLevel } from '../level';
import { longChoices } from '../long-choices';
import { shownPlayer } from './shown-player';

/** `children` stand at the right of the title. */
export function ScreenHead(props: { kicker: string; title: string; children?: ComponentChildren }) {
  return (
    <header class="m-head">
      <div>
        <p class="q-label">{props.kicker}</p>
        <h1>{props.title}</h1>
      </div>
      {props.children}
    </header>
  );
}

/** The player's initials in a ring filled to the level's progress. It is 3.25em across. */
export function LevelRing() {
  const { name, profile } = shownPlayer.value;
  const { level, progress } = playerLevel(profile?.stats);
  return (
    <span class="m-level" style={{ '--progress': `${progress}%` }}>
      <b>{name === null ? 'G' : initials(name)}</b>
      <small>LV {level}</small>
    </span>
  );
}

interface SegmentsProps<Value> {
  options: readonly (readonly [value: Value, text: string])[];
  current: Value | undefined;
  set(value: Value): void;
}

/** A switch of equal parts, one of them lit. Many parts take several rows. */
export function Segments<Value>({ options, current, set }: SegmentsProps<Value>) {
  return (
    <div class={classes('m-segments', longChoices(options) && 'long')}>
      {options.map(([value, text], index) => (
        <button key={index} type="button" aria-pressed={value === current} onClick={() => set(value)}>
          {text}
        </button>
      ))}
    </div>
  );
}

export function PrivacyLink({ children = 'Privacy' }: { children?: ComponentChildren }) {
  const address = setting('PLIX_PRIVACY_URL');
  if (!address) return null;
  return (
    <a class="m-privacy" href={address} target={isNative() ? undefined : '_blank'} rel="noopener">
      {children}
    </a>
  );
}
