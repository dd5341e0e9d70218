import { sources } from '#/api/fetcher';
import { userAction } from '#/api/user_action';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { connectConfig } from '#/control/config/connect';
import { Dadavav } from '#/utils/dadavav';
import { getLastLogonUser } from '#/utils/prefs/logon_user';

// Gives the layers below what they need of those above. Importing this does it, before anything asks the server.

connectConfig();

Object.assign(Dadavav.instance.sources, {
  lastLogonUser: getLastLogonUser,
  currentUser: (session) =>
    userAction.doGetCurrentUserInfo(session, 'vip_purchased', {
      guardFlag: 1,
      guardListFlag: 1,
      weeklyGiftRankFlag: 1,
      updateHideInfo: true,
    }),
} satisfies Partial<Dadavav['sources']>);

sources.alert = (content) => showPopAlter({ content, buttonList: [{ title: '知道了' }] });
