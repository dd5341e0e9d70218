import { useEffect } from 'react';
import { View } from 'react-native';
import { privateVipAction } from '#/api/private_vip_action';
import { toastFailure } from '#/api/request';
import { Controller, useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { trackExclusiveMembersClick, trackExclusiveMembersShow } from '#/control/track/track_vip';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { UserInfo } from '#/model/user';
import { MatchmakerUserVipModel } from '#/model/user_base';
import { UserVipOrderNumModal } from '#/model/vip';
import { dateText } from '#/utils/time_util';
import { basicFacts } from '#/utils/user_texts';
import { VipPages } from './vip_pages';
import { VipTitle } from './vip_title';

/** The memberships sold this month, and the reward for them. */
class Orders extends Controller {
  told?: UserVipOrderNumModal;

  override async onInit() {
    const answer = await this.whileOpen(privateVipAction.doGetMatchmakerOrderNum());
    if (!answer) return;
    if (answer.errorCode !== 0) return toastFailure(answer);
    this.told = answer.read((data) => UserVipOrderNumModal.fromJson(data));
    this.update();
  }
}

/** A matchmaker's members, and the reward for this month's sales. */
export default function MatchmakerExclusiveVip() {
  const members = useModel(() => new VipPages(privateVipAction.doGetMatchmakerVipList, MatchmakerUserVipModel));
  useEffect(() => trackExclusiveMembersShow(), []);
  return (
    <View style={s.page}>
      <VipTitle
        title="专属会员"
        link="奖励方案"
        onLink={() => void nav.push('/matchmaker_exclusive_vip_rule', 'award')}
      />
      <Reward />
      <RowsView
        list={members}
        picture="images/im_no_group.png"
        nobody="暂无专属会员"
        row={(member) => <Member member={member} />}
        style={s.list}
      />
    </View>
  );
}

function Reward() {
  const { told } = useModel(() => new Orders());
  const { num = '…', nextNum = '…', reward = '…', date = '…' } = told ?? {};
  return (
    <View style={s.card}>
      <View style={s.line}>
        <Img src="images/exclusive_matchmaker_complete.png" width={20} height={20} style={s.clear} />
        <Txt size={14} color={colors.muted} style={s.words}>
          本月已完成<Figure>{num}单</Figure>
          {nextNum === 0 ? '，已达到最高阶段' : '，距离下一阶段还差'}
          {nextNum !== 0 && <Figure>{nextNum}单</Figure>}
        </Txt>
      </View>
      <View style={s.line}>
        <Img src="images/exclusive_matchmaker_money.png" width={20} height={20} style={s.clear} />
        <Txt size={14} color={colors.muted} style={s.words}>
          预期获得奖励<Figure>{reward}元</Figure>
          {`，发放时间: ${date}`}
        </Txt>
      </View>
    </View>
  );
}

const Figure = ({ children }: { children: readonly (string | number)[] }) => (
  <Txt size={16} weight={700} color={colors.accent}>
    {children}
  </Txt>
);

function Member({ member }: { member: MatchmakerUserVipModel }) {
  const { uid, isOnline, activityFlag, expire } = member;
  const user = UserInfo.fromUserBase(member);
  const open = () => {
    trackExclusiveMembersClick('info', uid);
    void jumpUtil.jumpToUserDataPage(user.id);
  };
  const write = () => {
    trackExclusiveMembersClick('news', uid);
    void jumpUtil.jumpToImScreenPage(user);
  };
  return (
    <View style={s.row}>
      <UserAvatar
        user={user}
        size={60}
        fromPage="matchmaker_exclusive_vip"
        tagHeight={12}
        showOnliveText={false}
        showUserOnlineStatus={false}
        jumpToSpecialFunc={open}
      />
      <View style={s.about}>
        <Txt size={16} weight={600} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <Txt size={12} color={colors.muted} lines={1}>
          {basicFacts(member)}
        </Txt>
        <Txt size={12} color={colors.faint} lines={1}>
          有效期至: {dateText(expire * 1000)}
        </Txt>
      </View>
      <View style={s.side}>
        {isOnline ? (
          <View style={s.presence}>
            <View style={s.dot} />
            <Txt size={12} color={colors.faint}>
              在线
            </Txt>
          </View>
        ) : (
          !!activityFlag && (
            <Txt size={12} color={colors.accent}>
              {activityFlag}
            </Txt>
          )
        )}
        <JhButton guard text="发消息" kind="quiet" size="small" width={68} onPressed={write} />
      </View>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  clear: { backgroundColor: 'transparent' },
  card: {
    marginVertical: 12,
    marginHorizontal: 16,
    padding: 14,
    borderRadius: 16,
    gap: 10,
    backgroundColor: colors.ground,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  words: { flex: 1 },
  list: { flex: 1 },
  row: { minHeight: 88, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 3 },
  side: { alignItems: 'center', gap: 6 },
  presence: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  dot: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: colors.good },
});
