export interface InstallData {
  /** Of the link by which the app was installed. */
  channelCode: string;
  /** JSON of what else the link carried. */
  bindData: string;
}

/** Tells by which link the app was installed. On phones that takes a vendor's software, which the app doesn't bring. */
export const attribution = {
  installData: async (): Promise<InstallData> => ({ channelCode: '', bindData: '' }),
  /** Calls `listener` with the link that opens the app. */
  onWakeup(_listener: (data: InstallData) => void) {},
  /** A new user has registered. */
  reportRegister() {},
};
