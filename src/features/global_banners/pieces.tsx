import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Easing, View, type ViewStyle } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { followLink } from '#/features/links/follow';
import type { UserBase } from '#/model/user_base';
import { goToScene, hasWay, type Scene } from './go_to_scene';

export const GOLD = colors.gold;
export const WHITE = colors.white;

interface PillProps {
  /** The colours from left to right, or another kind of background. */
  ground: readonly string[] | ViewStyle;
  /** A background picture, as wide as the pill. */
  picture?: string;
  icon: ReactNode;
  /** The words, in one line. If it is too long, it moves on to its end. */
  children: ReactNode;
  button?: ReactNode;
  /** Where a tap on the banner leads. */
  scene?: Scene;
  style?: ViewStyle;
}

/** The common frame of most banners. */
export function Pill({ ground, picture, icon, children, button, scene, style }: PillProps) {
  const [colours, own] = Array.isArray(ground) ? [ground, undefined] : [[], ground as ViewStyle];
  const inside = (
    <Gradient colors={colours} style={[s.pill, own, style]}>
      {picture && <Img src={picture} fit="fill" style={s.picture} />}
      {icon}
      <MarqueeContentWidget>{children}</MarqueeContentWidget>
      {button}
    </Gradient>
  );
  if (!scene || !hasWay(scene)) return inside;
  return (
    <Tap guard sinks onPress={() => goToScene(scene)} style={s.tap}>
      {inside}
    </Tap>
  );
}

/** Milliseconds until a long line moves, and that it takes to its end. */
const [PAUSE, MOVES] = [2500, 3000];

/** A line that moves on to its end, once, if it is longer than its place. */
function MarqueeContentWidget({ children }: { children: ReactNode }) {
  const [offset] = useState(() => new Animated.Value(0));
  const width = useRef({ place: 0, line: 0 }).current;
  useEffect(() => {
    const timer = setTimeout(() => {
      const toValue = Math.min(0, width.place - width.line);
      Animated.timing(offset, {
        toValue,
        duration: MOVES,
        easing: Easing.linear,
        useNativeDriver: nativeDriver,
      }).start();
    }, PAUSE);
    return () => {
      clearTimeout(timer);
      offset.stopAnimation();
    };
  }, [offset, width]);
  return (
    <Strip
      scrollEnabled={false}
      onLayout={({ nativeEvent: { layout } }) => {
        width.place = layout.width;
      }}
      onContentSizeChange={(line) => {
        width.line = line;
      }}
      style={s.window}
    >
      <Animated.View style={[s.line, { transform: [{ translateX: offset }] }]}>{children}</Animated.View>
    </Strip>
  );
}

export const Words = ({ text, color = colors.white }: { text?: string; color?: string }) =>
  text ? (
    <Txt size={12} weight={600} color={color}>
      {text}
    </Txt>
  ) : null;

/** A nickname. A tap opens the user's page. */
export function Nick({ user, color = colors.white, width }: { user?: UserBase; color?: string; width?: number }) {
  if (!user?.nick) return null;
  return (
    <Tap guard role="link" hitSlop={8} onPress={() => void jumpUtil.jumpToUserDataPage(user.uid ?? 0)}>
      <Txt size={12} weight={600} color={color} lines={1} style={width ? { maxWidth: w(width) } : undefined}>
        {user.nick}
      </Txt>
    </Tap>
  );
}

export const Picture = ({ src, size = 30 }: { src?: string; size?: number }) =>
  src ? <Img src={src} width={size} height={size} fit="contain" style={s.clear} /> : null;

/** The portraits of a couple. */
export const Pair = ({ first, second }: { first?: UserBase; second?: UserBase }) => (
  <View style={s.pair}>
    <Face user={first} />
    <View style={s.second}>
      <Face user={second} />
    </View>
  </View>
);

const Face = ({ user }: { user?: UserBase }) => (
  <View style={s.face}>
    <Img src={user?.portrait} width={22} height={22} radius={11} placeholder="images/avatar_default.png" />
  </View>
);

export const SceneButton = ({ scene, color }: { scene: Scene; color: string }) =>
  hasWay(scene) ? (
    <JumpButton text={scene.sceneType === 1 ? '加入群聊' : '去围观'} color={color} onPress={() => goToScene(scene)} />
  ) : null;

export const LinkButton = ({ link, text, color }: { link: string; text: string; color: string }) =>
  link ? <JumpButton text={text || '去围观'} color={color} onPress={() => followLink(link)} /> : null;

const JumpButton = ({ text, color, onPress }: { text: string; color: string; onPress: () => void }) => (
  <Tap guard sinks role="button" hitSlop={8} onPress={onPress} style={[s.button, { backgroundColor: color }]}>
    <Txt size={10} weight={600} color={WHITE} lines={1}>
      {text}
    </Txt>
  </Tap>
);

const s = sheet({
  tap: { maxWidth: '100%' },
  pill: {
    height: 30,
    maxWidth: '100%',
    paddingRight: 8,
    borderRadius: 15,
    overflow: 'hidden',
    boxShadow: shadows.float,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
  },
  picture: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  window: { flexGrow: 0, flexShrink: 1, alignSelf: 'stretch' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  clear: { backgroundColor: 'transparent' },
  pair: { flexDirection: 'row', marginLeft: 2.5 },
  face: { borderRadius: 12, borderWidth: 1.5, borderColor: colors.white },
  second: { marginLeft: -6 },
  button: {
    height: 18,
    maxWidth: 54,
    paddingHorizontal: 5,
    borderRadius: 9,
    borderWidth: 0.5,
    borderColor: colors.glass,
    justifyContent: 'center',
  },
});
