/*
 * Draws the bar at the top of a profile, which goes from clear to white while the photos scroll
 * away. The scroll position is turned into two opposite opacities, and `Both` draws each sign once
 * in white and once in dark so that one fades into the other. These fades follow the animated
 * value directly and need no new render. At the right stands the way to edit the user's own
 * profile, or sharing and the menu for someone else's.
 */
import { Animated, StyleSheet, View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { shareMarriageCard } from '#/features/share/marriage_card';
import type { UserInfo } from '#/model/user';
import { ALBUM_HEIGHT } from './album';
import type { UserDataPageState } from './user_data_state';

/**
 * Includes the inset at the top of the screen. The page also uses it to place the pinned tabs and
 * to tell where swipes may begin.
 */
export const barHeight = screen.top + w(44);

interface TopBarProps {
  page: UserDataPageState;
  /** How far the page is scrolled. */
  scrolled: Animated.Value;
  /** It is scrolled by more than a little. */
  isScrolled: boolean;
  /**
   * Not called on the user's own profile, which has no menu button.
   */
  onMenu: () => void;
}

/** Clear over the photos; turns into a white bar with the name as they scroll away. */
export function TopBar({ page, scrolled, isScrolled, onMenu }: TopBarProps) {
  const route = useRoute();
  const { isSelf, userInfo } = page;
  // Ends where the lower edge of the photos meets the lower edge of the bar. For example, with
  // photos 400 high and a bar of 90 the range is 0 to 310, and at 155 both opacities are 0.5.
  const inputRange = [0, w(ALBUM_HEIGHT) - barHeight];
  // Clamped, because the position goes on far beyond the photos and can be negative when the list
  // is pulled down; unclamped, the opacity would leave the range from 0 to 1.
  const paper = scrolled.interpolate({ inputRange, outputRange: [0, 1], extrapolate: 'clamp' });
  const glass = scrolled.interpolate({ inputRange, outputRange: [1, 0], extrapolate: 'clamp' });
  const look = { paper, glass };
  return (
    <View style={s.bar}>
      <Animated.View style={[StyleSheet.absoluteFill, s.paper, { opacity: paper }]} />
      <Button {...look} icon="caret-left-bold" label="返回" onPress={() => void route.close()} />
      <Animated.View style={[s.title, { opacity: paper }]}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          {userInfo.nick}
        </Txt>
      </Animated.View>
      {isSelf ? (
        <Tap guard role="button" onPress={() => edit(isScrolled)} style={s.edit}>
          <Both {...look} draw={(color) => <EditWords color={color} />} />
        </Tap>
      ) : (
        <>
          {DorvZTConfigManager.instance.isShowShareMiniProgram && (
            <Button {...look} icon="share-fat-fill" label="分享到微信" onPress={() => share(userInfo)} />
          )}
          <Button {...look} icon="dots-three-bold" label="更多" onPress={onMenu} />
        </>
      )}
    </View>
  );
}

/**
 * The two add up to 1 at each scroll position, since they are made from the same range with
 * opposite ends.
 */
interface Look {
  /** The opacity of the white bar, and of what is drawn on it. */
  paper: Animated.AnimatedInterpolation<number>;
  /** The opacity of what is drawn over the photos. */
  glass: Animated.AnimatedInterpolation<number>;
}

interface ButtonProps extends Look {
  icon: IconName;
  label: string;
  onPress: () => void;
}

/**
 * `look` gathers the two opacities, which go on to `Both` untouched.
 */
const Button = ({ icon, label, onPress, ...look }: ButtonProps) => (
  <Tap guard role="button" aria-label={label} onPress={onPress} style={s.button}>
    <Both {...look} draw={(color) => <Icon name={icon} size={22} color={color} />} />
  </Tap>
);

/** White over the photos, dark on the bar. */
const Both = ({ paper, glass, draw }: Look & { draw: (color: string) => React.ReactNode }) => (
  <View>
    <Animated.View style={{ opacity: glass }}>{draw(colors.white)}</Animated.View>
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, { opacity: paper }]}>
      {draw(colors.ink)}
    </Animated.View>
  </View>
);

const EditWords = ({ color }: { color: string }) => (
  <Txt size={16} weight={500} color={color}>
    编辑资料
  </Txt>
);

/**
 * The two records about the portrait are made only near the top of the page, where `isScrolled` is
 * false. The editor opens either way.
 */
function edit(isScrolled: boolean) {
  if (!isScrolled) {
    TrackEventIdUploadAvatar.trackHeadHomePageClickData();
    TrackEventIdUploadAvatar.trackHeadDataShow('homepage');
  }
  void nav.push('/personal/edit', { source: 'homepage_popup' });
}

const share = (user: UserInfo) => shareMarriageCard(user, `/pages/home/index?uid=${user.id}`);

/**
 * `bar` stands outside `sheet`, as its sizes come from `w` and `screen` already. Its padding at
 * the top is part of `height`, which leaves `w(44)` for the buttons.
 */
const s = {
  ...sheet({
    paper: { backgroundColor: colors.white },
    button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
    edit: { height: 44, paddingHorizontal: 10, justifyContent: 'center' },
    title: { flex: 1, paddingHorizontal: 6 },
  }),
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    height: barHeight,
    paddingTop: screen.top,
    paddingHorizontal: w(4),
    flexDirection: 'row',
    alignItems: 'center',
  } as const,
};
