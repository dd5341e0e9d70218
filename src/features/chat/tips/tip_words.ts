import { Attributes, DeltaData } from '#/model/rich_text';
import type { TaskNotificationModel } from '#/model/task';
import type { UserInfo } from '#/model/user';
import { heOrShe } from '#/utils/user_texts';

/** The names of the links in tips, as messages carry them. */
export const PrivateTipsMsgLink = {
  privateMsgFaceVerifiedLink: 'prite_msg_zhenrentouxiang',
  privateMsgUploadAvatarLink: 'prite_msg_gengduotouxiang',
  privateMsgLiveFollowLink: 'prite_msg_live_room',
  privateMsgSafeLink: 'prite_msg_safe',
  privateMsgFollowLink2: 'prite_msg_guanzhu',
  privateMsgFollowLink: 'prite_msg_follow',
} as const;
const Link = PrivateTipsMsgLink;

const span = (insert: string, fontColor: string, more: Partial<Attributes> = {}) =>
  new DeltaData({ insert, attributes: new Attributes({ type: 'text', fontSize: 12, fontColor, ...more }) });
// biome-ignore-start lint/plugin: messages carry them to other versions of the app
export const GREY = '#AAAAAA';
const BLUE = '#576B95';
const RED = '#FD2D55';
// biome-ignore-end lint/plugin: messages carry them to other versions of the app
const words = (insert: string) => span(insert, GREY);
const link = (insert: string, more: Partial<Attributes>) => span(insert, BLUE, more);

export const tipWords = {
  follow: () => [link('关注', { event: Link.privateMsgFollowLink2 }), words('对方，可接收对方状态更新')],
  faceVerified: (other: UserInfo) => [
    words('完成'),
    link('真人头像认证，', { event: Link.privateMsgFaceVerifiedLink }),
    words(`${heOrShe(other, '她')}回你的可能性更高哦`),
  ],
  uploadAvatar: () => [
    words('上传'),
    link('更多头像', { event: Link.privateMsgUploadAvatarLink }),
    words('，更有机会得到回复'),
  ],
  safeGuide: () => [
    words('对方账号可能存在风险，请注意财产和隐私安全'),
    span('防骗指南', RED, { event: Link.privateMsgSafeLink }),
  ],
  liveRoomGuide: (other: UserInfo) => [
    words(`${heOrShe(other, '她')}在直播间相亲中，`),
    link('去看看', { event: Link.privateMsgLiveFollowLink }),
  ],
  greetingRead(other: UserInfo) {
    const who = heOrShe(other);
    return [words(`${who}已看了你发的消息，多跟${who}聊几句，有希望获得奖励哦`)];
  },
  /** Undefined for a task without a reward. */
  taskFinished: ({ rewards, words: told, jumpUri }: TaskNotificationModel) =>
    rewards.length ? [words(told), link('去看看', { jumpUri })] : undefined,
  /** The words for the sender and for the receiver. */
  invitation: (): [own: DeltaData[], theirs: DeltaData[]] => [
    [words('我邀请了对方回关我')],
    [words('邀请你也关注我，'), link('回关', { event: Link.privateMsgFollowLink })],
  ],
};
