export { assistCount, assistDart } from './assist';
export { levelFor } from './levels';
export { toggleRovevur } from './panel';
