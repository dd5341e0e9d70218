import { Logger } from '#/base/logger';
import { hostPlatform } from '#/platform/host';
import { DorvAsa, type ZQASAResponse } from '#/plugins/dorv_asa/dorv_asa';

export const AppleAsaManager = {
  /** Reports which search advertisement led to the install on an iPhone. A failure is only logged. */
  async getAppleAsaDataAndUpload(address: string) {
    if (hostPlatform() !== 'ios') return;
    if (!address) return Logger.info('归因上报地址为空');
    if (!isDone('获取归因数据', await DorvAsa.init(address))) return;
    isDone('上传归因数据', await DorvAsa.uploadAttribution());
  },
};

function isDone(step: string, { code, errorMsg }: Partial<ZQASAResponse> = {}): boolean {
  const why = errorMsg ? `errorMsg = ${errorMsg} errorCode = ${code}` : `errorCode = ${code}`;
  Logger.info(code === 0 ? `${step}成功` : `${step}失败:${why}`);
  return code === 0;
}
