/*
 * Starts the game on its page and brings in the styles.
 */
import { LabKit } from '../kit';
import './page.css';
import './flat.css';
import game from './game';

LabKit.run(game);
