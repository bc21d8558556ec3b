/*
 * Checks the reader on phrases as a recogniser might write them, with mishearings, digits and
 * plain talk among them. Every phrase goes through both parse and parseBare, since a total that
 * counts after a trigger word may mean nothing alone and the other way round.
 */
import { expect, test } from 'vitest';
import { isUndo, parse, parseBare } from './reader';

// The columns are the phrase, the total from parse and the total from parseBare; null means no
// score, which is not the same as a score of 0.
test.each([
  ['that was score one forty', 140, null],
  ['Score: one hundred and twenty!', 120, null],
  ['score a hundred and five', 105, null],
  ['score ton', 100, null],
  ['score two forty', null, null],
  ['score ton eighty', 180, null],
  ['score 1 40', 140, null],
  ['score 100 and 40', 140, null],
  ['score 1 hundred and 40', 140, null],
  ['score twenty 6', 26, null],
  ['score no score', 0, null],
  ['score bust', 0, null],
  ['scored sixty then score forty', 40, null],
  ['score one eighty one', null, null],
  ['score two hundred', null, null],
  ['score', null, null],
  ['sure sixty', 60, null],
  ['sure no score', 0, null],
  ['I’m not sure one of them fell', null, null],
  ['are you sure? No', null, null],
  ['make sure to', null, null],
  ['not sure bust is right', null, null],
  ['score sixty and a beer', 60, null],
  ['score bust again', 0, null],
  ['I am not sure to be honest', null, null],
  ['what is the score for Ann', null, null],
  ['sure no problem', null, null],
  ['score for', 4, null],
  ['score twenty for', 24, null],
  ['score won forty', 140, null],
  ['Twenty, twenty, five', null, null],
  ['score twenty twenty five', null, null],
  ['sixty', null, 60],
  ['one forty', null, 140],
  ['won eleven', null, 111],
  ['no score', null, 0],
  ['for', null, null],
  ['oh and for', null, null],
  ['good darts mate', null, null],
  ['sixty quid', null, null],
  ['a hundred and one', null, 101],
  ['forty-five', null, 45],
  ['181', null, null],
  ['', null, null],
])('"%s" is %s after the trigger and %s alone', (heard, triggered, bare) => {
  expect([parse(heard), parseBare(heard)]).toEqual([triggered, bare]);
});

// Punctuation and apostrophes only split words, so "No, that’s wrong!" is compared as "no that s
// wrong". A phrase with more words around it, such as "undo it all", does not match.
test('only a whole utterance asks for undo', () => {
  const heard = ['Undo.', 'No, that’s wrong!', 'take that back', 'you’re wrong', 'undo it all', ''];
  expect(heard.map(isUndo)).toEqual([true, true, true, false, false, false]);
});
