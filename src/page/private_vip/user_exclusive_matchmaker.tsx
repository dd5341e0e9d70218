import { useEffect } from 'react';
import { View } from 'react-native';
import { privateVipAction } from '#/api/private_vip_action';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { trackExclusiveHnClick, trackExclusiveHnRenew, trackExclusiveHnShow } from '#/control/track/track_vip';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { showPrivateVip } from '#/features/private_vip/private_vip_popup';
import { whenCredited } from '#/features/wallet/pay_adapter';
import { UserInfo } from '#/model/user';
import { UserVipModel } from '#/model/user_base';
import { dateText } from '#/utils/time_util';
import { VipPages } from './vip_pages';
import { VipTitle } from './vip_title';

class Matchmakers extends VipPages<UserVipModel> {
  constructor() {
    super(privateVipAction.doGetUserVipList, UserVipModel);
  }

  override onInit() {
    super.onInit();
    this.listen('refresh_private_data', () => whenCredited(this, () => this.refresh()));
  }
}

/** The matchmakers with whom the user has a membership. */
export default function UserExclusiveMatchmaker() {
  const matchmakers = useModel(() => new Matchmakers());
  useEffect(() => trackExclusiveHnShow(), []);
  return (
    <View style={s.page}>
      <VipTitle
        title="专属红娘"
        link="会员说明"
        onLink={() => void nav.push('/matchmaker_exclusive_vip_rule', 'center')}
      />
      <RowsView
        list={matchmakers}
        picture="images/im_no_group.png"
        nobody="暂无专属红娘"
        row={(matchmaker) => <Matchmaker matchmaker={matchmaker} />}
        style={s.list}
      />
    </View>
  );
}

function Matchmaker({ matchmaker }: { matchmaker: UserVipModel }) {
  const { uid, num, duration, expire } = matchmaker;
  const user = UserInfo.fromUserBase(matchmaker);
  const open = () => {
    trackExclusiveHnClick('info', uid);
    void jumpUtil.jumpToUserDataPage(user.id);
  };
  const write = () => {
    trackExclusiveHnClick('news', uid);
    void jumpUtil.jumpToImScreenPage(user);
  };
  const renew = () => {
    trackExclusiveHnRenew(uid);
    void showPrivateVip(user);
  };
  return (
    <View style={s.card}>
      <View style={s.until}>
        <Icon name="clock-fill" size={11} color={AMBER} />
        <Txt size={12} color={AMBER}>
          {dateText(expire * 1000)}
        </Txt>
      </View>
      <View style={s.head}>
        <UserAvatar
          user={user}
          size={40}
          fromPage="blind_date_card"
          tagHeight={12}
          showOnliveText={false}
          showUserOnlineStatus={matchmaker.alinestatus === 0}
          jumpToSpecialFunc={open}
        />
        <Tap guard role="button" onPress={open} style={s.nick}>
          <Txt size={16} weight={600} color={colors.ink} lines={1}>
            {user.nick}
          </Txt>
        </Tap>
        <JhButton guard text="发消息" kind="quiet" size="small" width={68} onPressed={write} />
      </View>
      <View style={s.foot}>
        <View style={s.left}>
          <Left label="剩余免费上麦次数: " value={`${num}次`} />
          <Left label="剩余免费专属时长: " value={`${duration}分钟`} />
        </View>
        <JhButton guard text="立即续费" kind="soft" size="small" width={84} onPressed={renew} />
      </View>
    </View>
  );
}

const Left = ({ label, value }: { label: string; value: string }) => (
  <Txt size={14} color={colors.muted}>
    {label}
    <Txt size={16} weight={700} color={colors.accent}>
      {value}
    </Txt>
  </Txt>
);

const AMBER = colors.amber;

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  list: { flex: 1 },
  card: {
    marginTop: 12,
    marginHorizontal: 12,
    paddingTop: 24,
    paddingHorizontal: 14,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
    overflow: 'hidden',
  },
  until: {
    position: 'absolute',
    right: 0,
    top: 0,
    height: 21,
    paddingHorizontal: 9,
    borderBottomLeftRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: colors.cream,
  },
  head: {
    paddingBottom: 12,
    borderBottomWidth: 0.5,
    borderColor: colors.line,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  nick: { flex: 1, height: 40, justifyContent: 'center' },
  foot: { paddingVertical: 13, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  left: { gap: 4 },
});
