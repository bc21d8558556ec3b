// What signing in by phone and joining a game share: a code that a phone scans or types.
import './phone-code.css';
import { post } from '../../common/api';
import { textOf } from '../../common/fields';
import { setting } from '../../common/settings';
import { deviceId } from '../../service/device-id';
import { QrCode } from '../../ui/qr-code';

/** Both texts are empty when the service gave none. */
export interface PhoneCode {
  code: string;
  url: string;
  /** When it was asked for, in ms. */
  at: number;
}

export async function openPhoneCode(path: '/link' | '/join', details: object = {}): Promise<PhoneCode> {
  const answer = await post(path, { action: 'open', device_id: deviceId(), ...details });
  const { code, url } = answer?.ok ? answer.body : { code: '', url: '' };
  return { code: textOf(code), url: textOf(url), at: Date.now() };
}

/** The page on which a code is typed, as people would write it. */
export function joinAddress(opened: PhoneCode | null): string {
  const site = setting('PLIX_SITE') ?? opened?.url.match(/^\w+:\/\/[^/?]+/)?.[0];
  return site ? `${site.replace(/^\w+:\/\//, '')}/join` : 'the join page';
}

/** `offline` is the second line shown when no code could be had. */
export function CodeTile({ opened, offline }: { opened: PhoneCode | null; offline: string }) {
  return (
    <div class="m-qr">
      {!opened && <span>GETTING CODE…</span>}
      {opened && !opened.code && (
        <span>
          <b>NO INTERNET</b>
          {offline}
        </span>
      )}
      {opened?.url && <QrCode text={opened.url} />}
    </div>
  );
}
