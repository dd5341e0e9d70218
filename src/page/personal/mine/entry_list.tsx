import type { ReactNode } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { openPageItem } from '#/features/links/page_item';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { VipOfferTag } from '#/features/wallet/vip_offer';
import type { MinePageItemModel } from '#/model/entrance';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { hasSeenVip } from '#/utils/prefs/profile';
import { type Entry, entries } from './entries';
import type { PersonalPageState } from './personal_state';

/** The rows of the user's own tab: the app's, and those that the server adds. */
export function EntryList({ me, state }: { me: UserInfo; state: PersonalPageState }) {
  const own = entries.map((group) =>
    group
      .filter(({ when }) => when?.(me) ?? true)
      .map((entry) => <EntryRow key={titleOf(entry, me)} entry={entry} me={me} state={state} />),
  );
  const added = entries.map((_, i) =>
    (isProfitHidden() ? [] : (duvArurConfig.minePageItems[i] ?? [])).map((item) => (
      <Row key={item.name} title={item.name ?? ''} icon={item.icon} onPress={() => openItem(item)} />
    )),
  );
  return (
    <View style={s.list}>
      <View style={s.group}>{[own[0], added[0]]}</View>
      <View style={s.group}>{[own[1], added[1]]}</View>
      <View style={s.group}>{[added[2], own[2]]}</View>
    </View>
  );
}

const titleOf = ({ title }: Entry, me: UserInfo) => (typeof title === 'function' ? title(me) : title);

function EntryRow({ entry, me, state }: { entry: Entry; me: UserInfo; state: PersonalPageState }) {
  const { icon, gate, value, mark, hasDot, onOpen } = entry;
  const open = () => {
    entry.open(me);
    onOpen?.();
    state.update(); // a red dot may have gone
  };
  return (
    <Row
      title={titleOf(entry, me)}
      icon={`images/mine_${icon}.png`}
      onPress={() => (gate ? withPhone(gate, open) : open())}
    >
      {hasDot?.() && <View style={s.dot} />}
      {mark === 'hot' && <Img src="images/personal_hot.png" width={22} height={22} style={s.clear} />}
      {mark === 'vip' && <Membership me={me} />}
      {value && <Value>{value(me)}</Value>}
    </Row>
  );
}

interface RowProps {
  title: string;
  icon: string;
  onPress: () => void;
  children?: ReactNode;
}

const Row = ({ title, icon, onPress, children }: RowProps) => (
  <Tap guard role="button" aria-label={title} onPress={onPress} style={s.row}>
    <Img src={icon} width={24} height={24} style={s.clear} />
    <Txt size={16} color={colors.ink} lines={1} style={s.title}>
      {title}
    </Txt>
    {children}
    <Img src="images/authentication_right_arrow.png" width={16} height={16} style={s.clear} />
  </Tap>
);

const Value = ({ children }: { children: string }) => (
  <Txt size={14} color={colors.faint}>
    {children}
  </Txt>
);

/** The current offer for the SVIP membership; for members a link to what they have. */
function Membership({ me: { gender, vipInfo } }: { me: UserInfo }) {
  const offer = useModel(() => new VipOfferTag());
  const isMember = vipInfo?.svip?.status === 1;
  const { isPolicyThirdUser, isPrepaidSvip, svipFirstRechargePrice: price } = duvArurConfig;
  if (!isMember && gender === Gender.male && isPolicyThirdUser === 1) return <Offer words={offer.label} />;
  if (!isMember && !isPrepaidSvip) return <Offer words={`${Number.isInteger(price) ? price.toFixed(1) : price}元购`} />;
  return (
    <>
      {!hasSeenVip() && <View style={s.dot} />}
      <Value>{isMember ? '查看特权' : '去开通'}</Value>
    </>
  );
}

const Offer = ({ words }: { words: string }) => (
  <View style={s.offer}>
    <Img src="images/personal_vip_tag.png" width={16} height={16} style={s.clear} />
    <Txt size={12} weight={600} color={colors.bronze} style={s.digits}>
      {words}
    </Txt>
  </View>
);

const CLICKS: Record<string, string | undefined> = {
  我的荣誉: 'personal_click_honor',
  '常见问题&反馈': 'personal_click_service',
};

function openItem(item: MinePageItemModel) {
  const event = CLICKS[item.name ?? ''];
  if (event) maidianApi.upload(event, 'click');
  void openPageItem(item);
}

const s = sheet({
  list: { marginTop: 14, marginHorizontal: 16, gap: 12 },
  group: { paddingVertical: 4, borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  row: { height: 52, paddingLeft: 16, paddingRight: 12, flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flex: 1, marginLeft: 6 },
  clear: { backgroundColor: 'transparent' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.accent },
  offer: {
    height: 20,
    paddingLeft: 5,
    paddingRight: 8,
    borderRadius: 11.8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: colors.cream,
  },
  digits: { fontVariant: ['tabular-nums'] },
});
