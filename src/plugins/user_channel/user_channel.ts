import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { Logger } from '#/utils/logger';

const channel = new MethodChannel('com.tesmar.morva/account');

export const UserChannel = {
  /** Tells Android's own side who is logged in; empty for nobody. */
  setUid(uid: string) {
    if (hostPlatform() !== 'android') return;
    channel.invoke('setUid', { uid }).catch((error) => Logger.error(`setUid failed with ${error}`));
  },

  checkIsChineseCharacter: (content: string) => channel.invoke<boolean>('checkIsChineseCharacter', { content }),
};
