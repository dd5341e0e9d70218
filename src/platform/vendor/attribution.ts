export interface InstallData {
  /** Of the link by which the app was installed. */
  channelCode: string;
  /** JSON of what else the link carried. */
  bindData: string;
}

/** Tells by which link the app came to this phone. Nobody here can tell a phone. */
export const attribution = {
  installData: async (): Promise<InstallData> => ({ channelCode: '', bindData: '' }),
  /** Hears of the link that opens the app. */
  onWakeup(_listener: (data: InstallData) => void) {},
  /** The install has become a user. */
  reportRegister() {},
};
