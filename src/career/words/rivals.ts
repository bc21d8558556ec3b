import type { RivalWords } from './types';

/** Where a rival isn't there to be played, a bracket says how they are heard. `{first}` may come out as "you". */
export const RIVALS: Readonly<Record<string, RivalWords>> = {
  'r-kai': {
    arc: 'A cocky lad from your local laughs at your throw, chases you up the ladder and ends up as your loudest supporter.',
    lines: [
      {
        pre: [
          'That’s my board, {first}. I’ve got a stool with a dent in it and everything.',
          'My mum’s filming this. Try to outlast the adverts.',
          'I said I’d be home by nine. No offence.',
        ],
        beatYou: [
          'Cheer up, {first}. Losing to me will be a good story in ten years.',
          'That’s going on the wall by the gents’. Framed.',
          'Lovely throw you’ve got. It’s where it lands that’s the trouble.',
        ],
        youBeat: [
          'You never practise! I’ve watched you not practise!',
          'Fine. I’m still the good-looking one in the team photo.',
          'Best of seven? Best of nine? Where are you going?',
        ],
        story: ['Kai Darnell has chalked himself up as Pub League champion, and nobody has thrown a dart yet.'],
      },
      {
        pre: [
          'County, eh? They’ve got a proper carpet here, {first}. Don’t drop anything.',
          'I told everyone at the Flight you got lucky. Don’t make me a liar.',
          'I bought a tie for this. That’s how seriously I’m taking you.',
        ],
        beatYou: [
          'Worth every penny, this tie.',
          'I’ll save you a seat on the bus home, {first}. You can hold my case.',
          'See? When I’m good, I’m nearly as good as I say.',
        ],
        youBeat: [
          'I’m starting to think it’s you and not the dartboard.',
          'Don’t tell them at the Flight. I’ll tell them. I tell it better.',
          'Where did you learn that finish? No, don’t say Dave. It was Dave.',
        ],
        story: [
          'Kai Darnell has made the county side, and has told the bus driver, the bus and most of the ring road.',
        ],
      },
      {
        pre: [
          'I sat next to you on purpose, {first}. Not to copy. All right, to copy.',
          'Brenda gave me six out of ten for attitude. I’ve got LOADS of attitude.',
          'If only one of us gets the Card, I’ll be unbearable. Fair warning.',
        ],
        beatYou: [
          'Top of the class. First time in my life. Let me have this.',
          'You had me worried, {first}. Don’t write that down.',
          'Ask to copy my homework. Go on. Ask.',
        ],
        youBeat: [
          'I’d be furious if it was anybody else. It’s annoying that it isn’t.',
          'Put in a word for me with Brenda, {first}. She likes winners.',
          'I practised for that. Actual practice. What a waste of a Tuesday.',
        ],
        story: ['Kai Darnell has turned up at Dart School with three sets of darts and no pen.'],
      },
      {
        pre: [
          'Look at us, {first}. Name badges. Same ribbon as the telly lot.',
          'I want you to do well this year. Just not in the next hour.',
          'I’ve kept us two chairs in the players’ bar. Loser carries them.',
        ],
        beatYou: [
          'I nearly said sorry. Growing up’s awful.',
          'You’ll win the next one, {first}. I’ve told people you will.',
          'I only know how to beat you because I never miss you play.',
        ],
        youBeat: [
          'Good. I mean, bad. But good. Go and win the thing.',
          'That’s the throw I used to laugh at. I take back nearly all of it.',
          'I’ll ring the Flight, {first}. They’ve got us on the big telly.',
        ],
        story: [
          'Surprise in the players’ bar: Kai Darnell has had a supporter’s T-shirt printed, and the name on the back is yours.',
        ],
      },
      {
        pre: [
          'I’ve got your T-shirt on under this one, {first}. Don’t tell the referee.',
          'Half the Flight’s here for you and half for me. Dave’s sat in the aisle.',
          'If it has to end, I’d like it to end against you. With me winning.',
        ],
        beatYou: [
          'I’ve had a line ready for this for years. Can’t remember it. Come here.',
          'I’ll carry your name on with me, {first}. It’s on my T-shirt anyway.',
          'They’re singing my name, and I keep looking round for you.',
        ],
        youBeat: [
          'Go on, then. Go and win it. I’ll start the singing.',
          'I always said you’d do it, {first}. All right, since Thursday.',
          'Losing to the champion doesn’t count. So you’d better be the champion.',
        ],
        story: ['Kai Darnell has filled a coach at The Crooked Flight, and the only song they know is about you.'],
      },
    ],
  },
  'r-dave': {
    arc: 'The pub team’s old champion beats you kindly, loses to you proudly, and then carries your bag as your coach.',
    lines: [
      {
        pre: [
          'Sit down a minute, {first}. The board’s not going anywhere, and nor am I.',
          'I take a leg or two to warm up. So does the boiler.',
          'Thirty-one years I’ve stood here. I’ve worn a dip in it. Mind your ankle.',
        ],
        beatYou: [
          'You threw some lovely darts, {first}. Just in the wrong order.',
          'Double sixteen. Miss it and it forgives you. Write that on your hand.',
          'You’ll have me one day. I’d like to be in when it happens.',
        ],
        youBeat: [
          'Well. I’ve been waiting years for somebody to do that.',
          'First one’s on me, {first}. The pint, I mean. And the lesson.',
          'My knees say well played. The rest of me will catch up.',
        ],
        story: ['Dave Hollis has won the pub’s shield so often that he keeps his spare glasses behind it.'],
      },
      {
        pre: [
          'Bigger room, {first}. Same distance. I’ve brought a tape measure if it helps.',
          'I’ve brought a flask and two cups. We can fall out afterwards.',
          'They play music between the legs here. I’ve asked them to stop.',
        ],
        beatYou: [
          'You looked at the crowd. They can’t throw it for you.',
          'Slow start, strong finish. You should have seen my wedding.',
          'Come round on Sunday, {first}. Bring your darts. I’ve things to show you.',
        ],
        youBeat: [
          'I’ve nothing left to beat you with. I might have something left to teach you.',
          'That finish was mine, {first}. I’m glad it’s gone to a good home.',
          'I’ll tell them I let you. They won’t believe it, but I’ll tell them.',
        ],
        story: ['Dave Hollis has come out for one last county season, with the same old darts and a new flask.'],
      },
      {
        pre: [
          '(Coach) Breathe out, {first}. Then the dart. In that order.',
          '(Coach) There’s a bacon roll in your bag. It’s for after. I’ve counted them.',
          '(Coach) Everyone here can hit a treble. See who’s still smiling at the double.',
        ],
        beatYou: [
          '(Coach) Good. Now we know what to do on Monday.',
          '(Coach) It’s one match, {first}. I’ve lost umbrellas that upset me more.',
          '(Coach) Say nothing till the car park. Then say all of it.',
        ],
        youBeat: [
          '(Coach) I wasn’t worried. This is just how I hold a flask.',
          '(Coach) That’s the one, {first}. Now do it until it’s boring.',
          '(Coach) Lovely. Shake hands, look humble, and no skipping.',
        ],
        story: [
          'Surprise on the platform: Dave Hollis has given up his place in the league, packed two bacon rolls and made himself your coach.',
        ],
      },
      {
        pre: [
          '(Coach) You can’t win them all today, {first}. So just do today’s.',
          '(Coach) Don’t look at the rankings over breakfast. I’ve sat on the paper.',
          '(Coach) If they’re quick, be slow. If they’re slow, be polite.',
        ],
        beatYou: [
          '(Coach) Right. Chips, bed, practice. I’ll drive.',
          '(Coach) You were beaten, {first}. You weren’t found out. There’s a difference.',
          '(Coach) I’ve seen worse. I’ve thrown worse. I’ve a shield for worse.',
        ],
        youBeat: [
          '(Coach) I shouted. I’d like that kept out of the papers.',
          '(Coach) They want to know who taught you that, {first}. I’ve pointed at Brenda.',
          '(Coach) I’d frame that last dart. I’d only have to dust it, mind.',
        ],
        story: [
          'Dave Hollis has driven you to every event in a van with no radio, and says it has helped your doubles.',
        ],
      },
      {
        pre: [
          '(Coach) It’s the same board, {first}. They’ve just put a lot of people behind it.',
          '(Coach) Double sixteen. You know why. Off you go.',
          '(Coach) I’ve got my best tie on, so there’s no going home early.',
        ],
        beatYou: [
          '(Coach) I’ll remember the walk-on, {first}. The rest is only numbers.',
          '(Coach) We’ll be back. I’ve left my flask here on purpose.',
          '(Coach) Thirty-one years I dreamt of losing on that stage. You’ve gone and done it.',
        ],
        youBeat: [
          '(Coach) I’m all right. It’s the dry ice. Give me a minute.',
          '(Coach) One more, {first}. And when that’s done, one more.',
          '(Coach) I rang the pub. I couldn’t hear a word, so they must be pleased.',
        ],
        story: [
          'Dave Hollis has brought the old pub shield along in a carrier bag, in case you forget where you started.',
        ],
      },
    ],
  },
  'r-roxy': {
    arc: 'The county’s calm champion turns out to be counting under her breath, and lends you her lucky flights when it matters.',
    lines: [
      {
        pre: [
          '(On a poster) One, two, three. That’s all there is to it.',
          '(On a poster) Come and watch. Please don’t cough.',
          '(On a poster) Every dart the same. Every single dart.',
        ],
        beatYou: [
          '(On a poster) Lost tonight? Count to three and throw again.',
          '(On a poster) Steady hands win. Ask mine.',
          '(On a poster) County trials soon. Bring a calm face.',
        ],
        youBeat: [
          '(On a poster) Won tonight? The County is two stops further on.',
          '(On a poster) Good players welcome. Up to a point.',
          '(On a poster) The county title is safe with me. I’ve checked it twice.',
        ],
        story: ['A poster by the dartboard says that Roxanne Vell has not missed a double in public since March.'],
      },
      {
        pre: [
          'Good evening, {first}. One, two, three. Sorry, I was talking to my hand.',
          'I’m perfectly calm. I’ve been calm since four this morning.',
          'I touch the table twice before I throw. Please don’t mention it.',
        ],
        beatYou: [
          'Thank you. I’m going to go and sit in the car for a bit.',
          'You rushed the last one, {first}. I heard it. Everything has a beat.',
          'Still the champion. Nobody look at my left knee.',
        ],
        youBeat: [
          'I lost count. I never lose count. What did you do?',
          'Well played, {first}. I’ll be fine by Wednesday. I’ve put it in the diary.',
          'That’s the first time a room’s been louder than my head.',
        ],
        story: [
          'Surprise at the county draw: Roxanne Vell, the champion who never blinks, heard your name and asked for a glass of water.',
        ],
      },
      {
        pre: [
          'The clock in this hall is slow, {first}. Only a bit. It’s unbearable.',
          'I taught myself to look like this. Inside it’s mostly bees.',
          'Brenda says I must stop counting. I have. Four seconds ago.',
        ],
        beatYou: [
          'One of us had to hold her nerve. I’m as surprised as you are.',
          'If it helps, {first}, I was one dart away from running out of the door.',
          'That was my calmest match yet. On the outside.',
        ],
        youBeat: [
          'I had three darts at it. I counted them. That was the trouble.',
          'You don’t count at all, do you? You just throw it. Extraordinary.',
          'Don’t be nice about it, {first}. I’ll cry, and I’ve got a timetable.',
        ],
        story: [
          'Roxanne Vell has timed the walk from her room to the dartboard, and won’t say what happens if it rains.',
        ],
      },
      {
        pre: [
          'I told my hand that it’s only {first}, and it relaxed. Don’t take that badly.',
          'Ranking points make me itch. Shall we pretend there aren’t any?',
          'You’re the only one here who knows about the bees.',
        ],
        beatYou: [
          'I held on. Did you see? I actually held on.',
          'I’d swap you the points for your pulse, {first}.',
          'You made me play well. I’ll have to lie down and think about that.',
        ],
        youBeat: [
          'Double eighteen. I hit it in my sleep. Perhaps I should have slept.',
          'You have the points, {first}. I’ll have the lie-down.',
          'You just stood there and waited for me to miss. It was very polite.',
        ],
        story: [
          'Roxanne Vell has told a reporter that she gets nervous, and three hundred people have written to say so do they.',
        ],
      },
      {
        pre: [
          'If you’ve got my flights in, {first}, I’m playing against my own luck.',
          'One, two, three. There. That one was for you.',
          'So many people. I’ve counted them. I shouldn’t have counted them.',
        ],
        beatYou: [
          'Keep the flights. They were never the lucky bit.',
          'I didn’t shake, {first}. Not once. Look at my hand. Well, NOW it’s shaking.',
          'I’m sorry it was you. I’m not sorry it was me.',
        ],
        youBeat: [
          'They’re your flights now. Take them all the way up.',
          'I’ve never been so calm, {first}. Losing to a friend is quite restful.',
          'Count to three up there. Then forget the numbers and enjoy it.',
        ],
        story: [
          'Surprise at the dressing-room door: Roxanne Vell has lent you her lucky flights, and only wants them back if you lose.',
        ],
      },
    ],
  },
  'r-gaz': {
    arc: 'A very loud man with a shed company hires a band for his own entrance, and ends up paying for yours.',
    lines: [
      {
        pre: [
          'EVENING, {first}! You’ve the face of someone who needs A SHED!',
          'The landlord said no smoke machine! So I’ve brought TWO SMALL ONES!',
          'They told me to keep it down! I said, keep WHAT down?',
        ],
        beatYou: [
          'GAZ WINS! And ten per cent off all LEAN-TOS!',
          'Don’t sulk here, {first}! Sulk in a SHED! That’s what they’re FOR!',
          'Somebody ring the bell! No? DING DING! I’ll do it myself!',
        ],
        youBeat: [
          'QUIET, everyone! Gaz has lost! All right, not THAT quiet!',
          'You’ve flattened me, {first}! FLAT-PACKED me! There’s a screw left over!',
          'What a finish! I’d put that in a BROCHURE!',
        ],
        story: ['Gaz Pickersgill has joined the Pub League, and the pub next door has asked him to keep it down.'],
      },
      {
        pre: [
          'COUNTY! Bigger room! LONGER ECHO! Hello! Hello! Lovely.',
          'I’ve parked a shed outside, {first}! Loser sleeps in it!',
          'They’ve given me a microphone! They’ll never get it BACK!',
        ],
        beatYou: [
          'ROOFED, FELTED AND FINISHED! Next customer, please!',
          'Chin up, {first}! Even a good shed LEAKS a bit!',
          'Same old price! Even bigger GAZ! Good night, county!',
        ],
        youBeat: [
          'I know good timber when I see it! And I’ve just been HIT with some!',
          'Ring my office, {first}! It’s a shed! There’s a phone in it!',
          'You’ve made me go quiet! Somebody write down the TIME!',
        ],
        story: [
          'Gaz Pickersgill is looking for a fresh face to sell his sheds, and has finally stopped using his own.',
        ],
      },
      {
        pre: [
          'No shouting in Dart School, they say! THIS IS ME WHISPERING!',
          'I built Brenda a bike shed, {first}! I STILL got a detention!',
          'Business is business, darts is darts! I’m TERRIBLE at telling them apart!',
        ],
        beatYou: [
          'GAZ IS TOP OF THE CLASS! Mind the beam, it’s LOW up here!',
          'I’d whisper sorry, {first}, but it wouldn’t CARRY!',
          'Eight foot by six and UNDEFEATED! Since lunch!',
        ],
        youBeat: [
          'That’s what I like! Solid! Good joints! NO WOBBLE!',
          'I’d put you in the showroom window, {first}! At FULL PRICE!',
          'Beaten! In a SCHOOL! My old teachers will be THRILLED!',
        ],
        story: ['Gaz Pickersgill has named a shed after {first}, with two windows and just enough room to throw.'],
      },
      {
        pre: [
          'THE TOUR! I asked for a jacket, a band and a BOUNCY CASTLE! I got the jacket!',
          'Win or lose, {first}, smile for the CATALOGUE!',
          'I’ve got a ranking! An actual NUMBER! Ring my mother!',
        ],
        beatYou: [
          'GAZ HAS DONE IT! Lock up your garden centres!',
          'Patience, {first}! A shed takes a weekend! Greatness takes TWO!',
          'I kept quiet for one whole leg! It nearly KILLED me!',
        ],
        youBeat: [
          'GET IN! I mean, get out! I mean, WHOSE SIDE AM I ON?',
          'I’d lose to you again, {first}! Not SOON! But again!',
          'I’m off home to build something! You’ll need it for the TROPHIES!',
        ],
        story: ['Gaz Pickersgill has paid a brass band to play you on, and has told them to play it louder.'],
      },
      {
        pre: [
          '(On TV) BIG GAZ SHEDS! As leaned on by {first}!',
          '(On TV) I’m not IN it this year! I’m in the ADVERTS! There’s MORE of me!',
          '(On TV) Every shed comes with a chair, so you can watch the DARTS!',
        ],
        beatYou: [
          '(On TV) Half price tomorrow! I’m too upset to do the SUMS!',
          '(On TV) There’s always a shed with the light on, {first}! ALWAYS!',
          '(On TV) That’s a champion’s heart! Pressure-treated! It’ll LAST!',
        ],
        youBeat: [
          '(On TV) WE INTERRUPT THIS ADVERT! GET IN!',
          '(On TV) I backed {first} before the felt was on! BEFORE THE FELT!',
          '(On TV) Free roof! Free door! FREE EVERYTHING! I’ll regret this by MORNING!',
        ],
        story: ['Gaz Pickersgill has bought every advert break of the final, and filled them all with you and a shed.'],
      },
    ],
  },
  'r-brenda': {
    arc: 'A retired champion marks your darts from the back row, teaches you at Dart School, and comes out of retirement to examine you herself.',
    lines: [
      {
        pre: [
          '(Scouting) Stance, seven. Shoes, four. Do go on.',
          '(Scouting) Pretend I’m not here, {first}. The barman does.',
          '(Scouting) A half of shandy and the seat with the good light, please.',
        ],
        beatYou: [
          '(Scouting) Lost, but looked at the board and not the floor. Underline that.',
          '(Scouting) Five out of ten. I once gave a champion four. He sulked for a year.',
          '(Scouting) Chin up, {first}. The pencil is staying out.',
        ],
        youBeat: [
          '(Scouting) Won, and thanked the marker. Seven. Seven and a half.',
          '(Scouting) I’ve sharpened the pencil, {first}. I don’t do that for everybody.',
          '(Scouting) Raw. Untidy. Rather exciting.',
        ],
        story: ['A lady with a pencil has been seen in the back row, giving the whole pub marks out of ten.'],
      },
      {
        pre: [
          '(Scouting) Back straight, {first}. The county is watching. So am I, and I’m worse.',
          '(Scouting) I’ve filled one notebook. I’ve brought another.',
          '(Scouting) Don’t wave. I’m a pot plant.',
        ],
        beatYou: [
          '(Scouting) One bad leg, honestly lost. I’ve passed people for less.',
          '(Scouting) Wrong double, {first}. Right chin.',
          '(Scouting) Could do better. Will do better. I have a form for it.',
        ],
        youBeat: [
          '(Scouting) There’s a desk with your name on it. I carved it myself. Dreadful example.',
          '(Scouting) I clapped, {first}. Once. I expect you heard.',
          '(Scouting) Eight out of ten. Tell nobody.',
        ],
        story: [
          'Surprise in the back row: the lady with the pencil is Brenda Oakley, four times a champion, and the notebook is about you.',
        ],
      },
      {
        pre: [
          'Sit up, {first}. This one counts towards your final mark.',
          'I set this exam. I also intend to pass it.',
          'No gum, no excuses, no double one. We are better than double one.',
        ],
        beatYou: [
          'Homework: two hundred double eights. I shall know.',
          'You’ll learn more from that than I did, {first}. I only learnt that I’ve still got it.',
          'Six. It would have been seven, but you sighed.',
        ],
        youBeat: [
          'Class dismissed. You may keep the chalk.',
          'Nine out of ten, {first}. Nobody gets ten. I never got ten.',
          'Eleven years I’ve waited for a pupil to do that. Wipe the board on your way out.',
        ],
        story: [
          'Surprise on the noticeboard: Brenda Oakley has put herself down for her own Dart School qualifier, in ink.',
        ],
      },
      {
        pre: [
          'They said I’d retired, {first}. I said I’d been marking.',
          'I gave up the school bell, but I still hear it. It says you’re late.',
          'No favours today. I’d take marks off you for accepting one.',
        ],
        beatYou: [
          'I’m sixty-four, my back hurts, and that was delightful.',
          'You knew what I’d do, {first}. You just didn’t believe I’d do it.',
          'Full marks for effort. The points are mine.',
        ],
        youBeat: [
          'I taught you that. I’d like it noted that I taught you that.',
          'My own trick, on my own double. I’m livid, {first}. I’m so proud.',
          'I shall write to your parents. Good news, for once.',
        ],
        story: [
          'Brenda Oakley has come out of retirement, and the tour’s young players have begun to tuck their shirts in.',
        ],
      },
      {
        pre: [
          'This is the exam, {first}. Everything before it was spelling.',
          'I won this the year the roof leaked. I threw in wellingtons. You’ve no excuse.',
          'Once round the hall with the band playing. Then we’ll see who taught whom.',
        ],
        beatYou: [
          'I had one lesson left, and I’m sorry that it was this one.',
          'Chin up, {first}. You had me reaching for the good chalk.',
          'I’ll win it for the whole class. Come and sit at the front.',
        ],
        youBeat: [
          'Ten out of ten. There. I’ve said it. Don’t run in the corridor.',
          'I came back to find out who could do that. It was you all along.',
          'School’s out, {first}. Go and be marvellous.',
        ],
        story: [
          'Brenda Oakley has packed her old champion’s blazer, which still fits, and she would like that reported.',
        ],
      },
    ],
  },
  'r-ziggy': {
    arc: 'The star of every poster, all glitter and fireworks, turns out to be frightened of the quiet between the darts.',
    lines: [
      {
        pre: [
          '(On a poster) ZIGGY VALENTINE! LIVE! LOUD! MOSTLY SEQUINS!',
          '(On a poster) YOU’VE SEEN THE TROUSERS! NOW SEE THE DARTS!',
          '(On a poster) ONE NIGHT ONLY! FORTY-ONE DATES!',
        ],
        beatYou: [
          '(On a poster) DON’T BE SAD! BE THERE!',
          '(On a poster) EVEN THE MOON HAS A DARK SIDE! I DON’T!',
          '(On a poster) FREE GLITTER FOR EVERYONE! NO, YOU CAN’T REFUSE IT!',
        ],
        youBeat: [
          '(On a poster) THINK YOU’RE GOOD? COME AND BE DAZZLED!',
          '(On a poster) EVERY STAR STARTED IN A PUB! MINE HAD A CHANDELIER!',
          '(On a poster) BRING FRIENDS! BRING SUNGLASSES! BRING SPARE SUNGLASSES!',
        ],
        story: [
          'A poster of Ziggy Valentine has gone up by the fruit machine, and somebody has already given it a beard.',
        ],
      },
      {
        pre: [
          '(On TV above the bar) HELLO, EVERY PUB IN THE COUNTRY! PUT YOUR CRISPS DOWN!',
          '(On TV above the bar) THE SUIT WEIGHS TWO STONE! THE DARTS WEIGH NOTHING!',
          '(On TV above the bar) WHO CAN STOP ME? ANYONE? YOU, BY THE COAT STAND?',
        ],
        beatYou: [
          '(On TV above the bar) IF YOU LOST TONIGHT, THIS CARTWHEEL’S FOR YOU!',
          '(On TV above the bar) I FELL OFF A STAGE ONCE! I CALLED IT AN ENCORE!',
          '(On TV above the bar) STAY TUNED! IT GETS SHINIER!',
        ],
        youBeat: [
          '(On TV above the bar) I SMELL TALENT IN THOSE LITTLE ROOMS! OR IS IT PIE?',
          '(On TV above the bar) WINNERS, RAISE A GLASS! TO ME!',
          '(On TV above the bar) COME UP AND SEE ME! FOLLOW THE LIGHTS!',
        ],
        story: [
          'Ziggy Valentine has won on television in a suit with its own light switch, and the whole bar stopped chewing.',
        ],
      },
      {
        pre: [
          'BACK TO SCHOOL, {first}! I’VE PUT SEQUINS ON THE UNIFORM!',
          'I LOST MY TOUR CARD! IT WAS IN THE OTHER CAPE!',
          'SHALL I DIM THE SUIT FOR YOU? TOUGH! IT DOESN’T DIM!',
        ],
        beatYou: [
          'FIREWORKS! Sorry, Brenda. INDOOR fireworks.',
          'YOU SPARKLED, {first}! I JUST HAVE MORE BULBS!',
          'ENCORE! No? Only a handshake? LOVELY HANDSHAKE!',
        ],
        youBeat: [
          'WHO TURNED THE LIGHTS OFF? Oh. It was you.',
          'HAVE A SEQUIN, {first}! You’ll be finding them till JUNE!',
          'I BLAME THE CAPE! It’s being very good about it!',
        ],
        story: [
          'Ziggy Valentine has to win his Tour Card back, because the old one was in a cape that he threw to the crowd.',
        ],
      },
      {
        pre: [
          'OH GOOD, IT’S {first}! Nobody else laughs at the hair!',
          'I WALK ON FOR FOUR MINUTES! It’s the standing still I can’t bear!',
          'LOUDER, PLEASE! I can hear myself think, and I’d RATHER NOT!',
        ],
        beatYou: [
          'TAKE A BOW WITH ME, {first}! I hate doing it alone. I mean, IT LOOKS BETTER!',
          'THAT LAST DOUBLE WAS PURE SHOWBUSINESS! And some praying.',
          'THE SUIT WON! I only carried it!',
        ],
        youBeat: [
          'I SMILED ALL THE WAY THROUGH! Did it look all right?',
          'You let it go QUIET, {first}! That’s CHEATING! It isn’t. But it IS!',
          'SHOW’S OVER! Would you mind walking off with me?',
        ],
        story: ['Ziggy Valentine has asked for louder music between the legs, and for once he didn’t shout it.'],
      },
      {
        pre: [
          'No shouting tonight, {first}. Well. A LITTLE. For the children.',
          'I’m terrified. There, I’ve said it. The suit’s still on, though. LOOK AT IT!',
          'If I go quiet, talk to me. About anything. Bins. Bins are fine.',
        ],
        beatYou: [
          'I did that without the fireworks. Did you see? WITHOUT THE FIREWORKS!',
          'Stand here with me, {first}. It’s a big stage, and you’re good company.',
          'I was shaking under the sequins. It just looks like SPARKLE.',
        ],
        youBeat: [
          'You heard the quiet and you threw anyway. How do you DO that?',
          'Take the lights, {first}. They suit you. MIND, THEY’RE HOT.',
          'I lost, and I’m still here, and nobody’s gone home. WELL I NEVER.',
        ],
        story: [
          'Surprise behind the curtain: Ziggy Valentine has told you that he is scared stiff, and that the fireworks are so nobody hears it.',
        ],
      },
    ],
  },
};
