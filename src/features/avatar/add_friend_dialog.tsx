import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { useRoute, whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { showQuestion } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { getAge, getProvince, heOrShe } from '#/utils/user_texts';
import { UserAvatar } from './user_avatar';

/**
 * Offers to become a close friend of a user by a gift, which `give` sends. Tells whether it was sent; undefined if the
 * offer was declined.
 */
export async function showAddFriendDialog(
  user: UserInfo,
  fromPage: string,
  give: (gift: GiftModel) => Promise<boolean>,
): Promise<boolean | undefined> {
  maidianApi.upload('closefriend_ask', 'click', { from_page: fromPage });
  const answer = await whileHere(ShowProgressHud.during(userAction.fetchSelectedGiftData({ otherUid: user.id })));
  if (!answer) return;
  const gift = answer.read((data) => GiftModel.fromJson(data));
  if (!gift?.id) {
    toastFailure(answer);
    return false;
  }
  const isWanted = await showQuestion<boolean>(<AddFriendDialog user={user} gift={gift} />);
  return isWanted && ShowProgressHud.during(give(gift));
}

function AddFriendDialog({ user, gift }: { user: UserInfo; gift: GiftModel }) {
  const route = useRoute();
  const who = heOrShe(user);
  const close = (event: string, isWanted?: boolean) => {
    maidianApi.upload(event, 'click');
    route.close(isWanted);
  };
  return (
    <View style={s.whole}>
      <Gradient colors={gradients.dawn} direction="down" style={s.card}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <Txt size={14} color={colors.faint}>
          {getAge(user.age)} | {getProvince(user.location)}
        </Txt>
        <Txt size={16} color={colors.muted} style={s.words}>
          {`成为${who}密友，让感情更进一步`}
        </Txt>
        <View style={s.gift}>
          <Img src={gift.icon} width={32} height={32} style={s.clear} />
          <Txt size={14} weight={500} color={colors.ink}>
            {gift.name}
          </Txt>
          <Img src="images/diamond_new.png" width={14} height={14} style={s.clear} />
          <Txt size={14} color={colors.faint}>
            {gift.price}
          </Txt>
        </View>
        <JhButton guard text={`成为${who}密友`} width={242} onPressed={() => close('closefriend_asktanchuang', true)} />
      </Gradient>
      <View style={s.avatar}>
        <UserAvatar user={user} size={72} showOnliveStatus={false} showOnliveText={false} />
      </View>
      <Tap
        role="button"
        aria-label="关闭"
        hitSlop={8}
        onPress={() => close('closefriend_tanchuangclose')}
        style={s.close}
      >
        <CloseMark />
      </Tap>
    </View>
  );
}

const s = sheet({
  whole: { width: 290, paddingTop: 36, alignItems: 'center' },
  card: {
    width: 290,
    paddingTop: 48,
    paddingHorizontal: 24,
    paddingBottom: 22,
    borderRadius: 20,
    overflow: 'hidden',
    alignItems: 'center',
    gap: 4,
  },
  avatar: { position: 'absolute', top: 0, padding: 3, borderRadius: 39, backgroundColor: colors.card },
  close: { position: 'absolute', top: 46, right: 10 },
  words: { marginTop: 14 },
  gift: { height: 56, flexDirection: 'row', alignItems: 'center', gap: 6 },
  clear: { backgroundColor: 'transparent' },
});
