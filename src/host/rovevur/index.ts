export { assistDart, assistOf, boardAngles, noteTheirAssist } from './assist';
export { levelFor } from './levels';
export { toggleRovevur } from './panel';
