import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/account');

export const UserChannel = {
  /** Tells Android's native code who is logged in. Empty after the logout. */
  setUid(uid: string) {
    if (hostPlatform() !== 'android') return;
    channel.invoke('setUid', { uid }).catch((error) => Logger.error(`setUid failed with ${error}`));
  },

  checkIsChineseCharacter: (content: string) => channel.invoke<boolean>('checkIsChineseCharacter', { content }),
};
