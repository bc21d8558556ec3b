export { assistDart, assistOf, noteTheirAssist } from './assist';
export { levelFor } from './levels';
export { toggleRovevur } from './panel';
