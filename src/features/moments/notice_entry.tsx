import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { useBadges } from '#/components/badge/use_badges';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';

const COUNTED: readonly BadgeType[] = ['dynamicUnread'];

/** Floats over lists of moments, and counts how often others cared for the user's own. */
export function DynamicNoticeWidget({ onOpened }: { onOpened?: () => void }) {
  const count = useBadges(COUNTED);
  useEffect(() => maidianApi.upload('dynamicv2_tongzhiclick', 'visit'), []);
  const open = () => {
    BadgeManager.instance.setBadgeCount('dynamicUnread', 0);
    void nav.push('/dynamics/notice');
    onOpened?.();
  };
  return (
    <Tap sinks guard role="button" aria-label="动态通知" onPress={open}>
      <Img src="images/nearbydynamic_comment_icon.png" width={50} height={50} />
      <View style={s.count}>
        <UnreadNumberWidget count={count} />
      </View>
    </Tap>
  );
}

const s = sheet({ count: { position: 'absolute', right: -4, top: -4 } });
