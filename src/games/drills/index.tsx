import '../bridge';
import { render } from 'preact';
import { urlParam } from '../../common/device';
import { lookAtHost } from './host';
import { Hub } from './hub';
import { DRILL_KEYS } from './rules';
import { runDrill } from './run-drill';

const drill = DRILL_KEYS.find((key) => key === urlParam('g'));

lookAtHost();
if (drill) runDrill(drill);
else render(<Hub />, document.body);
