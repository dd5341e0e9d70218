import { useState } from 'react';
import { useEvent } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { settings } from '#/config/settings';
import type { ChatController } from '#/control/chat/chat_controller';
import { jumpUtil } from '#/control/jump_util';
import { trackNewsClickHead } from '#/control/track/track_social';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

interface ChatAvatarProps {
  user: UserInfo;
  chat: ChatController;
}

/** The portrait beside a message. */
export function ChatAvatar({ user, chat }: ChatAvatarProps) {
  const me = Dadavav.instance.currentLogonUser;
  const [, redraw] = useState(0);
  useEvent('current_user_info.update', () => user.id === me?.id && redraw((times) => times + 1));
  const isOfficial = user.id === settings.officialAccount;
  const { portrait, nick } = user.id === me?.id ? me : user;
  const open = () => {
    if (chat.about.group) return; // the card of a member comes with the clubs
    void jumpUtil.jumpToUserDataPage(user.id, { fromPage: 'im_screen', enter: 'chat', needBack: true });
    trackNewsClickHead();
  };
  return (
    <Tap guard disabled={isOfficial} aria-label={nick} onPress={open} style={s.place}>
      <Img
        src={isOfficial ? 'images/social_system.png' : portrait}
        width={40}
        height={40}
        radius={20}
        placeholder="images/avatar_default.png"
      />
    </Tap>
  );
}

const s = sheet({ place: { width: 40, height: 40 } });
