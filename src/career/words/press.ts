/*
 * Supplies the newspaper for the end of a stage: three headlines for a win and three for a miss,
 * and the paper's name. The texts are templates for `fill`, which sets `{NICK}` in capitals and
 * quotation marks, as in ‘TWO SUGARS’, and falls back to the bare name when there is no nickname.
 * Placeholders must be in capitals here, because `{name}` would come out as typed.
 */
import type { ByStage, Three } from './types';

/** In capitals, for the front page. */
export const HEADLINES: Readonly<Record<'win' | 'miss', ByStage<Three>>> = {
  win: [
    ['REGULARS WEEP AS {NICK} MOVES ON', '{NICK} LEAVES THE PUB, ON PURPOSE', 'SHIELD COMES OFF THE WALL FOR {NAME}'],
    ['THE COUNTY BELONGS TO {NICK}', '{NAME} LIFTS CUP, COUNTY LIFTS GLASS', 'MAYOR LOSES CHAIN TO {NICK}'],
    ['TOP MARKS AND A TOUR CARD FOR {NAME}', '{NICK} PASSES WITH FLYING DARTS', 'SCHOOL’S OUT FOR {NICK}'],
    [
      '{NICK} BOOKS A SEAT AT THE BIG ONE',
      'EIGHT TOWNS, ONE SUITCASE: {NAME} IS THERE',
      'SOMEBODY IRON A SHIRT FOR {NICK}',
    ],
    [
      'TELL THE LOCAL: {NICK} HAS DONE IT',
      'FROM PUB TO TOP! {NAME} WINS THE BIG ONE',
      'BIGGER THAN THE BIG ONE: {NICK}',
    ],
  ],
  miss: [
    ['SAME AGAIN, PLEASE, FOR {NAME}', '{NICK} STAYS FOR ANOTHER ROUND', 'WIRE HAS BLINDER AGAINST {NICK}'],
    ['COUNTY CUP STAYS IN CUPBOARD', 'NO CUP FOR {NAME}, BUT NICE SANDWICHES', '{NICK} LEFT AT THE COUNTY BORDER'],
    ['{NICK} KEPT IN AFTER SCHOOL', 'MUST TRY HARDER, {NAME}', 'NO TOUR CARD: DOG BLAMED'],
    [
      '{NICK} MISSES BUS TO THE BIG ONE',
      'ANOTHER YEAR OF MOTORWAY PIES FOR {NAME}',
      'CLOSE, SAYS {NICK}. NOT VERY, SAYS TABLE',
    ],
    ['{NICK} FALLS, ARENA GASPS', 'THE BIG ONE GETS AWAY FROM {NAME}', 'TROPHY STILL SINGLE, {NICK} STILL KEEN'],
  ],
};

/**
 * Goes by the same stage index as both lists of headlines, so index 2 puts the school's register
 * above the school's headlines.
 */
export const PAPERS: ByStage<string> = [
  'The Crooked Flight Beermat',
  'The County Trumpet',
  'The Dart School Register',
  'The Travelling Arrow',
  'The Big One Extra',
];
