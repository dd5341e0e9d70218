import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import type { ChatRoomController } from './karaoke_feature';

/** Notices without a rank cut names to this many characters. */
const SHORT = 4;

interface Told {
  chat: ChatRoomController;
  me: string;
  other: string;
}

/** What the public screen says. Managers are named by their rank. */
const notices = {
  topic: ({ chat, me }: Told) => `${rankIn(chat)}${me}切换了本房间的话题为: ${chat.topic?.topic ?? ''}`,
  background: ({ chat, me }: Told) => `${rankIn(chat)}${me}切换了本房间的背景`,
  mode: ({ chat, me }: Told) => `${rankIn(chat)}${me}将模式切换为${chat.gameType === 'chat' ? '闲聊房' : 'KTV'}`,
  manager: ({ chat, me, other }: Told) => `${rankIn(chat)}${me}将${other}设置为管理员`,
  follow: ({ me }: Told) => `${maxLength(me, SHORT)}关注了房间`,
  applause: ({ me, other }: Told) => `${maxLength(me, SHORT)}为${maxLength(other, SHORT)}美妙的歌声鼓掌了`,
};

const rankIn = ({ room }: ChatRoomController) => (room.isOwner ? '房主' : '管理员');

/** Tells the room what the user has done. `target`: to whom. */
export function notify(chat: ChatRoomController, what: keyof typeof notices, target?: UserInfo) {
  const { nick: me = '' } = Dadavav.instance.currentLogonUser ?? {};
  return chat.room.sending.sendActivityCtrlMsg(notices[what]({ chat, me, other: target?.nick ?? '' }));
}
