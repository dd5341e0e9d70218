import type { ApiResponse } from '#/api/api_common';
import { get, post } from '#/api/request';
import { int, type Json, map, record, text } from '#/base/record';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { WebHost } from './web_host';

class Wanted extends record({
  /** A path of the app's own server. */
  apiName: text(''),
  apiMethod: text(''),
  apiData: map({}),
  /** 1 for a page that wants to hear the answer. */
  needCallback: int(1),
  /** 1 where the app is to react to it, too. */
  needClientHandle: int(1),
}) {}

const methods: Record<string, (path: string, data: Json) => Promise<ApiResponse>> = { get, post };

/** Asks the server on a page's behalf: only the app can sign a request. */
export async function requestAction(data: Json, host: WebHost) {
  const { apiName, apiMethod, apiData, needCallback, needClientHandle } = Wanted.fromJson(data);
  const method = apiMethod.toLowerCase();
  const send = Object.hasOwn(methods, method) ? methods[method] : undefined;
  if (!apiName || !send) return;
  const { errorCode, errorMsg, json }: ApiResponse = await send(apiName, apiData);
  if (needClientHandle === 1 && errorCode !== 0 && errorMsg) showToastWidget(errorMsg);
  if (needCallback === 1) host.answer('refresh_h5_data', { ...json, ...data });
}
