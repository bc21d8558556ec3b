/*
 * Starts the game by handing it to the lab engine.
 */
import { LabKit } from '../engine';
import './page.css';
import game from './game';

LabKit.run(game);
