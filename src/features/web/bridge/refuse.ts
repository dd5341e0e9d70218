import { showToastWidget } from '#/utils/toast/toast_util';

/** For messages that this version doesn't know. */
export const refuse = () => showToastWidget('该版本版本未支持该功能，请升级App');
