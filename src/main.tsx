import { registerRootComponent } from 'expo';
import { sources } from '#/api/fetcher';
import { beginHeartbeat } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { AppFrame } from '#/base/app_frame';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { connectConfig } from '#/control/config/connect';
import { watchApp } from '#/control/shell';
import { provideLater } from '#/platform/channel';
import { routes } from '#/routes';
import { Dadavav } from '#/utils/dadavav';
import { previousRouteObserver } from '#/utils/from_page_manager';
import { getLastLogonUser } from '#/utils/prefs/logon_user';
import { ToastOverlay } from '#/utils/toast/toast_overlay';

function App() {
  return (
    <AppFrame>
      <Navigator />
      <ToastOverlay />
    </AppFrame>
  );
}

provideLater(() => import('#/platform/channels/channels'));
watchApp();
beginHeartbeat();
nav.observe(previousRouteObserver);
connectConfig();
Dadavav.instance.sources.lastLogonUser = getLastLogonUser;
Dadavav.instance.sources.currentUser = (session) =>
  userAction.doGetCurrentUserInfo(session, 'vip_purchased', {
    guardFlag: 1,
    guardListFlag: 1,
    weeklyGiftRankFlag: 1,
    updateHideInfo: true,
  });
sources.alert = (content) => showPopAlter({ content, buttonList: [{ title: '知道了' }] });
openApp(routes, '/');
registerRootComponent(App);

const lab = new URLSearchParams(globalThis.location?.search).get('lab');
const labPage = routes['/lab'];
if (lab !== null && labPage) void nav.pushView(labPage.view({ name: lab }), { transition: 'none' });
