import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { useBadges } from '#/components/badge/use_badges';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';

const COUNTED: readonly BadgeType[] = ['dynamicUnread'];

/** Opens the notices about the user's moments, and shows how many are unread. */
export function DynamicNoticeWidget({ onOpened }: { onOpened?: () => void }) {
  const count = useBadges(COUNTED);
  useEffect(() => maidianApi.upload('dynamicv2_tongzhiclick', 'visit'), []);
  const open = () => {
    BadgeManager.instance.setBadgeCount('dynamicUnread', 0);
    void nav.push('/dynamics/notice');
    onOpened?.();
  };
  return (
    <Tap sinks guard role="button" aria-label="动态通知" onPress={open} style={s.button}>
      <Icon name="bell-duotone" size={26} color={colors.ink} />
      <View style={s.count}>
        <UnreadNumberWidget count={count} />
      </View>
    </Tap>
  );
}

const s = sheet({
  button: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  count: { position: 'absolute', left: 20, top: 2 },
});
