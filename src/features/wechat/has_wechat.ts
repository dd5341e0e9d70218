import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whoever has no WeChat is told to install it. */
export async function hasWechat(): Promise<boolean> {
  if (await wechat.isInstalled()) return true;
  showToastWidget('请先安装微信');
  return false;
}
