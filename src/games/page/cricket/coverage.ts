import { signal } from '@preact/signals';
import { at } from '../../../common/lists';
import type { Presenter } from '../frame/types';
import { FOUR, type Kind, kindOf, SIX } from './film';
import { batter, other, scoreOf, target } from './logic';
import { APPEAL, BOUNCE, HITS, LEG_END, OUTCOMES } from './sounds';
import type { Delivery, Event, Seat, State } from './state';

const GOLD = '#f2c14e';
const RED = '#ff6b5a';
const WHITE = '#f5f2e9';

const BANNER_MS = 1900;
/** From the ball's leaving the hand to its pitching. */
const BOUNCE_AFTER_MS = 450;
/** The 2D view begins its balls just before the bat. */
const FLAT_HIT_AFTER_MS = 250;
/** Two wickets in one are appealed for once more. */
const APPEAL_AFTER_MS = 700;
const ALL_OUT_AFTER_MS = 1500;
const LOOK_MS = 40;
/** What a ball keeps of its banner's time when the next one is waiting. */
const LEAST_MS = 450;
/** How fast a film runs that the game has left behind. */
const HURRIED = 3;
/** A ground too slow to show the ball by then has its news told without it. */
const NEWS_LATEST_MS = 5000;
/** By then even the highest six has come down. */
const RESULT_LATEST_MS = 6400;

/** The 3D ground, as the game directs it. */
export interface Ground {
  /** Above 1, to catch up. */
  speed: number;
  /** Ends a running ball unseen, and puts everybody in their places. */
  bat(seat: Seat): void;
  deliver(ball: Delivery, batting: Seat): void;
  howzat(): void;
  celebrate(winner: Seat | null): void;
  lineUp(first: Seat): void;
}

interface News {
  title: string;
  sub: string;
  colour: string;
}

function ofWicket({ wickets }: Delivery, label: string, state: State, side: Seat): News | null {
  if (!wickets) return null;
  const sub = `${label}  ·  ${at(state.names, side)} ${scoreOf(state, side)}`;
  return { title: wickets > 1 ? 'DOUBLE WICKET!' : 'WICKET!', sub, colour: RED };
}

function ofVisit({ runs }: Delivery, total: number, base: number): News {
  if (!runs) return { title: 'NO RUNS', sub: `${total} scored  ·  needed over ${base}`, colour: WHITE };
  const shot = runs >= SIX ? 'SIX! ' : runs >= FOUR ? 'FOUR! ' : '';
  return { title: `${shot}+${runs} RUNS`, sub: `${total} scored  ·  base ${base}`, colour: GOLD };
}

/** Shows the match: its banners and sounds, and every ball as a film on the ground, where there is one. */
export class Coverage {
  ground: Ground | null = null;
  /** The last shot of a leg has been seen out, so that its result may cover the ground. */
  readonly seenOut = signal(false);
  /** The score for the ground's board, which tells of no ball before it has been seen. */
  readonly board = signal<{ state: State; side: Seat } | null>(null);
  #newest: unknown;
  #outcome: (() => void) | null = null;
  #out: Presenter | undefined;

  show(event: Event, state: State, out: Presenter): void {
    this.#out = out;
    const side = batter(state);
    switch (event.type) {
      case 'leg':
        this.restore(state);
        out.banner(`LEG ${state.leg + 1}`, `${at(state.names, side)} bats first`, WHITE, 1600);
        break;
      case 'bowled': {
        this.#ball(state, side, ofWicket(state.ball, event.label, state, side), (newest) => {
          if (!event.allOut || state.innings) return;
          const chaser = other(side);
          this.board.value = { state: { ...state, innings: 1 }, side: chaser };
          this.ground?.bat(chaser);
          // By then a quick chaser may have scored, and need less or nothing.
          if (newest) out.banner('ALL OUT', `${at(state.names, chaser)} needs ${target(state)} to win`, WHITE, 2600);
        });
        break;
      }
      case 'batted':
        this.#ball(state, side, ofVisit(state.ball, event.total, state.base));
        break;
      case 'leg-end':
        out.film(() => {
          // The last balls may have been left out, when darts came fast.
          this.board.value = { state, side };
          this.ground?.celebrate(state.legWinner);
          out.sound(LEG_END);
          this.seenOut.value = true;
        });
        out.later(RESULT_LATEST_MS, () => (this.seenOut.value = true));
    }
  }

  /** Leaves nothing of what was shown, and shows this. */
  restore(state: State): void {
    this.#outcome = null;
    this.seenOut.value = false;
    if (this.ground) this.ground.speed = 1;
    const side = batter(state);
    this.board.value = { state, side };
    if (state.phase === 'play') this.ground?.bat(side);
  }

  /** The ground's own moments. */
  readonly moments = {
    bowl: () => this.#out?.later(BOUNCE_AFTER_MS, () => this.#out?.sound(BOUNCE)),
    hit: (kind: Kind) => this.#out?.sound(HITS[kind]()),
    outcome: () => this.#outcome?.(),
  };

  #ball(state: State, side: Seat, news: News | null, then?: (newest: boolean) => void): void {
    const { ground } = this;
    const { ball } = state;
    const out = this.#out;
    const kind = kindOf(ball);
    const mine = (this.#newest = {});
    const appeal = () => {
      if (this.#newest !== mine) return;
      ground?.howzat();
      out?.sound(APPEAL);
    };
    const tell = () => {
      this.board.value = { state, side };
      if (news) out?.banner(news.title, news.sub, news.colour, BANNER_MS);
      out?.sound(OUTCOMES[kind]);
      if (ball.wickets === 1) out?.sound(APPEAL);
      if (ball.wickets > 1) out?.later(APPEAL_AFTER_MS, appeal);
    };
    if (!ground) {
      tell();
      out?.later(FLAT_HIT_AFTER_MS, () => out.sound(HITS[kind]()));
    }
    out?.film(async ({ wait }) => {
      const fullMs = then && !ground ? ALL_OUT_AFTER_MS : BANNER_MS;
      let seenMs = ground ? -1 : 0;
      this.#outcome = () => {
        seenMs = 0;
        this.#outcome = null;
        tell();
      };
      ground?.deliver(ball, side);
      let shownMs = 0;
      while (seenMs < (this.#newest === mine ? fullMs : LEAST_MS)) {
        if (ground) ground.speed = this.#newest === mine ? 1 : HURRIED;
        await wait(LOOK_MS);
        shownMs += LOOK_MS;
        if (seenMs >= 0) seenMs += LOOK_MS;
        else if (shownMs > NEWS_LATEST_MS) this.#outcome?.();
      }
      if (ground) ground.speed = 1;
      then?.(this.#newest === mine);
    });
  }
}
