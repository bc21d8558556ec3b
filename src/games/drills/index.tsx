import '../bridge';
import { render } from 'preact';
import { urlParam } from '../../common/device';
import { lookAtHost } from './host';
import { Hub } from './hub';
import { DRILL_KEYS } from './rules';
import { runDrill } from './run-drill';

const HOST_CHECK_MS = 1500;

const drill = DRILL_KEYS.find((key) => key === urlParam('g'));

lookAtHost();
setInterval(lookAtHost, HOST_CHECK_MS);
// The camera's picture takes room from the page, or gives it back.
window.addEventListener('resize', lookAtHost);
if (drill) runDrill(drill);
else render(<Hub />, document.body);
