/*
 * Draws the round portrait beside a message and decides what a tap opens: the user card in a
 * group, the profile page elsewhere. The official account gets a fixed picture, and an anonymous
 * match a blurred substitute under a veil; neither can be tapped. The reader's own portrait comes
 * from the logged-in user and not from the message, and is drawn again when that user is updated.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { trackNewsClickHead } from '#/control/track/track_social';
import { useAnonymous } from '#/features/match/match_controller';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { ShowUserMessageModalType } from '#/features/user_card/user_card';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import type { ChatController } from './chat_controller';
import { ChatGifts } from './gifts/chat_gifts';

interface ChatAvatarProps {
  user: UserInfo;
  chat: ChatController;
}

/** The portrait beside a message. */
export function ChatAvatar({ user, chat }: ChatAvatarProps) {
  const me = Dadavav.instance.currentLogonUser;
  const [, redraw] = useState(0);
  // `me` is no React state, so a change in it goes unnoticed without this. The counter gives React
  // a new value each time, and the avatars of other people ignore the event.
  useEvent('current_user_info.update', () => user.id === me?.id && redraw((times) => times + 1));
  const isOfficial = user.id === settings.officialAccount;
  // Gives the reader's older messages the current portrait, too.
  const { portrait, nick, avatarFrameUrl } = user.id === me?.id ? me : user;
  const { group, kind } = chat.about;
  // The hook is called in groups as well and its result dropped there afterwards; putting `!group`
  // first would skip the hook and change the order of hooks.
  const isVeiled = useAnonymous(user.id, kind === 'match' && user.id !== me?.id) && !group;
  const open = () => {
    if (group) {
      showUserModal(user, undefined, {
        fromPage: 'blind_corner',
        groupId: group.gid,
        groupOwnerId: group.owner?.uid,
        showUserMessageModalType: ShowUserMessageModalType.Corner,
        // Hands the receiver to the chat's own gift panel, and does nothing if the chat has no
        // such part.
        giveGift: (to) => chat.part(ChatGifts)?.open({ to }),
      });
      // Returning here keeps the profile page from opening on top of the user card.
      return maidianApi.upload('group_card_show', 'action');
    }
    void jumpUtil.jumpToUserDataPage(user, { fromPage: 'im_screen', enter: 'chat', needBack: true });
    trackNewsClickHead();
  };
  return (
    <Tap guard disabled={isOfficial || isVeiled} aria-label={nick} onPress={open} style={s.place}>
      <Img
        src={isOfficial ? 'images/social_system.png' : isVeiled ? matchAvatarUtil.getUserAvatar(user) : portrait}
        width={40}
        height={40}
        radius={20}
        blur={isVeiled ? 3 : undefined}
        placeholder="images/avatar_default.png"
      />
      {isVeiled && <View style={s.veil} />}
      {!!group && !!avatarFrameUrl && <Img src={avatarFrameUrl} width={49} height={49} style={s.frame} />}
    </Tap>
  );
}

const s = sheet({
  place: { width: 40, height: 40 },
  veil: { position: 'absolute', width: 40, height: 40, borderRadius: 20, backgroundColor: colors.glass },
  frame: { position: 'absolute', left: -4.5, top: -4.5, backgroundColor: 'transparent' },
});
