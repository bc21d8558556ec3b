import { jokes, type Skin } from './skin';

export const christmas: Skin = {
  id: 'christmas',
  container: 'stocking',
  treats: ['Bauble', 'Candy Cane', 'Gingerbread Man', 'Satsuma', 'Wind-up Robot'],
  colors: ['#2f7dff', '#ff3448', '#c9772f', '#ff9612', '#a9bccd'],
  wild: 'Christmas Star',
  wildSign: '★',
  banners: {
    inItGoes: 'IN IT GOES',
    gift: 'SECRET SANTA',
    tree: 'UNDER THE TREE',
    star: 'STAR!',
    full: 'STOCKING FULL! +10',
    reward: 'CRACKER!',
    wreath: 'NEW WREATH',
    winner: 'STAR OF CHRISTMAS',
    tie: 'LAST CRACKER',
  },
  sounds: {
    inItGoes: ['bell', 'thud'],
    gift: ['horn', 'whoosh'],
    tree: ['short'],
    star: ['sparkle'],
    starBull: ['sparkle', 'chime'],
    full: ['bell', 'cheer'],
    reward: ['boom', 'coin'],
    wreath: ['chime'],
    winner: ['victory'],
  },
  palette: { bg: '#3a0d0f', bg2: '#12060a' },
  jokes: jokes(`
    Why did the bauble feel dizzy? = It had been hanging round all day.
    What does a bauble do when it’s tired? = It drops off.
    Why was the bauble so good at school? = It was always the brightest.
    What do you call a bauble that tells tales? = A little tree-teller.
    Why did the candy cane win the race? = It knew how to go round the bend.
    How does a candy cane say hello? = “Mint to meet you!”
    Why do candy canes make good friends? = They’ll always hook up with you.
    What do candy canes wear to bed? = Stripy pyjamas, of course.
    Why did the gingerbread man see the doctor? = He felt crumby.
    Where does a gingerbread man keep his money? = In the dough jar.
    What does a gingerbread man do in a hurry? = He makes a bolt for the biscuit tin.
    Why is the gingerbread man never rude? = He was raised in a good oven.
    What do gingerbread men put on their phones? = Chips. Chocolate ones.
    Why did the satsuma stop halfway up the hill? = It ran out of juice.
    What did the satsuma say in the stocking? = “Is there room for a little squirt?”
    Why was the satsuma the star of the party? = It had real a-peel.
    How does a satsuma open its presents? = Segment by segment.
    Why did the robot love Christmas morning? = Everyone was so wound up.
    What is a robot’s favourite carol? = “Silent Bite”.
    Why was the robot late for dinner? = It took a wrong turn of the key.
    What does a robot leave out for Santa? = Micro-chips and oil.
    Why did the stocking go to school? = To get to the foot of the class.
    What did one stocking say to the other? = “You’re the sole of the party.”
    Why are stockings so bad at secrets? = Things always slip out of the toe.
    What do you call a stocking with a hole? = A very generous stocking.
    Why did the elf climb on the shelf? = He’d been told it was high tea.
    How do elves greet each other? = “Small world, isn’t it?”
    What do elves learn in music class? = How to wrap.
    Why was the elf so good at darts? = He had a short throw line.
    What is an elf’s best subject? = Short division.
    Why did the elf glue bells to his shoes? = He wanted a sound footing.
    Which reindeer tells the longest stories? = The one pulling your leg.
    Why do reindeer never get lost? = They always ask the deer next door.
    Why did the reindeer park on the roof? = It was the only sleigh-by.
    What do reindeer call a bumpy landing? = A tile-end.
    Why did the reindeer bring a torch to darts? = His nose was on the blink.
    Why did Santa bring his sack to the pub? = Everyone said it was his round.
    Why did Santa put his boots in the oven? = He fancied a warm-up lap.
    What does Santa say when he’s walking backwards? = “Oh! Oh! Oh!”
    Why did Santa get a parking ticket? = He left his sleigh in a snow zone.
    What did the chimney say to Santa? = “You’ve really let yourself down.”
    Why does Santa never lose at hide and seek? = He has a list of who’s where.
    What do snowmen sing at the pub? = Anything with a cold chorus.
    Why did the snowman leave the sauna early? = He was going to pieces. Wet ones.
    Why did the snowman dislike his new scarf? = It gave him a warm welcome.
    Why did the snowman love the dartboard? = He never lost his cool.
    What does a snowman say by the fireplace? = “I can’t stay. I’m running.”
    Why did the tree refuse to dance? = It was stuck in its pot.
    Why did the tree wear so many lights? = It wanted to branch out.
    What did the tree say to the fairy lights? = “You light up my life.”
    Why did the fairy on the tree look so proud? = She was at the top of her game.
    What do you get from a tree that’s been told off? = Pine-apologies.
    Why did the roast potato get a crown? = It was the king of the crisps.
    Why did the turkey hide behind the sprouts? = Nobody ever looks there twice.
    What do you call a nervous sprout? = A Brussels pout.
    Why did the sprout sit all alone? = Nobody would pass it on.
    Why did the gravy get a medal? = It was always on a roast.
    What did the cracker say to its friend? = “My pop is bigger than yours!”
    Why did the cracker go to bed early? = It was ready to snap.
    Why are paper hats so polite? = They always go on a head.
    What do you sing to a pudding on fire? = “For he’s a jolly hot fellow.”
    Why did the mince pie blush? = It saw the Christmas dressing.
    What’s a snowball’s favourite game? = Anything it can get stuck into.
    Why did the dart ask for Christmas off? = It had a point.
  `),
};
