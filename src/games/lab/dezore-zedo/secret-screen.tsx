import { colorOf, nameOf } from '../kit/players';
import './secret-screen.css';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { TimerSet } from '../../../common/time';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { ROUNDS } from './logic';
import type { Choice, ShipState } from './state';
import type { Call, Context } from './view';
import { privateView } from './views';

const LONGEST_LOOK_MS = 5000;
/** A shorter one may have been a slip. */
const READ_AFTER_MS = 350;
const TICK_MS = 200;
/** A second press that was meant for the buttons before these. */
const FRESH_MS = 1000;

/** Buttons for whoever holds the device now. At first they take no press, which would still be the last one's. */
function Fresh({ children }: { children: ComponentChildren }) {
  const [fresh, setFresh] = useState(true);
  useLayoutEffect(() => {
    const timers = new TimerSet();
    timers.after(FRESH_MS, () => setFresh(false));
    return () => timers.cancel();
  }, []);
  const stop = fresh ? (event: Event) => event.stopPropagation() : undefined;
  return (
    <div class={classes('pl-stack', fresh && 'fresh')} onPointerDownCapture={stop} onClickCapture={stop}>
      {children}
    </div>
  );
}

interface PeekProps {
  ctx: Context;
  name: string;
  /** Asked for only while it shows. */
  card(): readonly string[] | null;
  onRead(): void;
  children: ComponentChildren;
}

/**
 * Shows a card only for as long as its button is held. A remote or a keyboard can't hold one: there, one press shows
 * the card and the next one hides it. A card that has been open for long goes by itself, but nobody else is called
 * before this player is done with the button: their next press would open the next player's card.
 */
function Peek({ ctx, name, card, onRead, children }: PeekProps) {
  const [held, setHeld] = useState<'by hand' | 'by remote' | null>(null);
  const [open, setOpen] = useState(false);
  const release = useRef<(() => void) | null>(null);
  // Another player's turn, an undo or a new game: no card outlives it.
  useLayoutEffect(
    () => () => {
      release.current = null;
    },
    [],
  );

  /** `finger` is the pointer that holds the button. A remote has none. */
  const press = (finger?: number) => {
    // A remote's second press, or a finger that went up unheard.
    if (release.current) return release.current();
    const since = performance.now();
    let lookedMs = 0;
    const timers = new TimerSet();
    const listening = new AbortController();
    const { signal } = listening;
    const hide = () => {
      lookedMs ||= performance.now() - since;
      timers.cancel();
      setOpen(false);
    };
    const end = () => {
      listening.abort();
      hide();
      if (release.current !== end) return;
      release.current = null;
      setHeld(null);
      if (lookedMs > READ_AFTER_MS) onRead();
    };
    release.current = end;
    timers.after(LONGEST_LOOK_MS, hide);
    for (const type of ['blur', 'pagehide']) addEventListener(type, hide, { signal });
    document.addEventListener('visibilitychange', hide, { signal });
    for (const type of ['pointerup', 'pointercancel'] as const)
      addEventListener(type, ({ pointerId }) => pointerId === finger && end(), { signal });
    ctx.sfx('click');
    ctx.setView({ seen: true });
    setHeld(finger === undefined ? 'by remote' : 'by hand');
    setOpen(true);
  };

  const lines = open ? card() : null;
  return (
    <>
      {lines ? (
        <div class="dz-card">
          <p class="pl-kicker">{name} only</p>
          {lines.map((line, index) => (
            <span key={index}>{line}</span>
          ))}
        </div>
      ) : (
        children
      )}
      <div class="pl-actions">
        <button
          type="button"
          class={classes('pl-btn dz-hold', held && 'held')}
          data-main
          onPointerDown={(event) => {
            // A remote's press is made up, and over at once.
            if (!event.isTrusted) return;
            // A second finger on the button. The first may still find a thumb at the tablet's edge.
            if (release.current && !event.isPrimary) return;
            // Followed even where the finger slides off the game's own page.
            event.currentTarget.setPointerCapture(event.pointerId);
            press(event.pointerId);
          }}
          onClick={({ detail }) => {
            if (!detail) press();
          }}
          onContextMenu={(event) => event.preventDefault()}
        >
          {held === 'by hand' ? 'HOLDING…' : held ? 'HIDE' : 'PEEK'}
          <small>
            {held === 'by hand'
              ? 'Let go when you have read it'
              : held
                ? 'Press again to hide'
                : `Press and hold · only ${name} looks`}
          </small>
        </button>
      </div>
    </>
  );
}

interface BallotProps {
  state: ShipState;
  ctx: Context;
  seat: number;
  /** Undefined when the time is up. */
  cast(choice?: Choice): void;
}

function Ballot({ state, ctx, seat, cast }: BallotProps) {
  const { vote, voteSecs } = state;
  const [left, setLeft] = useState(1);
  const latest = useRef(cast);
  latest.current = cast;
  useLayoutEffect(() => {
    const timers = new TimerSet();
    let leftMs = voteSecs * 1000;
    let before = performance.now();
    timers.every(TICK_MS, () => {
      const now = performance.now();
      if (!ctx.paused) leftMs -= now - before;
      before = now;
      setLeft(Math.max(0, leftMs / (voteSecs * 1000)));
      if (leftMs > 0) return;
      timers.cancel();
      latest.current();
    });
    return () => timers.cancel();
  }, []);
  const choose = (choice: Choice) => {
    ctx.sfx('click');
    cast(choice);
  };
  const others = vote?.choices.filter((choice) => choice !== seat) ?? [];
  return (
    <>
      <p class="pl-kicker">{`${nameOf(state, seat)} · ${vote?.re ? 'Re-vote: who sits out?' : 'Who looks fishy?'}`}</p>
      <div class="dz-time">
        <i style={{ transform: `scaleX(${left.toFixed(3)})` }} />
      </div>
      <div class="dz-choices">
        {others.map((choice, index) => (
          <button
            key={choice}
            type="button"
            data-main={index ? undefined : ''}
            style={{ '--tint': colorOf(state, choice) }}
            onClick={() => choose(choice)}
          >
            <i />
            <Fit>{nameOf(state, choice)}</Fit>
          </button>
        ))}
        {!vote?.re && (
          <button type="button" class="nobody" onClick={() => choose('nobody')}>
            <b>Nobody</b>
          </button>
        )}
      </div>
      <small>{vote?.re ? 'No answer = no vote' : 'No answer = Nobody'}</small>
    </>
  );
}

interface ScreenProps {
  state: ShipState;
  ctx: Context;
  call: Call;
}

/**
 * Where the device goes from hand to hand. Nobody but the player who was called sees a card, and the rules hear of a
 * look or a ballot only when that player is done.
 */
export function SecretScreen({ state, ctx, call }: ScreenProps) {
  const { kind, seat } = call;
  const { round, voteSecs, vote } = state;
  const name = nameOf(state, seat);
  const [stage, setStage] = useState<'pass' | 'ballot' | 'card'>('pass');
  /** Kept until the next card has been read. */
  const ballot = useRef<Choice | undefined>(undefined);
  // What can hardly be seen needn't be drawn: a weak device would be late to answer.
  useLayoutEffect(() => {
    const { scene } = ctx;
    scene?.pause();
    return () => scene?.resume();
  }, []);

  const send = () => {
    const choice = ballot.current;
    if (kind === 'deal') ctx.act({ type: 'peek', id: seat });
    else if (choice === undefined) ctx.act({ type: 'voteTimeout', voter: seat });
    else ctx.act({ type: 'vote', voter: seat, choice });
  };
  const cast = (choice?: Choice) => {
    ballot.current = choice;
    if (!vote?.re && round < ROUNDS) setStage('card');
    else send();
  };

  const title = (
    <h1 class="pl-title" style={{ color: colorOf(state, seat) }}>
      {stage === 'card' ? name : `Pass to ${name}`}
    </h1>
  );
  const passed = (what: string) => (
    <div class="dz-pass">
      <p class="pl-kicker">{`${what} · pass the phone`}</p>
      {title}
      <p>Everyone else: eyes on the balloon!</p>
    </div>
  );
  const peek = (jobRound: number, prompt: ComponentChildren) => (
    <Peek key={stage} ctx={ctx} name={name} card={() => privateView(state, seat, jobRound)} onRead={send}>
      {prompt}
    </Peek>
  );
  return (
    <section class={classes('pl-sheet center dz-secret', stage !== 'pass' && 'solid')}>
      <Fresh key={stage}>
        {stage === 'ballot' && <Ballot state={state} ctx={ctx} seat={seat} cast={cast} />}
        {stage === 'card' &&
          peek(
            round + 1,
            <div class="dz-pass">
              <p class="pl-kicker">{`Vote in · your card for round ${round + 1}`}</p>
              {title}
            </div>,
          )}
        {stage === 'pass' && kind === 'deal' && peek(1, passed('Secret cards'))}
        {stage === 'pass' && kind === 'vote' && (
          <>
            {passed(vote?.re ? 'Re-vote' : 'Secret vote')}
            <div class="pl-actions">
              <button
                type="button"
                class="pl-btn dz-hold"
                data-main
                onClick={() => {
                  ctx.sfx('click');
                  setStage('ballot');
                }}
              >
                VOTE
                <small>{`${name} only · ${voteSecs} seconds`}</small>
              </button>
            </div>
          </>
        )}
      </Fresh>
    </section>
  );
}
