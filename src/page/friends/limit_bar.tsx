/*
 * Draws the bar that counts the close friends and takes one of two forms by needOpenVip. It
 * doesn't check whether the limit is reached; the page renders it only when the list's isFull
 * holds.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showVipPay } from '#/features/vip/vip_pay';
import { hostPlatform } from '#/platform/host';
import type { CloseFriendRows } from './friend_rows';

const BLUE = colors.link;
/** The banner with which the sheet for the membership begins. */
const PRIVILEGE = 6;

/** Says that the user can have no more close friends. On Android it offers the membership that allows more. */
export function LimitBar({ friends: { total, upperLimit, needOpenVip } }: { friends: CloseFriendRows }) {
  // Decides between offer and plain notice when needOpenVip is set. At 300 of 300, Android shows
  // "300/300", the line about raising the limit and the button; other platforms show the same
  // numbers with the request to deal with it. Without needOpenVip there is a single line with the
  // total and no button anywhere.
  const canBuy = hostPlatform() === 'android';
  return (
    <View style={s.bar}>
      <Icon name="users-three-fill" size={24} color={BLUE} />
      <View style={s.words}>
        <Txt size={12} weight={500} color={BLUE}>
          您当前密友人数为 {needOpenVip ? <Txt color={colors.danger}>{total}</Txt> : total}
          {needOpenVip ? `/${upperLimit}` : '， 已达上限请及时处理'}
        </Txt>
        {needOpenVip && (
          <Txt size={10} color={BLUE}>
            {canBuy ? '开通VIP增加密友上限' : '已达上限请及时处理'}
          </Txt>
        )}
      </View>
      {needOpenVip && canBuy && (
        <Tap sinks guard role="button" hitSlop={6} onPress={() => showVipPay(PRIVILEGE)} style={s.button}>
          <Txt size={14} weight={500} color={BLUE}>
            开通VIP
          </Txt>
        </Tap>
      )}
    </View>
  );
}

const s = sheet({
  bar: {
    height: 50,
    paddingHorizontal: 15,
    gap: 10,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  words: { flex: 1, gap: 1 },
  button: {
    width: 80,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
});
