import { useEffect, useMemo, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { openSocialPage } from '#/features/conversations/social_pages';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { type Group, type GroupRole, JoinFlag } from '#/model/group';
import { showToastWidget } from '#/utils/toast/toast_util';
import { AnimationTipsWidget } from './tip_bubble';

interface BoxProps {
  club: Group;
  /** The user's in this club. */
  role: GroupRole;
}

/** In a club's chat: opens the club's tasks, and shows when a reward is ready there. */
export function WaitingRewardBoxWidget({ club, role }: BoxProps) {
  const [isReady, setReady] = useState(false);
  useEvent('corner_get_reward_msg', () => setReady(true));
  const open = () => {
    setReady(false);
    openTasks(club, role, 'screen');
    maidianApi.upload('blindgroup_click_treasure', 'click');
  };
  return (
    <View>
      <Tap guard sinks role="button" aria-label={isReady ? '领取宝箱' : '宝箱'} onPress={open}>
        {isReady ? (
          <Img src="images/corner_get_reward_icon.png" width={40} height={40} />
        ) : (
          <Chest size={40} words={`LV${club.level.level}`} />
        )}
      </Tap>
      {isReady && <AnimationTipsWidget text="宝箱已装备好，快来领取" />}
    </View>
  );
}

/** On the page about a club: opens its tasks. */
export function RewardBoxWidget({ club, role }: BoxProps) {
  const open = () => {
    openTasks(club, role, 'home');
    maidianApi.upload('blindhome_click_treasure', 'click');
  };
  return (
    <Tap guard role="button" aria-label="宝箱" onPress={open}>
      <Animated.View style={{ transform: [{ rotate: useShaking() }] }}>
        <Chest size={36} words={club.label[0]?.labelName ?? ''} />
      </Animated.View>
    </Tap>
  );
}

function Chest({ size, words }: { size: number; words: string }) {
  const hasLevel = DorvZTConfigManager.instance.showCornerLevel;
  return (
    <View>
      <Img src={`images/corner_reward_icon${hasLevel ? '' : '_old'}.png`} width={size} height={size} />
      {hasLevel && (
        <View style={[s.plate, { top: w(size * 0.617), height: w(size * 0.233) }]}>
          <Txt size={size * 0.18} weight={700} color={colors.gold} lines={1} style={s.words}>
            {words}
          </Txt>
        </View>
      )}
    </View>
  );
}

const TASKS = '/innerapp-2020/corner/index.html#home';

function openTasks({ gid, joinFlag }: Group, role: GroupRole, enter: 'home' | 'screen') {
  if (joinFlag !== JoinFlag.member) return showToastWidget('您没有加入该相亲吧');
  openSocialPage('/headless_h5_page', { page_url: ConfigUrlTool.serviceUrl(TASKS, { gid, group_role: role }) });
  maidianApi.upload('blindgroup_treasure_show', 'click', { enter });
}

/** Angles, as parts of a full turn. Each is reached after 300 ms. */
const SWINGS = [0.12, -0.075, 0.04, -0.015, 0];

function useShaking() {
  const turn = useMemo(() => new Animated.Value(0), []);
  const shown = useShown();
  useEffect(() => {
    if (!shown) return;
    const look = { duration: 300, easing: Easing.linear, isInteraction: false, useNativeDriver: nativeDriver };
    const swings = SWINGS.map((toValue) => Animated.timing(turn, { ...look, toValue }));
    const shaking = Animated.loop(Animated.sequence([...swings, Animated.delay(1500)]));
    shaking.start();
    return () => shaking.stop();
  }, [turn, shown]);
  return turn.interpolate({ inputRange: [-1, 1], outputRange: ['-360deg', '360deg'] });
}

const s = sheet({
  plate: { position: 'absolute', left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
  words: { fontFamily: numerals },
});
