import { firstName } from '../../common/names';

/** What the caller calls a player: the first name, but "Player 2" whole. */
export const calledName = (name: string): string => (/^Player \d+$/.test(name.trim()) ? name.trim() : firstName(name));

/** "Ann. 60." or "Ann. No score." */
export const visitCall = (name: string, total: number): string => `${calledName(name)}. ${total || 'No score'}.`;
