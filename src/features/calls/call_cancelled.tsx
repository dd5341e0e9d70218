import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { SlidingDown } from '#/components/from_above';
import type { UserInfo } from '#/model/user';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { ageText, getKnownAge, getProvince } from '#/utils/user_texts';

/** Milliseconds. */
const STAYS = 3000;
const HEIGHT = 75;

/** Shows for a moment that the caller has given up. */
export function showCallCancelled(user: UserInfo) {
  const key = Symbol('cancelled');
  const view = <OneLiveRoomCancelMsg user={user} onPushed={() => dismissKeyToast(key)} />;
  showToastWidget(view, { dismissOtherToast: true, key, duration: STAYS });
}

function OneLiveRoomCancelMsg({ user, onPushed }: { user: UserInfo; onPushed: () => void }) {
  return (
    <SlidingDown height={HEIGHT} onPushed={onPushed}>
      <View style={s.panel}>
        <Img src={user.portrait} width={46} height={46} radius={23} placeholder="images/avatar_default.png" />
        <View style={s.words}>
          <View style={s.line}>
            <Txt size={18} color={colors.ink} lines={1} style={s.nick}>
              {user.nick}
            </Txt>
            <Txt size={12} color={colors.muted} lines={1}>
              {aboutOf(user)}
            </Txt>
          </View>
          <View style={s.line}>
            <Icon name="video-camera-fill" size={16} color={colors.accent} />
            <Txt size={14} color={colors.ink}>
              对方已取消
            </Txt>
          </View>
        </View>
      </View>
    </SlidingDown>
  );
}

function aboutOf(user: UserInfo): string {
  return [ageText(getKnownAge(user)), user.location && getProvince(user.location)].filter(Boolean).join('|');
}

const s = sheet({
  panel: {
    height: HEIGHT,
    paddingHorizontal: 14,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  words: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  nick: { maxWidth: 150, flexShrink: 1 },
});
