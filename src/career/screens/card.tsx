/*
 * Presents the coming match before it is played: the opponent's poster with a quote, their traits
 * and figures, what is at stake, and the buttons to start or resume. CardScreen works the step out
 * afresh from the career signal on each render and passes it down, so no match data is kept here.
 * The quote, figures and trait lists are derived from that step while rendering. Once the next
 * step is no longer a match, the screen renders nothing and an effect sends the view to the map.
 */
import './card.css';
import { useEffect } from 'preact/hooks';
import { dotted, oneDecimal } from '../../common/wording';
import { running } from '../../host/session';
import { refreshed } from '../../menus/refreshed';
import type { CareerState, MatchStep, Opponent, Song } from '../state';
import * as words from '../words';
import { career, keptMatch, last, nextStep } from './career';
import { lastDay } from './map';
import { Act, Body, Chips, Poster, TopBar } from './parts';
import { preloadSong } from './song';
import { show } from './view';

const PERSONALITIES: Record<words.Personality, string> = {
  cocky: 'Cocky',
  nervy: 'Nervy',
  steady: 'Steady',
  showman: 'Showman',
};

type Traits = Opponent['traits'];

/**
 * Treble and pressure run in opposite directions: treble 1 is a strength and -1 a weakness, while
 * pressure -1 is the strength and 1 the weakness. A 0 in either shows up in neither list.
 */
const strengths = ({ treble, finisher, pressure }: Traits) => [
  treble === 1 && 'Treble machine',
  !!finisher && 'Strong finisher',
  pressure === -1 && 'Ice-cool on doubles',
];

/**
 * The `!!` matters, because the list component filters out exactly `false`. A missing flag left as
 * undefined would get through and be drawn as an empty paragraph.
 */
const weaknesses = ({ treble, pressure, slowStarter, bottler }: Traits) => [
  treble === -1 && 'Loose on trebles',
  pressure === 1 && 'Doubles go under pressure',
  !!slowStarter && 'Slow starter',
  !!bottler && 'Shaky in deciders',
];

/**
 * Drops the traits that do not apply and falls back to `none`, so a section is never left with a
 * bare heading. The text doubles as the key and has to be distinct within a list.
 */
function Traits({ title, of, none }: { title: string; of: (string | false)[]; none: string }) {
  const found = of.filter((text) => text !== false);
  return (
    <section class="rir-traits">
      <h3>{title}</h3>
      {(found.length > 0 ? found : [none]).map((text) => (
        <p key={text}>{text}</p>
      ))}
    </section>
  );
}

function SongChip({ song }: { song?: Song }) {
  return (
    <button type="button" class="rir-song" data-act="song">
      ♫{' '}
      {song ? (
        <span>
          {song.name} <em>{song.artist}</em>
        </span>
      ) : (
        'Add your own walk-on song'
      )}
    </button>
  );
}

/** What the opponent says before this match. */
function quoteOf({ id, me }: CareerState, { lines, stage, round, attempt }: MatchStep): string {
  // The key is built from the career, stage, round and attempt, with nothing random or timed in
  // it, so a re-render asks for the same line again and a new attempt can bring another.
  return words.fill(words.pickBy(lines.pre, `${id}${stage}${round}${attempt}`), me);
}

function Details({ state, step }: { state: CareerState; step: MatchStep }) {
  const { opp, h2h, stakes, bestOf, toWin, assist, closes } = step;
  // Non-null only when the saved match is the one this career has pending. It adds the Resume
  // button and turns the walk-on button into a quieter "Start again".
  const kept = keptMatch();
  const walkon = words.WALKONS.find(({ id }) => id === opp.walkon)?.name;
  // Two wins and one defeat read "2–1". Without any meeting the figure would be "0–0", so "First"
  // takes its place.
  const figures = [
    [oneDecimal(opp.avg), 'Average'],
    [opp.fav, 'Fav double'],
    [h2h.w + h2h.l > 0 ? `${h2h.w}–${h2h.l}` : 'First', 'Head to head'],
  ];
  return (
    <div class="rir-opponent">
      <p class="rir-eyebrow">
        {dotted(opp.rival && 'Rival', PERSONALITIES[opp.personality], walkon && `${walkon} walk-on`)}
      </p>
      <h2>
        {opp.first} {opp.last}
      </h2>
      {opp.nick && <p class="rir-nick">‘{opp.nick}’</p>}
      <p class="rir-from">
        {opp.town} · plays out of {opp.pub}
      </p>
      <dl class="rir-figures">
        {figures.map(([figure, name]) => (
          <div key={name}>
            <dd>{figure}</dd>
            <dt>{name}</dt>
          </div>
        ))}
      </dl>
      <div class="rir-two">
        <Traits title="STRENGTHS" of={strengths(opp.traits)} none="Solid all round" />
        <Traits title="WEAKNESSES" of={weaknesses(opp.traits)} none="Nothing obvious" />
      </div>
      {stakes.map((text) => (
        <p key={text} class="rir-stake">
          <b>AT STAKE</b>
          {text}
        </p>
      ))}
      <Chips
        of={[
          '501 · double out',
          `Best of ${bestOf} legs`,
          `First to ${toWin}`,
          assist && 'Assist on',
          closes !== undefined && `Closes ${lastDay(closes)}`,
        ]}
      />
      <SongChip song={state.me.song} />
      <footer>
        {kept && <Act act="resume">Resume</Act>}
        <Act act="walkon" kind={kept ? 'ghost' : undefined}>
          {kept ? 'Start again' : 'Walk on'}
        </Act>
        <p class="rir-note">Play it on the board (Doza scores it for you) or tap the scores in by hand.</p>
      </footer>
    </div>
  );
}

/**
 * The hooks have to stay above the early return: Preact matches them by call order, and a render
 * without a match must still run the effect that leaves the screen.
 */
export function CardScreen() {
  // A match has been left, and can be resumed.
  void refreshed.value;
  const state = career.value;
  // The step depends on the clock as well as on the career, so two renders of an unchanged career
  // can give different steps.
  const step = state && nextStep(state);
  const song = state?.me.song;
  // It has to start with the walk-on, not after it.
  useEffect(() => song && preloadSong(song), [song]);
  // Its week has ended meanwhile. A match that is still being played counts all the same, and its result shows first.
  const closed = step?.kind !== 'match' && !running.value && last.value?.shown !== false;
  // Changing the view is a side effect and so waits until after the render. The boolean as
  // dependency makes it run when the card becomes closed, not on each render while it stays so.
  useEffect(() => {
    if (closed) show({ screen: 'map' });
  }, [closed]);
  if (!state || step?.kind !== 'match') return null;
  return (
    <>
      <TopBar title={step.stageName} subtitle={step.label} />
      <Body name="card">
        <Poster of={step.opp} quote={quoteOf(state, step)} />
        <Details state={state} step={step} />
      </Body>
    </>
  );
}
