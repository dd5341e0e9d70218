import { showToastWidget } from '#/utils/toast/toast_util';

/** Links live longer than apps: an older one doesn't know all that they open. */
export const refuse = () => showToastWidget('暂不支持此类型的跳转，请升级到最新版本');
