/*
 * Draws the shop's shelves of looks, with a tile for each item that tells whether it is in use,
 * owned or for sale. ShopScreen reads the career signal and passes that one state down to the
 * tiles, so a new career state redraws prices and marks together. Nothing is bought here: a press
 * carries an act such as buy:frame:ID in data-act, and the player's coins aren't looked at before
 * it.
 */
import './shop.css';
import type { CSSProperties } from 'preact';
import { grouped } from '../../common/wording';
import { classes } from '../../ui/classes';
import type { CareerState, Cosmetic } from '../state';
import * as words from '../words';
import { career } from './career';
import { Body, Heading, Panel, TopBar } from './parts';

/**
 * The shape that frames, walk-ons and flair share, which lets one tile draw all three.
 */
interface Item {
  id: string;
  name: string;
  cost: number;
  blurb?: string;
  /** A frame's colour, or a flair's symbol. */
  c?: string;
  t?: string;
}

/**
 * A shelf's kind does several jobs: it is the key into me and owned, the middle part of the act,
 * and the class of the swatch.
 */
const SHELVES: { kind: Cosmetic; title: string; items: readonly Item[] }[] = [
  { kind: 'frame', title: 'Card frames', items: words.FRAMES },
  { kind: 'walkon', title: 'Walk-on styles', items: words.WALKONS },
  { kind: 'flair', title: 'Nickname flair', items: words.FLAIR },
];

/**
 * Use is asked about before ownership, so the item that is worn reads IN USE even when it is also
 * among the owned ones.
 */
function priceOf({ me, owned }: CareerState, kind: Cosmetic, { id, cost }: Item): string {
  if (me[kind] === id) return 'IN USE';
  return owned[kind].includes(id) ? 'OWNED · USE' : `${grouped(cost)} COINS`;
}

function Tile({ state, kind, item }: { state: CareerState; kind: Cosmetic; item: Item }) {
  const { id, name, blurb, c, t } = item;
  // The colour goes to the stylesheet as a custom property; an item without one gets no style at
  // all.
  const swatch: CSSProperties | undefined = c ? { '--frame': c } : undefined;
  return (
    <button
      type="button"
      class={classes('rir-tile', state.me[kind] === id && 'on', state.owned[kind].includes(id) && 'owned')}
      data-act={`buy:${kind}:${id}`}
    >
      <i class={kind} style={swatch} aria-hidden="true">
        {kind === 'walkon' ? '♫' : kind === 'flair' && (t || '–')}
      </i>
      <b>{name}</b>
      {blurb && <span>{blurb}</span>}
      <small>{priceOf(state, kind, item)}</small>
    </button>
  );
}

export function ShopScreen() {
  const state = career.value;
  if (!state) return null;
  return (
    <>
      <TopBar title="Shop" subtitle="Looks only" />
      <Body name="shop">
        <Panel>
          Coins come from prize money and sponsors in your career. They’re play money: they can’t be bought, cashed out
          or swapped for prizes, and they only change how things look.
        </Panel>
        {SHELVES.map(({ kind, title, items }) => (
          <section key={kind}>
            <Heading>{title}</Heading>
            <div class="rir-shelf">
              {items.map((item) => (
                <Tile key={item.id} state={state} kind={kind} item={item} />
              ))}
            </div>
          </section>
        ))}
      </Body>
    </>
  );
}
