import { MethodChannel } from '#/platform/channel';

let id: string | undefined;

export const KeyChainManager = {
  /** An id for the device. An iPhone keeps it in its keychain, also when the app is installed again. */
  async idfv(): Promise<string | undefined> {
    id ||= await new MethodChannel('morva.channel.keyChain').invoke<string | undefined>('idfv');
    return id;
  },
};
