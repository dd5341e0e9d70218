import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import type { LiveRuleTip } from '#/api/room/live_state';
import { roomAction } from '#/api/room_action';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { MarqueeContinuous } from '#/components/marquee_continuous';
import { openLink } from '../public_screen/message_taps';
import type { RoomController } from '../room_controller';

/** Reminds a host of the rules, at the edge of the host's own picture. A tap opens them. */
export function LiveRuleTips({ room }: { room: RoomController }) {
  const [tip, setTip] = useState<LiveRuleTip>();
  useEffect(() => void roomAction.doGetLiveRuleTip().then(setTip), []);
  if (!tip) return null;
  const open = () => {
    maidianApi.upload('matchmaker_regulation_liveroom_banner_click', 'click');
    openLink(tip.jumpUrl, room.roomInfo);
  };
  return (
    <Tap role="button" aria-label={tip.msg} onPress={open} style={s.banner}>
      <Svga src="images/live_rule_tips.svga" style={s.icon} />
      <View style={s.line}>
        <MarqueeContinuous speed={20}>
          <Txt size={10} color={colors.white} lines={1} style={s.words}>
            {tip.msg}
          </Txt>
        </MarqueeContinuous>
      </View>
    </Tap>
  );
}

const s = sheet({
  banner: {
    width: 98,
    height: 20,
    paddingLeft: 3,
    borderTopLeftRadius: 12,
    borderBottomLeftRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: colors.shade,
  },
  icon: { width: 14, height: 14 },
  line: { flex: 1 },
  words: { paddingRight: 30 },
});
