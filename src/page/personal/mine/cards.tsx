import type { ReactNode } from 'react';
import { View } from 'react-native';
import { nav, type PlainPage } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import {
  trackPersonalClickBalance,
  trackPersonalClickCondition,
  trackPersonalClickData,
  trackPersonalClickWallet,
} from '#/control/track/track_personal';
import { useBalance } from '#/features/wallet/recharge/use_balance';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { yuan } from '#/model/yuan';
import { areConditionsComplete, conditionsOf } from './conditions_text';

/** The diamonds to spend, and the money earned. */
export function PersonalIncomeWrap() {
  const { diamond, coin, gold } = useBalance();
  const open = (page: PlainPage, track: () => void) => () => {
    void nav.push(page);
    track();
  };
  return (
    <View style={s.cards}>
      <MoneyCard
        title="余额"
        note="可充值"
        amount={String(diamond?.num ?? '…')}
        unit="钻石"
        picture="balance"
        onPress={open('/personal/diamond', trackPersonalClickBalance)}
      />
      {!isProfitHidden() && (
        <MoneyCard
          title="钱包"
          amount={yuan(coin && gold && coin.num + gold.num)}
          unit="元"
          picture="wallet"
          onPress={open('/personal/wallet', trackPersonalClickWallet)}
        />
      )}
    </View>
  );
}

interface MoneyProps {
  title: string;
  note?: string;
  amount: string;
  unit: string;
  picture: 'balance' | 'wallet';
  onPress: () => void;
}

const MoneyCard = ({ title, note, amount, unit, picture, onPress }: MoneyProps) => (
  <Tap guard sinks role="button" aria-label={title} onPress={onPress} style={[s.card, s.money]}>
    <View style={s.line}>
      <Txt size={14} color={colors.muted}>
        {title}
      </Txt>
      {note && (
        <View style={s.note}>
          <Txt size={10} color={colors.amber}>
            {note}
          </Txt>
        </View>
      )}
    </View>
    <View style={s.amount}>
      <Txt size={20} color={colors.ink} lines={1} style={s.number}>
        {amount}
      </Txt>
      <Txt size={12} color={colors.muted}>
        {unit}
      </Txt>
    </View>
    <Img src={`images/personal_${picture}_card_icon.png`} width={32} height={32} style={s.picture} />
  </Tap>
);

/** How complete the profile is, and the conditions for a partner. */
export function PersonalEditWrap({ me }: { me: UserInfo }) {
  const share = Dadavav.instance.getDegreeOfCompletion(me);
  const isComplete = share === 100;
  const edit = async () => {
    trackPersonalClickData();
    await nav.push('/personal/edit');
    TrackEventIdUploadAvatar.trackHeadDataShow('personal');
  };
  const choose = () => {
    void nav.push('/myFriendsConditions');
    trackPersonalClickCondition();
  };
  return (
    <>
      <Txt size={14} weight={600} color={colors.faint} style={s.title}>
        完善信息
      </Txt>
      <View style={s.cards}>
        <ProfileCard title="编辑资料" isComplete={isComplete} onPress={() => void edit()}>
          <Txt size={12} color={isComplete ? colors.faint : colors.accent}>{`已完成${share}%`}</Txt>
        </ProfileCard>
        <ProfileCard title="征友条件" isComplete={areConditionsComplete(me)} onPress={choose}>
          <Txt size={12} color={colors.faint} lines={1}>
            {conditionsOf(me)}
          </Txt>
        </ProfileCard>
      </View>
    </>
  );
}

interface ProfileProps {
  title: string;
  isComplete: boolean;
  onPress: () => void;
  children: ReactNode;
}

const ProfileCard = ({ title, isComplete, onPress, children }: ProfileProps) => (
  <Tap guard sinks role="button" aria-label={title} onPress={onPress} style={[s.card, s.profile]}>
    <View style={s.line}>
      <Txt size={16} weight={600} color={colors.ink}>
        {title}
      </Txt>
      {!isComplete && <View style={s.dot} />}
      <View style={s.space} />
      <Img src="images/mine_right_arrow.png" width={16} height={16} style={s.clear} />
    </View>
    {children}
  </Tap>
);

const s = sheet({
  cards: { flexDirection: 'row', gap: 8, marginHorizontal: 16, marginTop: 10 },
  title: { marginTop: 18, marginHorizontal: 18, marginBottom: -2 },
  card: {
    flex: 1,
    justifyContent: 'space-between',
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  money: { height: 68, paddingVertical: 10, paddingLeft: 14, paddingRight: 10 },
  profile: { height: 69, paddingVertical: 12, paddingLeft: 14, paddingRight: 10 },
  line: { flexDirection: 'row', alignItems: 'center' },
  note: {
    marginLeft: 5,
    paddingHorizontal: 5,
    height: 15,
    borderRadius: 7.5,
    justifyContent: 'center',
    backgroundColor: colors.cream,
  },
  amount: { flexDirection: 'row', alignItems: 'baseline', gap: 4, marginRight: 34 },
  number: { flexShrink: 1, fontFamily: numerals, lineHeight: 24 },
  picture: { position: 'absolute', right: 10, bottom: 10, backgroundColor: 'transparent' },
  dot: { width: 6, height: 6, marginLeft: 6, borderRadius: 3, backgroundColor: colors.accent },
  space: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
