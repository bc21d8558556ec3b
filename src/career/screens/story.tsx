// The cards between matches and stages.
import './story.css';
import type { ComponentChildren } from 'preact';
import { grouped, ordinal } from '../../common/wording';
import { classes } from '../../ui/classes';
import { STAGES } from '../engine/stages';
import type { CareerState, StoryCard } from '../state';
import * as words from '../words';
import { career } from './career';
import { engine } from './engine';
import { splitName } from './names';
import { Act, Portrait, picture } from './parts';
import { nickNameOf } from './people';
import { backdrop, NEWSPAPER, trophyPicture } from './pictures';
import { BLURBS } from './stage';
import { Choice } from './start';

/**
 * Picks the one card type out of the union, so that each component below sees just the fields its
 * card has.
 */
type CardOf<Type extends StoryCard['type']> = Extract<StoryCard, { type: Type }>;

/**
 * What the cards have in common; the buttons come in as children, because each card offers its own
 * way on.
 */
interface FrameProps {
  eyebrow: string;
  /** The eyebrow isn't gold. */
  plain?: boolean;
  title: ComponentChildren;
  text?: ComponentChildren;
  /** Above the text, or beside it. */
  art?: ComponentChildren;
  children: ComponentChildren;
}

/**
 * The class 'pictured' depends on whether art was given, so a card that leaves out its picture
 * also gets the layout without one.
 */
function Frame({ eyebrow, plain, title, text, art, children }: FrameProps) {
  return (
    <div class={classes('rir-story', !!art && 'pictured')}>
      {art}
      <div class="rir-tale">
        <p class={classes('rir-eyebrow', plain && 'plain')}>{eyebrow}</p>
        <h1>{title}</h1>
        {text && <p>{text}</p>}
        {children}
      </div>
    </div>
  );
}

/**
 * The plain way on from a card. Cards that offer a choice name a pick: act instead, or next to it.
 */
const Close = ({ children }: { children: ComponentChildren }) => (
  <Act act="story:ok" closes>
    {children}
  </Act>
);

/**
 * A stage without a trophy gives an empty text.
 */
const trophyName = (stage: number): string => words.TROPHIES[stage]?.name ?? '';
const stageName = (stage: number): string => STAGES[stage]?.name ?? '';

/**
 * A null place means a knockout: with ok it was won, otherwise ko names the round of the exit. If
 * that is missing too, the first sentence is dropped and just the call to go again remains.
 */
function resultText({ ok, pos, ko }: CardOf<'headline'>): string {
  if (ok) return pos === null ? 'You won it.' : `You finished ${ordinal(pos)}.`;
  const end = pos === null ? (ko ? `Out in the ${ko.toLowerCase()}. ` : '') : `You finished ${ordinal(pos)}. `;
  return `${end}Same rivals, new fixtures. Go again.`;
}

/** In hundredths of the paper's width, so that a text of any length fills its place. */
const mastheadSize = (text: string): string => `${Math.min(9, 145 / text.length)}cqw`;
/**
 * Goes by the square root because a headline wraps: a text four times as long gets letters half
 * the size and fills about the same area. 16 characters give 11, 64 give 5.5, and up to 13 the
 * limit of 12 holds. The masthead is one line, so its size falls in step with its length.
 */
const headlineSize = (text: string): string => `${Math.min(12, 44 / Math.sqrt(text.length))}cqw`;

function Newspaper({ card, state }: { card: CardOf<'headline'>; state: CareerState }) {
  const { stage, ok, paper, headline } = card;
  // A success shows the trophy, a failure the place where the stage was played.
  const photo = ok ? trophyPicture(words.TROPHIES[stage]?.id ?? '') : backdrop(stage);
  // Filled in before it is measured, as the player's own details change the length.
  const cry = words.fill(headline, state.me);
  // The caption already says 'with the', so a leading 'The ' is taken off the trophy's name.
  return (
    <article class="rir-paper" style={{ backgroundImage: picture(NEWSPAPER) }}>
      <h2 style={{ fontSize: mastheadSize(paper) }}>{paper}</h2>
      <h3 style={{ fontSize: headlineSize(cry) }}>{cry}</h3>
      <figure class={classes(ok && 'won')}>
        <img src={photo} alt="" />
      </figure>
      <p>
        {state.me.name}
        {ok && ` with the ${trophyName(stage).replace(/^The /, '')}`}
      </p>
    </article>
  );
}

/**
 * The paper is the picture, while the frame beside it tells the same result in plain words.
 */
function Headline({ card, state }: { card: CardOf<'headline'>; state: CareerState }) {
  const name = stageName(card.stage);
  return (
    <Frame
      eyebrow={card.ok ? 'Stage complete' : 'Not this time'}
      title={card.ok ? `${name} done` : `Back to ${name}`}
      text={resultText(card)}
      art={<Newspaper card={card} state={state} />}
    >
      <Close>Continue</Close>
    </Frame>
  );
}

/**
 * Only announces the bonus; no coins are added here.
 */
function Trophy({ card: { stage, id, bonus } }: { card: CardOf<'trophy'> }) {
  return (
    <Frame
      eyebrow="Trophy presentation"
      title={trophyName(stage)}
      text={`It’s going in the cabinet. Plus a ${grouped(bonus)}-coin bonus.`}
      art={
        <div class="rir-trophy">
          <i />
          <img src={trophyPicture(id)} alt="" />
        </div>
      }
    >
      <Close>Lift it</Close>
    </Frame>
  );
}

/**
 * No offer is marked as chosen, since a press takes it at once. Refusing is the same story:ok that
 * closes other cards.
 */
function Sponsor({ card: { options }, state }: { card: CardOf<'sponsor'>; state: CareerState }) {
  return (
    <Frame
      eyebrow="Sponsor offer"
      title={`Two companies want ${splitName(state.me.name)[0]}`}
      text="Pick one. Paid in coins: play money for looks, never real money."
    >
      {options.map(({ id, name, blurb }) => (
        <Choice key={id} act={`pick:sponsor:${id}`} on={false} title={name}>
          {blurb}
        </Choice>
      ))}
      <Act act="story:ok" kind="ghost">
        No thanks
      </Act>
    </Frame>
  );
}

function Nickname({ card: { options }, state }: { card: CardOf<'nickname'>; state: CareerState }) {
  // An empty or missing nickname makes this falsy, and both texts below then use their own
  // wording: 'your name' and 'mine'.
  const current = state.me.nick && `‘${state.me.nick}’`;
  return (
    <Frame
      eyebrow="New nicknames unlocked"
      title="The papers have a name for you"
      text={`Keep ${current || 'your name'} or take a new one.`}
    >
      {options.map((nick) => (
        <Choice key={nick} act={`pick:nickname:${nick}`} on={false} title={`‘${nick}’`} />
      ))}
      <Act act="story:ok" kind="ghost" closes>
        Keep {current || 'mine'}
      </Act>
    </Frame>
  );
}

/**
 * Offers the first four walk-ons of the list, so their order in words decides which are free. The
 * one in use is lit, and the card has no button to decline.
 */
function WalkOn({ state }: { state: CareerState }) {
  return (
    <Frame eyebrow="Walk-on" title="Choose your walk-on" text="One of these is free now. The rest are in the Shop.">
      {words.WALKONS.slice(0, 4).map(({ id, name, blurb }) => (
        <Choice key={id} act={`pick:walkon:${id}`} on={id === state.me.walkon} title={name}>
          {blurb}
        </Choice>
      ))}
    </Frame>
  );
}

function Rival({ card: { id, text }, state }: { card: CardOf<'rival'>; state: CareerState }) {
  // An id that the engine doesn't know leaves the portrait out; the text is shown all the same.
  const rival = engine.byId(id);
  return (
    <Frame
      eyebrow={`Rivals · ${nickNameOf(id)}`}
      title={words.fill(text, state.me)}
      art={rival && <Portrait of={rival} />}
    >
      <Close>Continue</Close>
    </Frame>
  );
}

/**
 * Takes its target from STAGES, so the card repeats the rule that the stage screen shows.
 */
function Replay({ card: { stage } }: { card: CardOf<'replay'> }) {
  // The empty object keeps a stage number without rules from throwing here.
  const { name, target } = STAGES[stage] ?? {};
  return (
    <Frame
      eyebrow="Replay"
      plain
      title={`${name}, again`}
      text={`New fixtures, the same rivals. ${target}. You can never drop below where you started.`}
    >
      <Close>Go again</Close>
    </Frame>
  );
}

/**
 * Introduces a stage, and a further attempt at it; the attempt is mentioned from the second on.
 */
function StageIntro({ card: { stage, attempt }, state }: { card: CardOf<'stage'>; state: CareerState }) {
  const { name, target, avg } = STAGES[stage] ?? {};
  // True just for the opening of a career: the stage it started at, with no match played. A later
  // stage or a repeat gets 'Continue'.
  const first = stage === state.startTier && state.matches.length === 0;
  return (
    <Frame
      eyebrow={`Stage ${stage + 1} of 5${attempt > 1 ? ` · attempt ${attempt}` : ''}`}
      title={<strong>{name}</strong>}
      text={BLURBS[stage]}
    >
      <p>
        {target}. Opponents average around {avg}.
      </p>
      <Close>{first ? 'Let’s go' : 'Continue'}</Close>
    </Frame>
  );
}

/**
 * Each test narrows the union, so what is left at the end is the stage card. A new type of card
 * needs its own line before that, or the last one no longer compiles.
 */
function Card({ card, state }: { card: StoryCard; state: CareerState }) {
  if (card.type === 'headline') return <Headline card={card} state={state} />;
  if (card.type === 'trophy') return <Trophy card={card} />;
  if (card.type === 'sponsor') return <Sponsor card={card} state={state} />;
  if (card.type === 'nickname') return <Nickname card={card} state={state} />;
  if (card.type === 'walkon') return <WalkOn state={state} />;
  if (card.type === 'rival') return <Rival card={card} state={state} />;
  if (card.type === 'replay') return <Replay card={card} />;
  return <StageIntro card={card} state={state} />;
}

export function StoryScreen() {
  const state = career.value;
  // The story is a queue and its front card is the one on show; the next appears once the career
  // no longer holds this one.
  const card = state?.story[0];
  // An empty queue draws nothing, so moving on to another screen is not done here.
  if (!state || !card) return null;
  // The card's type becomes a class, and its stage picks the backdrop, handed to the stylesheet as
  // --room.
  return (
    <main class={classes('rir-cards', card.type)} style={{ '--room': picture(backdrop(card.stage)) }}>
      <Card card={card} state={state} />
    </main>
  );
}
