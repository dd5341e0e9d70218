import { View } from 'react-native';
import { toastNoAnswer } from '#/api/request';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { CloseMark } from '#/components/close_mark';
import { AreaTagWidget, SexAgeTagWidget, UserLevelTagWidget } from '#/components/tag/user_tags';
import { Act } from '#/control/act';
import type { ShownGuide, trackGiftGuide } from '#/control/track/track_guides';
import { askHowClose } from '#/features/chat/gifts/give_in_chat';
import { sendPrivateGiftCtrlMsg } from '#/features/chat/send_cards';
import { giveInRoom } from '#/features/gifts/give_in_room';
import type { RoomController } from '#/features/room/room_controller';
import { offerRecharge } from '#/features/wallet/charge_prompts';
import { Gender } from '#/model/gender';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { getNameColor } from '#/utils/user_texts';
import { GuideFace } from './guide_face';
import { cutTo } from './guide_limits';

type Track = (typeof trackGiftGuide)['woman'];

interface ReminderProps {
  room: RoomController;
  guide: ShownGuide;
  gift: GiftModel;
  track: Track;
}

/** Suggests a gift for one person in the room. The result is true once it was sent. */
export const showFavorableReminderDialog = (room: RoomController, guide: ShownGuide, gift: GiftModel, track: Track) =>
  showQuestion<boolean>(<FavorableReminderDialog room={room} guide={guide} gift={gift} track={track} />, {
    isUnasked: true,
  });

/** From the backpack if the gift is there, otherwise for diamonds. Too few diamonds leave the dialog open. */
const give = new Act(
  async (room: RoomController, user: UserInfo, gift: GiftModel, close: (isGiven: boolean) => void) => {
    const { pack } = room.gifts.wall;
    if (!(await pack.load())) return toastNoAnswer(); // the gift may be there: it isn't sold
    const held = pack.gifts.find(({ id }) => id === gift.id);
    if (held && held.giftNum <= 0) {
      showToastWidget('该礼物数量为空');
      return close(false);
    }
    const outcome = await giveInRoom(room, [user], held ?? gift, held ? fromBackpack : { sell: offerRecharge });
    const canTryAgain = outcome === 'unpaid' && !held;
    if (outcome && !canTryAgain) close(outcome === 'given');
  },
);

/** The receiver is told in the private chat, and the room isn't. */
const fromBackpack: Parameters<typeof giveInRoom>[3] = {
  tab: Tab.bag,
  tellPrivately(to, gift) {
    void sendPrivateGiftCtrlMsg(to, gift);
    emiter.emit('refresh_gift_wall');
    askHowClose();
  },
  explain: ({ errorCode }) => showToastWidget(errorCode === USED_UP ? '该礼物数量不足' : '送礼失败'),
};
const USED_UP = 606;

function FavorableReminderDialog({ room, guide, gift, track }: ReminderProps) {
  const route = useRoute();
  const { user } = guide;
  const send = () => {
    track.send(guide);
    void give.run(room, user, gift, (isGiven) => void route.close(isGiven));
  };
  const close = () => {
    track.close(guide);
    route.close(false);
  };
  return (
    <View style={s.whole}>
      <Gradient colors={gradients.dawn} direction="down" style={s.card}>
        <Txt size={18} weight={600} color={getNameColor(user)} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.tags}>
          {(user.levelInfo?.level ?? 0) > 0 && <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={14} />}
          <SexAgeTagWidget age={user.age} gender={user.gender} height={14} />
          <AreaTagWidget text={user.location} height={14} />
        </View>
        <Txt size={14} color={colors.muted} style={s.words}>
          {cutTo(gift.customDesc)}
        </Txt>
        <View style={s.gift}>
          <Svga src="images/gift_tip_shine_mid.svga" style={s.shine} />
          <Img src={gift.icon} width={64} height={64} style={s.clear} />
        </View>
        <View style={s.price}>
          <Img src="images/diamond_new.png" width={14} height={14} style={s.clear} />
          <Txt size={14} color={colors.faint}>
            {gift.price}钻石
          </Txt>
        </View>
        <Tap sinks guard role="button" aria-label={user.gender === Gender.female ? '送给她' : '送给他'} onPress={send}>
          <ActWords act={give} color={colors.accent}>
            <GiveAwaySvgaWidget gender={user.gender} />
          </ActWords>
        </Tap>
      </Gradient>
      <View style={s.face}>
        <GuideFace user={user} size={72} onTap={() => track.head(guide)} stays />
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={8} onPress={close} style={s.close}>
        <CloseMark />
      </Tap>
    </View>
  );
}

const GiveAwaySvgaWidget = ({ gender }: { gender?: Gender }) => (
  <Svga src={`images/give_away_${gender === Gender.female ? 'female' : 'male'}.svga`} style={s.give} />
);

const s = sheet({
  whole: { width: 290, paddingTop: 38, alignItems: 'center' },
  card: {
    width: 290,
    paddingTop: 50,
    paddingHorizontal: 24,
    paddingBottom: 18,
    borderRadius: 20,
    overflow: 'hidden',
    alignItems: 'center',
  },
  tags: { marginTop: 6, flexDirection: 'row' },
  words: { marginTop: 14 },
  gift: { width: 116, height: 116, marginTop: 4, alignItems: 'center', justifyContent: 'center' },
  shine: { position: 'absolute', width: 116, height: 116 },
  price: { flexDirection: 'row', alignItems: 'center', gap: 4, marginBottom: 14 },
  give: { width: 242, height: 50 },
  face: { position: 'absolute', top: 0, alignSelf: 'center' },
  close: { position: 'absolute', top: 46, right: 10 },
  clear: { backgroundColor: 'transparent' },
});
