import { afterEach, expect, test, vi } from 'vitest';
import { nobleAction } from '#/api/noble_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { HideInfo } from '#/model/user_details';
import { BlockInvitationStatusController } from './setup_state';

const dadavav = Dadavav.instance;

afterEach(() => {
  dadavav.currentLogonUser = undefined;
  vi.restoreAllMocks();
});

const later = <T>(ms: number, answer: T) => new Promise<T>((tell) => setTimeout(() => tell(answer), ms));
const hiding = (what: Partial<HideInfo>) =>
  new UserInfo({ id: 7, session: 's7', rcToken: 't7', hideInfo: new HideInfo(what) });

test.each([
  ['the settings', { hideInvitePop: 1 }],
  ['his record', { hideSelf: 1 }],
])('what the user hides is as the server said when it was asked last, for %s', async (last, hidden) => {
  dadavav.currentLogonUser = hiding({});
  vi.spyOn(nobleAction, 'doGetHideInfo').mockReturnValue(later(1, new HideInfo({ hideInvitePop: 1 })));
  vi.spyOn(dadavav.sources, 'currentUser').mockReturnValue(later(20, hiding({ hideSelf: 1 })));

  const openSettings = () => new BlockInvitationStatusController().onInit();
  if (last === 'his record') openSettings();
  const told = dadavav.doUpdateCurrentLoginUserInfo();
  if (last === 'the settings') openSettings();
  await told;
  expect(dadavav.currentLogonUser?.hideInfo).toEqual(new HideInfo(hidden));
});
