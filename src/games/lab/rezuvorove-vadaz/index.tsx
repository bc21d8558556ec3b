/*
 * Starts the game in the kit, with its page styles loaded.
 */
import { LabKit } from '../kit';
import './page.css';
import game from './game';

LabKit.run(game);
