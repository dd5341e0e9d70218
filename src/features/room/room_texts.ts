import type { ApiResponse } from '#/api/api_common';
import { repeated } from '#/api/request';
import { userAction } from '#/api/user_action';
import { here } from '#/base/navigation';
import { sendRoomChatTextMessage } from '#/control/message/sending';
import { isStoppedByRisk, RISKY } from '#/features/login/stopped_by_risk';
import { TextMessage } from '#/platform/im/contents';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from './room_controller';

/** Sends the user's text to the room once the server has checked it. Null if it was refused, with a toast; throws without an answer. */
export async function sendChatRoomTextMessage({ roomInfo, actionAgent, messageAgent }: RoomController, text: string) {
  const { roomId = '', liveId = null, creatorId: roomCreatorId, kind } = roomInfo;
  const context = { roomId, liveId, roomCreatorId };
  const isHere = here();
  if (!(await messageAgent.whenJoined())) return notSent('not in the chat room yet');
  const answer = await repeated(() => userAction.doCheckMessage('text', text, kind.textScene, context));
  if (answer.isUnknown) return notSent(`no answer: ${answer.errorMsg}`);
  if (!passes(answer, isHere)) return null;
  const extra = JSON.stringify({ live_id: liveId, action_token: actionAgent.actionToken });
  const message = await sendRoomChatTextMessage(roomId, Object.assign(new TextMessage(text), { extra }));
  if (message) messageAgent.noteSent(message);
  return message;
}

/** By this error the text stays in the input. */
function notSent(reason: string): never {
  showToastWidget('网络异常，消息没有发送，请重试');
  throw new Error(reason);
}

function passes(answer: ApiResponse, isHere: () => boolean): boolean {
  const { errorCode, errorMsg, data } = answer;
  if (errorCode === RISKY && data) return !isStoppedByRisk(answer, isHere);
  if (errorCode !== 0 && errorMsg) showToastWidget(errorMsg);
  return errorCode === 0;
}
