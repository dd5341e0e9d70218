import { showToastWidget } from '#/utils/toast/toast_util';

/** Web pages are newer than apps: an older one doesn't know all that they ask for. */
export const refuse = () => showToastWidget('该版本版本未支持该功能，请升级App');
