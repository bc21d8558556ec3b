import { sleep } from '../common/time';
import { pluginDoor } from './platform';

const ANSWER_MS = 1800;
const PRIVATE_ADDRESS = /\b(?:192\.168|10\.\d{1,3}|172\.(?:1[6-9]|2\d|3[01]))\.\d{1,3}\.\d{1,3}\b/;

const network = pluginDoor<{ localAddress(): Promise<{ ip: string }> }>('PlixNetwork');

/** Web views name their address when asked how a call could reach them; desktop browsers hide it. */
async function askWebRtc(): Promise<string | undefined> {
  const call = new RTCPeerConnection();
  setTimeout(() => call.close(), ANSWER_MS);
  const named = new Promise<string | undefined>((resolve) => {
    call.onicecandidate = ({ candidate }) => {
      if (!candidate || PRIVATE_ADDRESS.test(candidate.candidate)) resolve(candidate?.candidate);
    };
  });
  call.createDataChannel('');
  await call.setLocalDescription(await call.createOffer());
  return named;
}

/** This device's address on its private network, where the platform reveals it. */
export async function ownAddress(): Promise<string | null> {
  const asked =
    network()
      ?.localAddress()
      .then(({ ip }) => ip) ?? askWebRtc();
  const answer = await Promise.race([asked.catch(() => undefined), sleep(ANSWER_MS)]);
  return PRIVATE_ADDRESS.exec(answer ?? '')?.[0] ?? null;
}
