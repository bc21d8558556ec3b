// The words that the career's players are made of. Every name is made up; none is a well-known player's.

import { RIVAL_NAMES } from '../../src/career/rival-names';
import type { WorldRival } from '../../src/career/state';
import type { Personality } from '../../src/career/words';
import type { Traits } from '../../src/contract/launch';

/**
 * Commas are the only separators, so spaces, hyphens and line breaks inside the text don't split
 * an item. "Desmond,\n  Dougie" gives "Desmond" and "Dougie", because the trim takes the line
 * break off. A line that ends without its comma would fuse two names into one with a line break in
 * the middle. Blank pieces, as after a trailing comma, are dropped; order and duplicates are kept.
 */
const listed = (text: string): string[] =>
  text
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);

/**
 * Sixty names, none of which is also in FEMALE_NAMES, so a first name from these two lists belongs
 * to one of them alone.
 */
export const MALE_NAMES = listed(`
  Alf, Arthur, Barney, Bert, Bilal, Brendan, Callum, Cedric, Clive, Colm, Craig, Cyril, Darius, Derek, Desmond,
  Dougie, Ellis, Emlyn, Ernie, Farouk, Fergus, Frank, Geoff, Gethin, Gordon, Graham, Hamish, Harold, Henk, Imran,
  Ivor, Jarek, Jeff, Jonty, Kelvin, Kofi, Lars, Len, Lloyd, Malcolm, Marek, Mick, Neville, Nigel, Norman,
  Olu, Owen, Percy, Ralph, Ravi, Reg, Roland, Sanjay, Sean, Sid, Stan, Tariq, Trevor, Wilf, Winston
`);

/**
 * Forty names against the sixty in MALE_NAMES, so an even draw repeats sooner here.
 */
export const FEMALE_NAMES = listed(`
  Aisha, Agnes, Beryl, Bev, Bronwen, Carol, Cath, Chloe, Dawn, Denise, Doreen, Edith, Eileen, Elsie, Freya,
  Gemma, Glenda, Grace, Hilda, Ingrid, Irene, Jackie, Janet, Joyce, Kasia, Lorna, Mabel, Maeve, Marjorie, Maureen,
  Nadia, Nora, Pam, Priya, Rita, Sheila, Tess, Una, Wendy, Yemi
`);

/**
 * Double-barrelled names such as Bell-Ramsden stay whole, since only commas split. O’Rafferty has
 * a curly apostrophe, so a comparison with the straight one won't match.
 */
export const SURNAMES = listed(`
  Ackroyd, Alderson, Appleyard, Armitage, Ashworth, Bagshaw, Barraclough, Battersby, Birtwistle, Blenkinsop,
  Bracegirdle, Braithwaite, Brearley, Broadbent, Butterworth, Capstick, Clegg, Cockcroft, Crabtree, Cragg,
  Crossley, Dewhurst, Duckworth, Earnshaw, Entwistle, Fairclough, Fawcett, Fazackerley, Garside, Gaunt,
  Greenhalgh, Grimshaw, Hardcastle, Haworth, Hebblethwaite, Helliwell, Heptonstall, Hesketh, Higginbottom, Holdsworth,
  Holroyd, Horsfall, Illingworth, Ingham, Kershaw, Kettlewell, Longbottom, Lumb, Micklethwaite, Midgley,
  Murgatroyd, Naylor, Nuttall, Ogden, Oldroyd, Ollerenshaw, Openshaw, Ormerod, Outhwaite, Pickles,
  Postlethwaite, Ramsbottom, Rawcliffe, Rushworth, Sagar, Shackleton, Shufflebottom, Sidebottom, Stansfield, Sugden,
  Sutcliffe, Tattersall, Thistlethwaite, Threlfall, Tordoff, Uttley, Varley, Wadsworth, Warburton, Whittaker,
  Widdop, Winterbottom, Wolstenholme, Womersley, Yeadon, Achterberg, Adeyemi, Brzozowski, Castellano, Fitzgibbon,
  Halloran, Kowalczyk, Krishnan, Lindqvist, Marchetti, McSweeney, Nwosu, O’Rafferty, Penhaligon, Pritchard,
  Qureshi, Rasmussen, Sandhu, Tregenza, Vandermeer, Bell-Ramsden, Kettle-Shaw, Moss-Gledhill, Thwaite-Parkin
`);

/**
 * Two groups in one flat array: 160 things that get "The " in front, then 40 that stand bare.
 * "Anvil" becomes "The Anvil", while "Biscuit" stays as it is. The article is added by the map, so
 * writing it into the first list would double it, and the group that a new word joins decides how
 * it reads.
 */
export const NICKNAMES = [
  ...listed(`
    Anvil, Apothecary, Badger, Baker, Barge, Barrow, Beekeeper, Bell-Ringer, Bishop, Blacksmith,
    Bloodhound, Boatman, Bookie, Bramble, Brewer, Bricklayer, Buzzard, Cabbie, Candle, Carpenter,
    Cartographer, Caterpillar, Chandler, Chimney, Clockmaker, Cobbler, Compass, Conductor, Conker, Coracle,
    Cormorant, Crane, Cuckoo, Curlew, Dairyman, Deckchair, Detective, Docker, Dormouse, Draughtsman,
    Drayman, Dry-Stone Waller, Dumpling, Engine Driver, Falconer, Farrier, Ferryman, Fiddler, Fishmonger, Florist,
    Footstool, Forklift, Gamekeeper, Gardener, Glazier, Goalpost, Goose, Gravedigger, Greengrocer, Greyhound,
    Grocer, Haberdasher, Hammer Drill, Handbrake, Hat Stand, Hedgehog, Heron, Hod Carrier, Hovercraft, Ironmonger,
    Jackdaw, Joiner, Juggler, Kestrel, Kettle, Kingfisher, Knife Grinder, Ladder, Lamplighter, Lawnmower,
    Librarian, Lighthouse, Lock-Keeper, Locksmith, Lollipop Man, Magpie, Mallet, Mangle, Marrow, Metronome,
    Mill Wheel, Miller, Mole-Catcher, Mousetrap, Nightwatchman, Optician, Organist, Otter, Paperboy, Park Keeper,
    Parsnip, Pawnbroker, Piano Tuner, Pickaxe, Pigeon, Pipe Fitter, Plasterer, Ploughman, Plumber, Pork Pie,
    Porter, Potter, Puffin, Quarryman, Radiator, Ratchet, Referee, Roofer, Rook, Rowing Boat,
    Saddler, Sandpiper, Scarecrow, Scythe, Sexton, Shepherd, Signalman, Snooker Chalk, Spanner, Spirit Level,
    Spoon, Stoker, Stonemason, Stopwatch, Surveyor, Swan, Tailor, Tea Urn, Thatcher, Ticket Inspector,
    Tinker, Toastrack, Toll Keeper, Tortoise, Tractor, Trawler, Trombone, Turnip, Umbrella, Undertaker,
    Upholsterer, Wagon, Wardrobe, Watchmaker, Weathercock, Weaver, Wheelbarrow, Windmill, Wrecking Ball, Yardstick
  `).map((thing) => `The ${thing}`),
  ...listed(`
    Biscuit, Bobbin, Bubbles, Buttons, Chutney, Clogs, Cobnut, Crumpet, Custard, Duffel,
    Flapjack, Gravy, Gumboots, Hobnob, Honeycomb, Marmalade, Mittens, Muffin, Mushy Pea, Nutmeg,
    Piccalilli, Pickle, Pikelet, Pom-Pom, Porridge, Pudding, Rhubarb, Scarf, Scone, Slippers,
    Snuggles, Sprout, Tea Cosy, Teacake, Toffee, Treacle, Tweed, Waffles, Wellies, Woolly
  `),
];

/**
 * Not every town in the career is here: RIVALS also uses Harrogate and Blackpool, so a rival's
 * town can't be relied on to be found in this list.
 */
export const TOWNS = listed(`
  Accrington, Alnwick, Barnsley, Barrow, Batley, Bideford, Bolton, Bootle, Burnley, Bury,
  Cleethorpes, Clitheroe, Consett, Crewe, Cromer, Darlington, Dewsbury, Doncaster, Driffield, Fleetwood,
  Goole, Grimsby, Halifax, Hartlepool, Hawick, Hexham, Huddersfield, Keighley, Kendal, Kilmarnock,
  Leigh, Llanelli, Lowestoft, Merthyr, Morecambe, Nelson, Oldham, Oswestry, Paisley, Penrith,
  Pontefract, Redcar, Rhyl, Rotherham, Scunthorpe, Skipton, Tamworth, Whitby, Wigan, Workington,
  Ballymena, Sligo, Tralee, Ghent, Breda, Zwolle, Bremen, Gdynia, Malmö, Geelong, Dunedin, Moose Jaw
`);

/**
 * With the 24 words of PUB_NOUNS, these 24 make 576 pairs. Some rivals' pubs are such pairs too,
 * for instance "The Patient Heron", so a drawn pair can match one of them.
 */
export const PUB_ADJECTIVES = listed(`
  Baffled, Bashful, Bandaged, Bewildered, Borrowed, Cross-Eyed, Damp, Dizzy, Elderly, Forgetful, Grumbling, Hasty,
  Hiccupping, Lopsided, Nervous, Overdressed, Patient, Rusty, Sleepless, Sneezing, Soggy, Sulking, Unlikely, Wobbly
`);

export const PUB_NOUNS = listed(`
  Anchor, Badger, Bagpipe, Barrel, Bishop, Cauliflower, Donkey, Ferret, Gatepost, Haddock, Heron, Kettle,
  Lobster, Marrow, Otter, Partridge, Pheasant, Pumpkin, Ram, Teapot, Trombone, Turnip, Weasel, Wheelbarrow
`);

/**
 * The type rejects a word that isn't a Personality, but it doesn't notice when one of them is left
 * out here.
 */
export const PERSONALITIES: readonly Personality[] = ['cocky', 'nervy', 'steady', 'showman'];
/**
 * Plain strings, so the compiler won't catch a misspelling. Each of the six is the walkon of
 * exactly one entry in RIVALS.
 */
export const WALKONS = ['singalong', 'spotlight', 'fireworks', 'anthem', 'disco', 'brass'];
/** Those that come more than once are picked more often. */
export const FAVOURITE_DOUBLES = 'D20 D16 D16 D20 D18 D12 D10 D8 D20 D16 D19 D14 D6 D4 BULL'.split(' ');

/**
 * Together with MALE_PORTRAITS this covers 1 to 15, each number once. Moving a number means taking
 * it out of the other list, or both would share that portrait.
 */
export const FEMALE_PORTRAITS = [3, 5, 10, 12, 14];
export const MALE_PORTRAITS = [1, 2, 4, 6, 7, 8, 9, 11, 13, 15];

/**
 * From first to last, avg rises from 40 to 100 and pool never exceeds it, while spread narrows
 * from 8 to 5. The counts add up to 194; with the six RIVALS that makes 200, exactly as many as
 * NICKNAMES holds, so raising a count without adding nicknames upsets that balance. The off and
 * stages rows in RIVALS are also five long, so check them when a stage is added or removed.
 */
export const STAGES = [
  { id: 'pub', name: 'Pub League', avg: 40, pool: 40, spread: 8, count: 34 },
  { id: 'county', name: 'County', avg: 60, pool: 56, spread: 8, count: 34 },
  { id: 'school', name: 'Dart School', avg: 75, pool: 70, spread: 6, count: 44 },
  { id: 'tour', name: 'Pro Tour', avg: 90, pool: 90, spread: 6, count: 46 },
  { id: 'bigone', name: 'The Big One', avg: 100, pool: 95, spread: 5, count: 36 },
];

/**
 * The base that each rival's traits are spread from, so an entry names only what differs from 0.
 * For r-brenda that gives treble -1, finisher 1 and 0 for the other three. Spreading makes a new
 * object each time, so the rivals don't share one. A trait added to the type needs its 0 here, and
 * the rivals then get it without a change.
 */
const NO_TRAITS: Traits = { treble: 0, pressure: 0, slowStarter: 0, finisher: 0, bottler: 0 };

/**
 * Taken by position, not by name. Reordering RIVAL_NAMES would put another person's name on an
 * entry while its id, town and traits stayed.
 */
const [kai, dave, roxy, gaz, brenda, ziggy] = RIVAL_NAMES;

/**
 * The type leaves out k, portrait and rival, so these entries aren't complete WorldRival objects
 * until something supplies those three. Fields written after the name's spread win over it, but id
 * comes before and would lose to an id in RIVAL_NAMES. In each off row the numbers never rise from
 * left to right, as in 10, 6, 3, 2, 1 for r-brenda. A 0 in stages doesn't mean a 0 in off: r-roxy
 * starts with 0 in the one and 6 in the other.
 */
export const RIVALS: readonly Omit<WorldRival, 'k' | 'portrait' | 'rival'>[] = [
  {
    id: 'r-kai',
    ...kai,
    female: false,
    town: 'Halifax',
    pub: 'The Crooked Flight',
    personality: 'cocky',
    fav: 'D20',
    walkon: 'disco',
    traits: { ...NO_TRAITS, treble: 1, pressure: 1 },
    off: [4, 3, 2, 1, 0],
    stages: [1, 1, 1, 1, 1],
  },
  {
    id: 'r-dave',
    ...dave,
    female: false,
    town: 'Halifax',
    pub: 'The Crooked Flight',
    personality: 'steady',
    fav: 'D16',
    walkon: 'singalong',
    traits: { ...NO_TRAITS, slowStarter: 1, finisher: 1 },
    off: [7, 1, 0, 0, 0],
    stages: [1, 1, 0, 0, 0],
  },
  {
    id: 'r-roxy',
    ...roxy,
    female: true,
    town: 'Skipton',
    pub: 'The Patient Heron',
    personality: 'nervy',
    fav: 'D18',
    walkon: 'spotlight',
    traits: { ...NO_TRAITS, treble: 1, bottler: 1 },
    off: [6, 4, 2, 2, 1],
    stages: [0, 1, 1, 1, 1],
  },
  {
    id: 'r-gaz',
    ...gaz,
    female: false,
    town: 'Barnsley',
    pub: 'The Hiccupping Trombone',
    personality: 'showman',
    fav: 'D10',
    walkon: 'anthem',
    traits: { ...NO_TRAITS, pressure: 1, finisher: 1 },
    off: [2, 2, 1, 0, -1],
    stages: [1, 1, 1, 1, 0],
  },
  {
    id: 'r-brenda',
    ...brenda,
    female: true,
    town: 'Harrogate',
    pub: 'The Last Bell',
    personality: 'steady',
    fav: 'D8',
    walkon: 'brass',
    traits: { ...NO_TRAITS, treble: -1, finisher: 1 },
    off: [10, 6, 3, 2, 1],
    stages: [0, 0, 1, 1, 1],
  },
  {
    id: 'r-ziggy',
    ...ziggy,
    female: false,
    town: 'Blackpool',
    pub: 'The Overdressed Lobster',
    personality: 'showman',
    fav: 'D12',
    walkon: 'fireworks',
    traits: { ...NO_TRAITS, treble: 1, slowStarter: 1, bottler: 1 },
    off: [8, 6, 3, 2, 2],
    stages: [0, 0, 1, 1, 1],
  },
];
