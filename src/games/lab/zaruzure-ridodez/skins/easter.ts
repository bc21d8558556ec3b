import { jokes, type Skin } from './skin';

export const easter: Skin = {
  id: 'easter',
  container: 'basket',
  treats: ['Chocolate Egg', 'Hot Cross Bun', 'Daffodil', 'Chick', 'Carrot'],
  colors: ['#8a5a2b', '#e0a35c', '#ffe14a', '#ffd23a', '#ff8a1c'],
  wild: 'Golden Egg',
  wildSign: '★',
  banners: {
    inItGoes: 'IN THE BASKET',
    gift: 'SHARE THE HUNT',
    tree: 'IN THE HEDGE',
    star: 'GOLDEN EGG!',
    full: 'BASKET FULL! +10',
    reward: 'EGG CRACKED!',
    wreath: 'NEW EGG HUNT',
    winner: 'TOP BUNNY',
    tie: 'LAST EGG',
  },
  sounds: {
    inItGoes: ['pop', 'thud'],
    gift: ['slide', 'whoosh'],
    tree: ['short'],
    star: ['sparkle'],
    starBull: ['sparkle', 'bell'],
    full: ['chime', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['ping'],
    winner: ['victory'],
  },
  palette: { bg: '#3f7d3a', bg2: '#13301a' },
  jokes: jokes(`
    Why did the chocolate egg hide? = It was a little chicken.
    What do you call a chocolate egg in the sun? = Pudding.
    Why was the chocolate egg so proud? = It came from a good mould.
    Why do chocolate eggs never tell jokes? = They’d crack each other up.
    How does a chocolate egg leave in a hurry? = It makes a wrapper-d exit.
    What did the egg say to the toast? = “Lend me a soldier.”
    Why did the egg go to school? = To get egg-ucated.
    Why was the egg afraid of Mondays? = It’s hard to get out of the shell.
    How do eggs get up the hill? = They scramble.
    Why did the egg lose at hide and seek? = Somebody saw it was poached.
    What do you call an egg that goes on trips? = An egg-splorer.
    Why did the hot cross bun go to the gym? = It wanted to be a bit less doughy.
    What makes a hot cross bun so cross? = Being left until it’s cold.
    How do you calm a hot cross bun? = Butter it up.
    Why did the bun win at noughts and crosses? = It had a cross ready.
    What did the raisin say to the bun? = “I’m glad I’m in on this.”
    Why do buns never get lonely? = They come by the dozen.
    Why did the daffodil take up the trumpet? = It was born with one.
    Why did the bee sit on the daffodil? = It had a reserved seat.
    Why are daffodils such good musicians? = They bring their own trumpets.
    What do daffodils do when they’re tired? = They go back to their beds.
    Why was the daffodil so well behaved? = It was raised in a good bed.
    Why did the tulip copy the daffodil? = It had no idea where to start.
    Why did the chick stay behind after school? = For some egg-stra lessons.
    What do you call a chick that does magic? = A cluck-and-dagger act.
    Why did the chick cross its legs? = It forgot to go before the hunt.
    How do chicks send letters? = In hen-velopes.
    Why was the chick so good at maths? = It counted itself before it hatched.
    What do chicks sing in the bath? = “Cheep, cheep, cheep, I’m clean.”
    Why don’t chicks buy much? = They only like what’s cheep.
    Why did the carrot blush? = It saw the salad dressing up.
    What do you call a carrot at a party? = The root of all fun.
    Why did the carrot get lost? = It took the wrong root.
    What do carrots say at weddings? = “Lettuce raise a glass.”
    Why did the carrot wear glasses? = It had helped everyone but itself.
    Why did the carrot join the band? = It knew all the root notes.
    Why did the bunny carry a comb? = For the bits that stick up. Its ears.
    Why did the bunnies move house? = They needed room for two more ears.
    What do you call a bunny with two baskets? = Optimistic.
    Why did the bunny lose the race? = It stopped to hide the finish line.
    What do you call a bunny with a spade? = The new landlord.
    Why do bunnies love the stairs? = Every step is a warm-up.
    Why did the bunny win the dance? = It never put a foot down for long.
    How do bunnies travel light? = One hop, one bag, no eggs.
    Why did the bunny wear a hard hat? = It was digging a new extension.
    What do you call a tired bunny? = Out of hop.
    Why was the bunny unhoppy? = Someone had found all the eggs.
    What do bunnies say at the dartboard? = “One more hop to the line!”
    What do you call a sleeping lamb? = A baa-by on a break.
    Why did the lamb bring a jumper? = It came with it.
    What’s a lamb’s favourite game? = Baa-dminton.
    Why did the lamb call the police? = Somebody had pulled the wool.
    Why did the duck bring a towel? = Water usually runs off its back.
    Why did the duck get a detention? = It kept making wise quacks.
    Why did the duck get up so early? = Somebody had drained the bed.
    Why did the hen stop mid-road? = She wanted to lay it on the line.
    Why did the hen sit on the clock? = She wanted eggs on time.
    What does a hen do in a choir? = She hits every cluck.
    Why did the basket go on holiday? = It had too much on its handle.
    What did the hedge say to the egg? = “I’ve got you covered.”
    Why did the frog love the spring? = It’s got a lot of bounce.
    Why did the bear get up in spring? = Its alarm clock was in full bloom.
    Why did the worm sleep in? = It had heard about the early bird.
  `),
};
