import { nav } from '#/base/navigation';
import { WebviewUtil } from '#/features/web/webview_util';
import { ConfigUrlTool } from '#/model/config_url_tool';
import type { MinePageItemModel } from '#/model/entrance';
import { openOutside } from '#/platform/device/open_outside';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Opens a web page where the server wants it: in the app, in the phone's own view, or in its browser. */
export async function openPageItem({ name = '', jumpUrl = '', inApp, native, noTitle }: MinePageItemModel) {
  if (inApp === 1 && native === 1 && hostPlatform() === 'android')
    return WebviewUtil.launchURL(ConfigUrlTool.urlWithSid(jumpUrl), { title: name, needShowNativeTitleBar: true });
  if (inApp === 1)
    return void nav.push('/banner_activity', { banner_activity_url: jumpUrl, title: name, type: noTitle });
  if (!(await openOutside(jumpUrl))) showToastWidget('无法打开链接的url');
}
