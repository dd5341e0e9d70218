import type { ApiResponse } from '#/api/api_common';
import { get, post } from '#/api/request';
import { int, type Json, map, record, text } from '#/base/record';
import { taskPops } from '#/features/tasks/sign_in';
import { showTaskPop } from '#/features/tasks/task_pop';
import { TaskNotificationModel } from '#/model/task';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { WebHost } from './web_host';

class Wanted extends record({
  /** A path of the app's own server. */
  apiName: text(''),
  apiMethod: text(''),
  apiData: map({}),
  /** 1: the page gets the answer. */
  needCallback: int(1),
  /** 1: the app shows errors and rewards itself. */
  needClientHandle: int(1),
  clientHandleParams: map<Json>({}),
}) {}

const methods: Record<string, (path: string, data: Json) => Promise<ApiResponse>> = { get, post };

/** Asks the server on a page's behalf: only the app can sign a request. */
export async function requestAction(data: Json, host: WebHost) {
  const { apiName, apiMethod, apiData, needCallback, needClientHandle, clientHandleParams } = Wanted.fromJson(data);
  const method = apiMethod.toLowerCase();
  const send = Object.hasOwn(methods, method) ? methods[method] : undefined;
  if (!apiName || !send) return;
  const answer: ApiResponse = await send(apiName, apiData);
  if (needClientHandle === 1) react(answer, apiName, clientHandleParams.delay);
  if (needCallback !== 1 || answer.json.dm_error === undefined) return; // without a code the page could take it for a success
  host.answer('refresh_h5_data', { ...answer.json, ...data });
  if (answer.errorCode === 0) await taskPops.setTaskCeterBadge();
}

/** Shows the reward that a page has claimed, `delay` seconds later. */
function react(answer: ApiResponse, path: string, delay: unknown) {
  const { errorCode, errorMsg } = answer;
  if (errorCode !== 0) return void (errorMsg && showToastWidget(errorMsg));
  if (path === '/api/user/task/sign/action') {
    taskPops.hasSignedIn();
    const reward = answer.read((data) => TaskNotificationModel.fromJson(data));
    if (!reward) return;
    taskPops.keepCard(reward);
    void showTaskPop(reward, { isFromWeb: true });
  } else if (path === '/api/user/task/box_reward' || path === '/api/user/task/wish_reward') {
    const reward = answer.read((data) => TaskNotificationModel.fromBoxAndWishJson(data.reward));
    if (reward) setTimeout(() => void showTaskPop(reward), typeof delay === 'number' ? delay * 1000 : 0);
  }
}
