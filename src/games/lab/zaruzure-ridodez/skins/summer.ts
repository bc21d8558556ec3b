import { jokes, type Skin } from './skin';

export const summer: Skin = {
  id: 'summer',
  container: 'beach bucket',
  treats: ['Shell', 'Crab', 'Ice Cream', 'Kite', 'Beach Ball'],
  colors: ['#f5a3c0', '#ff5a3c', '#f6e7b8', '#3d9bff', '#ffd23a'],
  wild: 'the Sun',
  wildSign: '☀',
  banners: {
    inItGoes: 'IN THE BUCKET',
    gift: 'SHARE THE PICNIC',
    tree: 'WASHED OUT TO SEA',
    star: 'SUNSHINE!',
    full: 'BUCKET FULL! +10',
    reward: 'MESSAGE IN A BOTTLE!',
    wreath: 'THE TIDE TURNS',
    winner: 'SANDCASTLE CHAMPION',
    tie: 'LAST SPLASH',
  },
  sounds: {
    inItGoes: ['coin', 'thud'],
    gift: ['whistle', 'whoosh'],
    tree: ['splash'],
    star: ['ping'],
    starBull: ['ping', 'sparkle'],
    full: ['bell', 'cheer'],
    reward: ['pop', 'coin'],
    wreath: ['splash'],
    winner: ['victory'],
  },
  palette: { bg: '#0f5d8c', bg2: '#06243a' },
  jokes: jokes(`
    Why did the shell get a phone? = It was tired of being held to ears.
    What did the shell say to the bucket? = “Room for one more little noise?”
    Why are shells so shy? = It takes time to come out of them.
    What do you call a shell that sells things? = A shop on the sea-saw.
    Why did the shell win the singing contest? = It had a lovely conch-alto.
    Why did the crab keep both spades? = He had his hands full of claws.
    How does a crab leave the party? = Sideways, and with a pinch of salt.
    Why did the crab get told off? = He’d been pinching things.
    Why did the crab learn to waltz? = It already knew the side steps.
    Why was the crab so grumpy? = It got up on the wrong side.
    What do crabs use to call home? = A shell phone.
    Why did the crab cross the beach? = It didn’t. It went along it.
    Why did the ice cream call for help? = It was having a meltdown.
    How does an ice cream get to the beach? = By cone-voy.
    What do you call a very clever ice cream? = A smart cone-ie.
    Why did the ice cream hide from the sun? = It didn’t want to go soft.
    What does an ice cream say on its birthday? = “I’m having sundae of my life!”
    Why did the wafer leave the cone? = It felt a bit flaky.
    Why was the ice cream good at darts? = It kept its cool under pressure.
    Why did the kite do so well at school? = It came from a high class.
    Why was the kite always in trouble? = Somebody kept pulling its strings.
    What did the kite say to the wind? = “You really pick me up.”
    Why do kites make poor secret agents? = There are always strings attached.
    How do kites send their news? = By air mail.
    Why did the beach ball get a round of applause? = It was on a roll.
    Why did the beach ball go to the doctor? = It felt deflated.
    What does a beach ball do at a disco? = It has a ball.
    Why is the beach ball such a good friend? = It always bounces back.
    Why did the beach ball skip lunch? = It was full of hot air.
    Why did the bucket look so pale? = It had lost its spade.
    What did the spade say to the sand? = “I really dig you.”
    Why did the sandcastle feel nervous? = The tide was closing in.
    Who rules the sandcastle? = The sand-king, until high tide.
    Why was the picnic so crunchy? = The wind had added the seasoning.
    Why did the seagull join the queue? = It heard the word “chips”.
    What’s a seagull’s favourite meal? = Yours.
    Why did the seagull bring a fork? = It was trying out table manners.
    Why did the fish buy an umbrella? = It was tired of being wet.
    Why did the fish win the spelling test? = It knew all its C words.
    Which fish goes well with jelly? = A jelly-fish, with ice cream.
    What do you call a fish in a deckchair? = Out of its depth.
    Which fish is best at darts? = The bulls-eye bream.
    Why did the octopus need four umbrellas? = It likes to hold hands.
    Why was the octopus late for the beach? = It had eight socks to find.
    Why did the whale miss the bus? = It was having a whale of a time.
    What does a whale play in the band? = The tuba. It’s already wet.
    Why did the shark bring a toothbrush? = Two, in fact. One for each mile.
    Why was the starfish so famous? = It was born a star.
    How does the sea keep its floor tidy? = With a mer-maid.
    Why did the lighthouse keeper smile? = It was a beaming good job.
    Why did the lighthouse get dizzy? = It kept turning its head.
    What did the deckchair say at bedtime? = “I think I’ll fold.”
    Why did the deckchair get the giggles? = Somebody sat on its funny bone.
    Why did the donkey love the beach? = It got a ride to work for once.
    Why don’t palm trees play cards? = They’d show you their palms.
    What do you call a pirate in a paddling pool? = Captain Splash.
    Why did the pirate buy an ice lolly? = It came on its own plank.
    Where do pirates keep their buckets? = On the sand-shelf, me hearties.
    What did the sun cream say to the nose? = “I’ve got you covered.”
    Why did the sun put on a hat? = It had no shade of its own.
    Why did the towel get a day off? = It was all wrung out.
    Why did the coconut wear sunglasses? = It didn’t want to crack a smile.
    Why did the wave go back to sea? = It had left its pebbles on.
  `),
};
