import { Pressable, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NobleManager } from '#/control/noble_manager';
import { LiveRoomMiniUserCardWebview } from '#/features/web/user_page';
import type { UserInfo } from '#/model/user';
import { CardAvatar } from './card_avatar';
import { CardBar } from './card_bar';
import { CardHead } from './card_head';
import { CardManagement } from './card_management';
import { CardTools } from './card_tools';
import { ClubManagement } from './club_management';
import { LeaveSlot } from './leave_slot';
import { MicButtons } from './mic_buttons';
import { UserDataWrapWidget } from './row/user_data_wrap';
import { ShowUserMessageModalType, type UserCard } from './user_card';

export function UserCardView({ make }: { make: () => UserCard }) {
  const card = useModel(make);
  const management = useModel(() =>
    card.showUserMessageModalType === ShowUserMessageModalType.Corner
      ? new ClubManagement(card)
      : new CardManagement(card),
  );
  useRedraw(card.roomController?.onLiveUsersController);
  const { userInfo, roomInfo, isOwn } = card;
  const chat = card.roomController?.chatRoom;
  const { above, ground } = groundsOf(userInfo);
  return (
    <>
      <Pressable tabIndex={-1} onPress={() => card.route.close()} style={s.still}>
        <LiveRoomMiniUserCardWebview type="user" user={userInfo} roomInfo={roomInfo} />
      </Pressable>
      <Pressable tabIndex={-1} onPress={() => management.toggle(false)} style={[s.body, !!above && s.high, s.still]}>
        {!!above && <Img src={above} width={375} style={[s.ground, s.above]} />}
        <View style={s.panel}>
          {!!ground && <Img src={ground} width={375} radius={15} style={s.ground} />}
          <CardAvatar card={card} />
          <CardHead card={card} />
          <UserDataWrapWidget card={card} />
          {!isOwn && <CardBar card={card} />}
          {chat && <LeaveSlot chat={chat} card={card} />}
          <MicButtons card={card} />
          <CardTools card={card} management={management} />
        </View>
      </Pressable>
    </>
  );
}

/** The cards of high nobles have pictures as their ground. */
const groundsOf = ({ nobleInfo }: UserInfo) => ({
  above: NobleManager.pictureOf('noble_userinfo_card_topbg', nobleInfo?.noble),
  ground: NobleManager.pictureOf('noble_userinfo_card_contentbg', nobleInfo?.noble),
});

const s = {
  ...sheet({
    still: { cursor: 'auto' },
    /** The portrait stands out of the panel, with its frame. */
    body: { paddingTop: 46 },
    ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
    /** The server reduces it by its width alone. */
    above: { aspectRatio: 375 / 100 },
    /** The picture's lower edge lies behind the panel. */
    high: { paddingTop: 83 },
  }),
  panel: {
    paddingBottom: screen.bottom,
    alignItems: 'center',
    borderTopLeftRadius: w(20),
    borderTopRightRadius: w(20),
    backgroundColor: colors.card,
  } as const,
};
