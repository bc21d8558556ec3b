import { shortName } from '../../common/names';

/** "Ann. 60." or "Ann. No score." */
export const visitCall = (name: string, total: number): string => `${shortName(name)}. ${total || 'No score'}.`;
