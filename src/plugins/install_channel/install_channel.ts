import { Logger } from '#/base/logger';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

// Where the app was installed from, as the tools wrote it into the package that prepare one for each store.

const hume = new MethodChannel('com.tesmar.morva/hume');
const vasDolly = new MethodChannel('vas_dolly');
const huaweiMarket = new MethodChannel('com.tesmar.morva/huawei_market_channel');

/** Empty where the package has no mark. */
export const HumeChannel = { get: () => hume.invoke<string>('getChannel') };

export const VasDolly = { channel: () => vasDolly.invoke<string>('getChannel') };

export const HuaweiMarketChannelPlugin = {
  /** It is told once. */
  hasReportMarketTrackId: false,

  /** The campaign of the Huawei market that led here. */
  async getMarketTrackId(): Promise<string | undefined> {
    if (hostPlatform() !== 'android') return;
    try {
      return await huaweiMarket.invoke<string>('getMarketTrackId');
    } catch (error) {
      Logger.error(`getMarketTraceId fail, errosMsg: ${error}`);
    }
  },
};
