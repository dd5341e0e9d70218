import { showToastWidget } from '#/utils/toast/toast_util';

/** For links that this version doesn't know. */
export const refuse = () => showToastWidget('暂不支持此类型的跳转，请升级到最新版本');
