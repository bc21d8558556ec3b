import { LabKit } from '../kit';
import './page.css';
import './flat/flat.css';
import game from './game';

LabKit.run(game);
