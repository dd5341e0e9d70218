import { Gender } from '#/model/gender';
import type { KeyTask, SignTaskModel, TaskNotificationModel } from '#/model/task';
import { byKind, click, me, visit } from './event';

// What tasks and signing in have brought.
export const trackSignResult = visit('missioncenter_qiandaotanchuangbaoguang');
export const trackSignResultClick = click('missioncenter_qiandaotanchuanglingqu');

const nameOf = ({ taskName: name, taskDesc: desc }: TaskNotificationModel) => ({ name, desc });
export const trackGrowth = visit('missioncenter_wanshantanchuangbaoguang', nameOf);
export const trackGrowthClick = click('missioncenter_wanshantanchuangqueding', nameOf);

const dayOf = ({ today }: SignTaskModel) => ({
  gender: me().gender === Gender.male ? 'male' : 'female',
  day: today[0]?.day ?? '',
});
export const trackSignOffer = visit('missioncenter_datingtanchuangbaoguang', dayOf);
export const trackSignOfferClick = click('missioncenter_datingtanchuanglingqu', dayOf);
export const trackSignOfferClose = click('missioncenter_datingtanchuangclose', dayOf);

// The way from there into a live room, and onto its mic.
export const trackLinkCard = click('missioncenter_shangmaikabaoguang');
export const trackLinkCardUse = click('missioncenter_shangmaikashenqing');
export const trackRoomOfTask = byKind({
  growing: click('missioncenter_ziliaoquwanchengjinfang', () => ({ source: 'xinshoujinfang' })),
  daily: click('missioncenter_everydayquwanchengjinfang', () => ({ source: 'meirijinfang' })),
  wish: click('missioncenter_verydayxuyuanjinfang', () => ({ source: 'xuyuanjinfang' })),
});

const typeOf = ({ taskType: type }: KeyTask) => ({ type });
export const trackKeyTaskConfirm = click('key_task_confirm', typeOf);
export const trackKeyTaskClose = click('key_task_close', typeOf);
