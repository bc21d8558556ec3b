/** In the order of their pictures. Apart from the world, which the menus need not load to name them. */
export const RIVAL_NAMES = [
  { first: 'Kai', last: 'Darnell', nick: 'Cheeky' },
  { first: 'Dave', last: 'Hollis', nick: 'The Dart' },
  { first: 'Roxanne', last: 'Vell', nick: 'The Metronome' },
  { first: 'Gaz', last: 'Pickersgill', nick: 'Big Noise' },
  { first: 'Brenda', last: 'Oakley', nick: 'The Headmistress' },
  { first: 'Ziggy', last: 'Valentine', nick: 'Razzle' },
] as const;
