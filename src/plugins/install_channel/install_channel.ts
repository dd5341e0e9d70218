import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

// The store or campaign from which the app was installed. Packaging tools write it into the package for each store.

const hume = new MethodChannel('com.tesmar.morva/hume');
const vasDolly = new MethodChannel('vas_dolly');
const huaweiMarket = new MethodChannel('com.tesmar.morva/huawei_market_channel');

/** Empty if the tool has written nothing. */
export const HumeChannel = { get: () => hume.invoke<string>('getChannel') };

export const VasDolly = { channel: () => vasDolly.invoke<string>('getChannel') };

export const HuaweiMarketChannelPlugin = {
  /** The id is reported once. */
  hasReportMarketTrackId: false,

  /** The campaign in Huawei's store that led to the install. */
  async getMarketTrackId(): Promise<string | undefined> {
    if (hostPlatform() !== 'android') return;
    try {
      return await huaweiMarket.invoke<string>('getMarketTrackId');
    } catch (error) {
      Logger.error(`getMarketTraceId fail, errosMsg: ${error}`);
    }
  },
};
