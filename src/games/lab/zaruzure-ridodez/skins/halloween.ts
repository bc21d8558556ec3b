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
    How do you mend a broken pumpkin? = With a pumpkin patch.
    Why did the pumpkin smile all night? = Somebody had carved it that way.
    What’s a pumpkin’s favourite sport? = Squash.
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
    Why do witches wear name badges? = To tell which witch is which.
    What do witches put on their toast? = Scream cheese.
    Why did the witch stop her broom? = She wanted a quick sweep.
    What’s a witch’s best subject? = Spelling.
    Why was the broom late for work? = It over-swept.
    What do you call two witches in one house? = Broom-mates.
    Why did the cauldron feel poorly? = Something was brewing.
    Why did the glow stick get all the prizes? = It always shone.
    What did the glow stick say to the torch? = “Snap out of it!”
    Why do glow sticks never feel gloomy? = They look on the light side.
    How do you cheer up a glow stick? = Give it a shake and it beams.
    What do ghosts have for pudding? = Boo-berry pie and I-scream.
    Why did the ghost go up the stairs? = To raise its spirits.
    Where do little ghosts go while parents work? = Day-scare.
    Why are ghosts so bad at fibbing? = You can see right through them.
    What do ghosts wear when it rains? = Boo-ts.
    Why did the ghost need a plaster? = It had a boo-boo.
    What’s a ghost’s favourite ride? = The roller-ghoster.
    How do ghosts like their eggs? = Terri-fried.
    Why did the ghost lose the quiz? = It didn’t have a ghost of a chance.
    Why didn’t the skeleton go to the ball? = It had no body to go with.
    What does a skeleton order for dinner? = Spare ribs.
    Why are skeletons so calm? = Nothing gets under their skin.
    What instrument do skeletons play? = The trom-bone.
    Why did the skeleton laugh at the joke? = It found it rather humerus.
    Why did the mummy need a holiday? = She was all wound up.
    What music do mummies like? = Wrap.
    Why do mummies keep their secrets? = They have them under wraps.
    Why did the vampire brush his teeth? = He had bat breath.
    What’s a vampire’s favourite fruit? = A neck-tarine.
    Why did the vampire take up art? = He liked to draw.
    Why did the spider buy a laptop? = It wanted its own website.
    What do spiders eat with their burgers? = French flies.
    Why was the spider so good at darts? = It had eight throwing arms.
    What do you call a spider bride? = A newly-web.
    Why did the owl miss the party? = It couldn’t give a hoot.
    What did the owl say at the door? = “Who goes there? Who? Who?”
    Why did the moon skip its dinner? = It was already full.
    How does the moon cut its hair? = E-clipse it.
    What do you call a werewolf with no clue? = An unaware-wolf.
    Why did the monster eat the lamp? = He fancied a light snack.
    How do monsters like their tea? = By the bucketful.
    What do monsters read in bed? = A ghost writer.
    Why did the scarecrow win the darts? = He was outstanding in his field.
  `),
};
