import type { Personality, PersonalityLines } from './types';

/** What anybody of that temper says. `{first}` may come out as "you", so it never opens a sentence. */
export const PERS: Readonly<Record<Personality, PersonalityLines>> = {
  cocky: {
    pre: [
      'I’ve told the bar to pour my victory pint, {first}. It likes time to settle.',
      'Nice warm-up. Shame that was your best bit.',
      'Shall we say I won and go for chips?',
    ],
    beatYou: [
      'Don’t feel bad, {first}. I’d have lost to me as well.',
      'Same again next week? I could use the rest.',
      'I’d sign your shirt, but there’s a queue.',
    ],
    youBeat: [
      'All right, {first}. Tell people it was close, yeah?',
      'My nan’s ringing. I’ve been gone ages. Well played, whatever.',
      'Enjoy it. I’m off to have a word with my flights.',
    ],
    o180: ['Did anybody film that?', 'Easy. Next question.', 'I’d clap, but my hands are full.'],
    p180: ['Yeah, I taught you that.', 'Lucky. All three of them.', 'Oh, so you HAVE practised.'],
    obust: ['Just testing the rules. They work.', 'I meant that. Keeps it interesting.', 'Who moved the wire?'],
    pbust: ['Ooh. Sums, was it?', 'Too many! Never thought I’d say that to you.', 'Greedy. I like it.'],
    omiss: ['That wire wants arresting.', 'I’m giving you a chance. One.', 'My double’s on its break.'],
  },
  nervy: {
    pre: [
      'Right. Fine. Is it hot in here, {first}, or is it only me?',
      'I’ve tied my laces four times. Good luck. To both of us.',
      'I slept really well. Twenty minutes, straight through.',
    ],
    beatYou: [
      'Hang on, did I win? Could somebody check the chalk?',
      'Sorry, {first}. I mean, not sorry. I mean, well played.',
      'I’m going to sit down now, before my knees find out.',
    ],
    youBeat: [
      'Honestly, {first}, it’s a relief. I can breathe out now.',
      'I knew it. I knew it on the bus. Well played.',
      'You were lovely about it. Horrible would have been easier.',
    ],
    o180: ['Was that me? That was me!', 'Oh no. Now they’ll want another.', 'Nobody touch the board.'],
    p180: ['Oh good. Great. No, really, great.', 'And there go my knees.', 'I didn’t look. I heard it, though.'],
    obust: [
      'I counted it twice. I got two answers.',
      'I knew that. I knew, and I threw it.',
      'Can we not talk about it?',
    ],
    pbust: ['Oh, I felt that one.', 'So it’s not only me, then. Sorry.', 'How are you so calm? Stop it.'],
    omiss: [
      'It moved. Did you see it move?',
      'Don’t think. I’m still thinking.',
      'My hand did that. I wasn’t involved.',
    ],
  },
  steady: {
    pre: [
      'Evening, {first}. Have a good one.',
      'Good board, this. Best of luck.',
      'No rush. Whoever’s better on the night.',
    ],
    beatYou: [
      'Well played, {first}. Closer than it looked.',
      'Thank you for the game.',
      'One or two darts in it. They went my way.',
    ],
    youBeat: [
      'Better player won. Well done, {first}.',
      'No complaints. You finished when it mattered.',
      'Good darts. What are you drinking?',
    ],
    o180: ['That’ll do.', 'Nice when they go.', 'One of those.'],
    p180: ['Lovely throwing.', 'Can’t argue with that.', 'Clean as you like.'],
    obust: ['My mistake.', 'Wrong side of the wire.', 'Should have counted.'],
    pbust: ['Hard luck.', 'Easily done.', 'It’ll still be there for you.'],
    omiss: ['Close. Not in.', 'It’ll come.', 'A shade low.'],
  },
  showman: {
    pre: [
      'LADIES AND GENTLEMEN, spare a thought for {first}!',
      'IS THIS THING ON? Good! SO AM I!',
      'I’ve brought three darts and ONE ENORMOUS ENTRANCE!',
    ],
    beatYou: [
      'WHAT A SHOW! A big hand for {first}, who held the darts beautifully!',
      'THANK YOU! I’m here all season!',
      'Dry those eyes! THE BAR IS STILL OPEN!',
    ],
    youBeat: [
      'BOO! Hiss! Oh, all right. BRAVO, {first}!',
      'UPSTAGED! In my own spotlight!',
      'Take a bow! No, LOWER! Honestly, who trained you?',
    ],
    o180: ['ONE! HUNDRED! AND! ME!', 'DID THE BACK ROW GET THAT?', 'I’LL WAIT! Keep clapping!'],
    p180: ['OI! THAT WAS MY LINE!', 'Stop it! They’re clapping YOU!', 'Oh, so it’s a DOUBLE ACT now!'],
    obust: ['AND FOR MY NEXT TRICK: NOTHING!', 'IT’S ALL IN THE SCRIPT!', 'CUT! From the top, please!'],
    pbust: ['DRAMA! I couldn’t have written it!', 'THE SUSPENSE! The arithmetic!', 'TOO MUCH! And I should know!'],
    omiss: ['I’M MILKING IT!', 'DRUM ROLL! Longer drum roll!', 'They WANTED one more!'],
  },
};
