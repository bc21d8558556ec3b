/*
 * Loads the styles and hands the game to the kit.
 */
import { LabKit } from '../engine';
import './page.css';
import './flat/flat.css';
import game from './game';

LabKit.run(game);
