import { jokes, type Skin } from './skin';

export const halloween: Skin = {
  id: 'halloween',
  container: 'treat bag',
  treats: ['Toffee Apple', 'Pumpkin Lantern', 'Bat Biscuit', 'Witch’s Hat', 'Glow Stick'],
  colors: ['#e0412f', '#ff8a1c', '#8f5bd6', '#3fbf6a', '#c6f03a'],
  wild: 'Full Moon',
  wildSign: '●',
  banners: {
    inItGoes: 'IN THE BAG',
    gift: 'SHARE THE SWEETS',
    tree: 'IN THE CAULDRON',
    star: 'FULL MOON!',
    full: 'BAG FULL! +10',
    reward: 'BOO!',
    wreath: 'NEW PUMPKIN PATCH',
    winner: 'TOP TRICK-OR-TREATER',
    tie: 'LAST PUMPKIN',
  },
  sounds: {
    inItGoes: ['pop', 'thud'],
    gift: ['oops', 'whoosh'],
    tree: ['splash'],
    star: ['dive'],
    starBull: ['dive', 'sparkle'],
    full: ['chime', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['drone'],
    winner: ['victory'],
  },
  palette: { bg: '#2a1240', bg2: '#0c0614' },
  jokes: jokes(`
    Why did the toffee apple stay for tea? = It got stuck in.
    What did the toffee apple say to the stick? = “You’re always there to hold me up.”
    Why was the toffee apple late? = It was in a sticky situation.
    What do you call a toffee apple in a hat? = A well-dressed dessert.
    Why did the pumpkin get a good report? = It was very bright inside.
    What do you call a pumpkin that sings? = A jack-o’-tenor.
    What did the pumpkin say to the candle? = “You light up my smile.”
    Why did the pumpkin smile all night? = Somebody had carved it that way.
    Why did the pumpkin roll into the pub? = It heard they had a good spread.
    Why are pumpkins good listeners? = They have an open mind.
    Why did the pumpkin sit on the porch? = It had no legs to stand on.
    Why did the bat biscuit skip supper? = It was already full of dough.
    How do bats like their biscuits? = Upside down, please.
    What do you say to a bat on its birthday? = “Hang in there!”
    Why did the young bat love school? = They had flying lessons.
    Which sport do bats like best? = Take a guess. It’s in the name!
    Why was the bat a bad footballer? = It kept turning up upside down.
    Why did the witch’s hat go to school? = To get a little more to the point.
    What did the hat say to the witch? = “I’ll go on ahead.”
    Why did the witch park by the dartboard? = It was a no-flight zone outside.
    Why did the witch’s toast float? = She’d used the flying pan.
    Why did the witch stop her broom? = She wanted a quick sweep.
    Why did the witch borrow a dictionary? = Her frogs kept coming out as fogs.
    Why did the broom ask for a rest? = It was swept off its feet.
    What do you call two witches in one house? = Broom-mates.
    Why did the cauldron feel poorly? = Something was brewing.
    Why did the glow stick get all the prizes? = It always shone.
    What did the glow stick say to the torch? = “Snap out of it!”
    Why do glow sticks never feel gloomy? = They look on the light side.
    How do you cheer up a glow stick? = Give it a shake and it beams.
    What did the ghost order at the pub? = A white sheet and a straw.
    Why did the ghost hang on the washing line? = It had been a long, damp night.
    Why did the little ghost go to bed early? = It looked a bit washed out.
    Why do ghosts love a dartboard? = The darts go straight through.
    What do ghosts wear when it rains? = Boo-ts.
    Why did the ghost need a plaster? = It had a boo-boo.
    What’s a ghost’s favourite ride? = The roller-ghoster.
    How do ghosts like their eggs? = Terri-fried.
    Why did the ghost lose the quiz? = It didn’t have a ghost of a chance.
    Why did the skeleton wear a jumper? = The wind kept whistling through.
    What does a skeleton say before a meal? = “Bone appetit!”
    Why did the skeleton lose at cards? = Everyone could see inside him.
    Why did the skeleton play the xylophone? = It ran in the family. Ribs and all.
    Why did the skeleton laugh at the joke? = It found it rather humerus.
    Why did the mummy need a holiday? = She was all wound up.
    Why did the mummy miss the bus? = She got tied up at home.
    Why do mummies keep their secrets? = They have them under wraps.
    Why was the vampire bad at darts? = He kept asking for the night game.
    Why did the vampire buy a lamp? = He wanted a little bite-light.
    Why did the vampire take up art? = He liked to draw.
    Why did the spider love the dartboard? = It came with its own web of wires.
    What do spiders eat with their burgers? = French flies.
    Why was the spider so good at darts? = It had eight throwing arms.
    What do you call a spider bride? = A newly-web.
    Why did the owl miss the party? = It couldn’t give a hoot.
    What did the owl say at the door? = “Who goes there? Who? Who?”
    Why did the moon stay up all night? = It was only going through a phase.
    Why did the moon turn down a biscuit? = It was watching its crescent.
    What do you call a werewolf with no clue? = An unaware-wolf.
    Why did the monster eat the lamp? = He fancied a light snack.
    How do monsters like their tea? = By the bucketful.
    What do monsters read in bed? = A ghost writer.
    Why did the scarecrow win at darts? = He had a steady arm. Two of them.
  `),
};
