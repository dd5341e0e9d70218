import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Users without WeChat are told to install it. */
export async function hasWechat(): Promise<boolean> {
  if (await wechat.isInstalled()) return true;
  showToastWidget('请先安装微信');
  return false;
}
