import type { InstallData } from './attribution';

/** A browser's install link is its address: `?channelCode=TG1&bindData={"link":"quelvar://…"}`. */
export const attribution = {
  async installData(): Promise<InstallData> {
    const link = new URLSearchParams(location.search);
    return { channelCode: link.get('channelCode') ?? '', bindData: link.get('bindData') ?? '' };
  },
};
