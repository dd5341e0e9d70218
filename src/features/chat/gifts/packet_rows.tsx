/*
 * Draws what a chat shows about rewards for answers: the card for a reward received, the notice of
 * one that is overdue, and the small mark beside a greeting. The two rows draw what their message
 * holds. The mark is worked out at each render from the two genders, the row's flag and its age.
 * `isPacketHidden` is a separate check for iOS, which the views here don't call.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { isProfitHidden, UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import { ConvertUtil } from '#/utils/common_util';
import type { ImMessagePacketOverdue, ImMessagePacketReceived, ImMessageRow } from '../messages';
import type { RowProps } from '../rows';
import { TipCapsule } from '../tip_rows';

/** Some iPhones mustn't show earnings. Hidden until the configuration is loaded. */
export const isPacketHidden = () =>
  hostPlatform() === 'ios' && UserConfigManager.instance.userConfigModel?.hideflag !== 0;

/** The reward for answers, and what more answers would earn. */
export function PacketReceived({ row: { icon, count, moreCount, moreGold } }: RowProps<ImMessagePacketReceived>) {
  // The lower line, with the number of further answers and what they earn, is left out when
  // `moreCount` is 0.
  return (
    <View style={s.middle}>
      <View style={s.card}>
        <Img src={icon} width={52} height={52} fit="contain" style={s.clear} />
        <View style={s.words}>
          <Txt size={16} weight={600} color={colors.ink}>
            收到礼物
          </Txt>
          <Txt size={12} color={colors.muted}>
            {ConvertUtil.convertWithUnitYuan(count)}
          </Txt>
        </View>
      </View>
      {moreCount !== 0 && (
        <View style={s.more}>
          <Img src="images/im_get_gold_icon.png" width={18} height={18} style={s.clear} />
          <Txt size={12} color={colors.muted} style={s.shrinks}>
            每人再回复<Amount>{moreCount}</Amount>条消息，可领取
            <Amount>{ConvertUtil.convert(moreGold)}</Amount>元
          </Txt>
        </View>
      )}
    </View>
  );
}

/**
 * Meant to stand inside another `Txt` of the same size, so that the number runs on within the
 * sentence and differs only in weight and color.
 */
const Amount = ({ children }: { children: string | number }) => (
  <Txt size={12} weight={600} color={colors.accent}>
    {children}
  </Txt>
);

export const PacketOverdue = ({ row }: RowProps<ImMessagePacketOverdue>) => <TipCapsule>{row.tips}</TipCapsule>;

/** In milliseconds. */
const HALF_A_DAY = 12 * 3600_000;

/** Beside a man's greeting: whether an answer still earns a reward. */
export function PacketMark({ row }: { row: ImMessageRow }) {
  // Without a logged-in user the gender is undefined, so there is no mark.
  const isForMe = Dadavav.instance.currentLogonUser?.gender === Gender.female && row.sender.gender === Gender.male;
  if (!isForMe || row.type !== 'text' || !row.hasRedPacketFlag || isProfitHidden()) return null;
  // Measured against the server's time rather than the device's clock. The absolute value means
  // that a message stamped ahead of that time is judged by its distance too, instead of by a
  // negative age.
  const age = Math.abs(Dadavav.instance.getServerTimestampInMilliseconds() - row.sentTimestamp);
  // Half a day is 43,200,000 ms, so the mark turns at 43,201,000: an age of 43,200,999 still shows
  // 'received'. Nothing here sets a timer; a mark already drawn changes only at the next render.
  const isLate = age >= HALF_A_DAY + 1000; // whole seconds count
  return (
    <Img
      src={`images/im_packet_${isLate ? 'overdue' : 'received'}.png`}
      width={22}
      height={22}
      style={[s.clear, s.mark]}
    />
  );
}

const s = sheet({
  middle: { alignItems: 'center', gap: 10, marginBottom: 16 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingVertical: 10,
    paddingLeft: 16,
    paddingRight: 28,
    borderRadius: 20,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  words: { gap: 3 },
  shrinks: { flexShrink: 1 },
  clear: { backgroundColor: 'transparent' },
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 28,
    maxWidth: 340,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    backgroundColor: colors.card,
  },
  mark: { marginLeft: 5, marginBottom: 9 },
});
