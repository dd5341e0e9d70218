import type { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { Recreate } from '#/api/room/rooms';
import { whileHere } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { jumpUtil } from '#/components/open_person';
import {
  trackRegulationClose,
  trackRegulationRead,
  trackRegulationShow,
  trackShowExamBlock,
} from '#/control/track/track_open_room';
import { trackClickExamWatch } from '#/control/track/track_room';
import { followLink } from '#/features/links/follow';
import { showProhibitAccountNotNormalTipDialog } from '#/features/login/suspend_dialogs';
import { LiveInfoModel } from '#/model/live_info';
import { ProhibitModel } from '#/model/suspend';
import { jumpToRoom } from '../jump_to_room';
import { askToGoOn, findUnfinished } from '../unfinished';
import type { RoomOpening } from './room_opening';

/** The room is made, but its host is to read something first. */
export enum Notice {
  realName = 1202,
  regulation = 1205,
}

/** Gives how to ask for the room again, where the user wants that. */
type Explain = (answer: ApiResponse, opening: RoomOpening) => unknown;

const dismissible = { dismissible: true };

/** By the server's code. For all others a toast shows the server's message. */
const refusals: Record<number, Explain | undefined> = {
  async 608({ errorMsg = '' }) {
    const isWilling = await showConfirmDialog({ title: errorMsg, confirmText: '去认证', cancelText: '关闭' });
    if (isWilling) void jumpUtil.jumpToCertifyPage();
  },

  async 609({ errorMsg: content, json }) {
    trackShowExamBlock();
    const question = { title: '红娘学院', content, confirmText: '开始学习' };
    if (!(await showConfirmDialog({ ...question, singleButton: true }, dismissible))) return;
    const link = linkIn(json.data);
    if (link) followLink(`${link}&can_go_back=1`);
    trackClickExamWatch();
  },

  814(answer) {
    const ban = answer.readAny(({ unseal_info }) => ProhibitModel.fromJson(unseal_info ?? {}));
    if (ban && ban.deductDiamond > 0) void showProhibitAccountNotNormalTipDialog(ban);
    else toastFailure(answer);
  },

  [Notice.realName]: () => askForRealName(false),
  1203: () => askForRealName(true),
  1204: () => askForRealName(true),

  async [Notice.regulation]({ errorMsg: content, data }) {
    trackRegulationShow();
    const buttons = { confirmText: '阅读详情', cancelText: '立即开播' };
    const isCurious = await showConfirmDialog({ title: '提示', content, ...buttons }, dismissible);
    if (isCurious === undefined) return;
    if (!isCurious) {
      trackRegulationClose();
      return Recreate.keepOther;
    }
    trackRegulationRead();
    const link = linkIn(data);
    followLink(link);
  },

  /** A broadcast of the user's still runs. */
  async 1406(answer, opening) {
    const live = answer.readAny((data) => LiveInfoModel.fromJson(data));
    const room = live && (await whileHere(findUnfinished(live)));
    if (!room) return toastFailure(answer);
    opening.unfinished = room;
    const goesOn = await askToGoOn(room, '回原直播', '重开房间');
    if (goesOn) await jumpToRoom(room, 'resume_join_live');
    else if (goesOn === false) return Recreate.endOther;
  },
};

export async function explainRefusal(answer: ApiResponse, opening: RoomOpening): Promise<Recreate | undefined> {
  const explain = refusals[answer.errorCode];
  const next = explain ? await explain(answer, opening) : toastFailure(answer);
  return typeof next === 'number' ? next : undefined;
}

async function askForRealName(singleButton: boolean) {
  const isWilling = await showConfirmDialog(
    {
      title: '实名认证',
      content: '根据相关法规要求，直播需要实名认证，平台保证信息严格保密。进行【新版】实名认证，才能开播哦',
      confirmText: '立刻认证',
      cancelText: '暂不认证',
      singleButton,
    },
    dismissible,
  );
  if (isWilling) jumpUtil.jumpToAttestPage();
}

function linkIn(data: unknown): string {
  const { jump_url: link } = (data ?? {}) as { jump_url?: unknown };
  return typeof link === 'string' ? link : '';
}
