import { MethodChannel } from '#/platform/channel';

let id: string | undefined;

export const KeyChainManager = {
  /** What an iPhone keeps in its keychain to tell the device by, even when the app is installed anew. */
  async idfv(): Promise<string | undefined> {
    id ||= await new MethodChannel('morva.channel.keyChain').invoke<string | undefined>('idfv');
    return id;
  },
};
