// Small pieces that several screens share.
import type { ComponentChildren } from 'preact';
import { initials } from '../../common/names';
import { account } from '../../service/account';
import { me } from '../../service/profile';
import { playerLevel } from '../level';

export function Wordmark() {
  return (
    <span class="m-wordmark">
      <b>PLIX</b>
      <small>GAMES</small>
    </span>
  );
}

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
  const { level, progress } = playerLevel(me.value?.stats);
  return (
    <span class="m-level" style={{ '--progress': `${progress}%` }}>
      <b>{account.value ? initials(account.value.player.name) : 'G'}</b>
      <small>LV {level}</small>
    </span>
  );
}
