import type { InstallData } from './attribution';

/** A browser's link is its address: `?channelCode=TG1&bindData={"link":"quelvar://…"}`. It installs and opens the app. */
function address(): InstallData {
  const link = new URLSearchParams(globalThis.location?.search);
  return { channelCode: link.get('channelCode') ?? '', bindData: link.get('bindData') ?? '' };
}

export const attribution = {
  installData: async () => address(),
  onWakeup: (listener: (data: InstallData) => void) => listener(address()),
  reportRegister() {},
};
