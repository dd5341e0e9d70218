import { loginAction } from '#/api/login_action';
import { toastFailure } from '#/api/request';
import { nav, type Route, whileHere } from '#/base/navigation';
import { idCardIn } from '#/features/certification/certificate';
import { roomKinds } from '#/model/room_kind';

/** The pages that send users to be certified, and to which the certification leads back. */
const ASKING: readonly string[] = [
  '/index',
  '/personal/wallet',
  '/personal/profit',
  '/personal/activity/package',
  '/personal/authentication',
  'partner_agreement', // a dialog over the wallet
  '/open_room',
  '/open_chat_room',
  '/party_room_list',
  ...[...roomKinds.values()].flatMap(({ page = [] }) => page),
  '/match_im_screen',
  '/match_page',
  '/im_screen',
  '/live_one_call_page',
];
export const isAsking = ({ name = '' }: Route) => ASKING.includes(name);

/** Opens the form for an identity card, with what the server knows, right above the page that asks for it. */
export async function openIdCardForm() {
  const answer = await whileHere(loginAction.getAuthentication());
  if (!answer) return;
  const known = idCardIn(answer);
  if (known) return void nav.pushAbove(isAsking, '/attest/idcard', { ...known, authType: 'REAL_NAME_AUTH' });
  toastFailure(answer);
  nav.popUntil(isAsking);
}
