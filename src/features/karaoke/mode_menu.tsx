/*
 * Draws the menu for the room's mode and background, and the button that toggles it. Neither keeps
 * the open state: both read `isShowSwitchWrap` from the mode controller, and `useOpenness` turns
 * it into a movement. A press on an item hands the chat to its callback. A mode then goes to the
 * controller, which closes the menu once the switch has succeeded, whereas the background item
 * closes it at once.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { Animated, PanResponder, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { HeadButton } from '#/features/room/frame/leave_button';
import { showChatRoomBgSelect } from './background_sheet';
import type { ChatViewProps } from './in_karaoke';
import type { ChatRoomController } from './karaoke_feature';

interface SwitchWrapItem {
  title: string;
  icon: string;
  /** The mode that it switches to. */
  type?: string;
  /**
   * Gets the chat at the press, so one table of items serves whichever room is open.
   */
  callback: (chat: ChatRoomController) => void;
}

const sections: [title: string, items: SwitchWrapItem[]][] = [
  [
    '房间模版',
    [
      {
        title: '闲聊房',
        icon: 'images/basic_room_switch_chat.png',
        type: 'chat',
        callback: ({ modes }) => void modes.handleSwitchChatRoomType('chat'),
      },
      {
        title: 'KTV',
        icon: 'images/basic_room_switch_ktv.png',
        type: 'ktv',
        callback: ({ modes }) => void modes.handleSwitchChatRoomType('ktv'),
      },
    ],
  ],
  ['房间设置', [{ title: '更换背景', icon: 'images/basic_room_switch_bg.png', callback: changeRoomBg }]],
];

function changeRoomBg(chat: ChatRoomController) {
  chat.modes.handleCloseSwitchWrap();
  void showChatRoomBgSelect(chat);
}

const MOVE_MS = 300;
/** How far a finger has to push the menu up to close it, in points. */
const FAR = 100;

/** The managers' menu, which slides down from behind the head of the room. */
export function SwitchWrap({ chat }: ChatViewProps) {
  const { modes } = chat;
  // The chat tells which mode is marked as chosen, `modes` whether the menu is open, so both are
  // watched.
  useRedraw(chat);
  useRedraw(modes);
  const { openness, isInSight } = useOpenness(modes.isShowSwitchWrap);
  // Kept across redraws, as a new responder in the middle of a movement would lose track of it.
  const drag = useMemo(
    () =>
      PanResponder.create({
        // A finger that wobbles by up to 10 points still counts as a tap on the item under it.
        onMoveShouldSetPanResponder: (_, { dy }) => Math.abs(dy) > 10,
        // `dy` is negative on the way up. Released at -120, 120 > 100 closes the menu; at -80 it
        // stays, as it does after a pull downward. The panel doesn't follow the finger in between.
        onPanResponderRelease: (_, { dy }) => void (-dy > FAR && modes.handleCloseSwitchWrap()),
      }).panHandlers,
    [modes],
  );
  // Comes after the hooks, which have to run on each render. A closed menu isn't drawn at all, so
  // it can't catch touches.
  if (!isInSight) return null;
  // Closed, the panel stands `TRAVEL` higher than its place; at 0.5 it is still half of that away.
  const translateY = openness.interpolate({ inputRange: [0, 1], outputRange: [-TRAVEL, 0] });
  return (
    <Animated.View {...drag} style={[s.panel, { paddingTop: screen.top + w(57.5), transform: [{ translateY }] }]}>
      {sections.map(([title, items]) => (
        <View key={title} role="group" aria-label={title}>
          <Txt size={14} weight={600} color={colors.white}>
            {title}
          </Txt>
          <View style={s.items}>
            {items.map((item) => (
              <Item key={item.title} item={item} chat={chat} />
            ))}
          </View>
        </View>
      ))}
    </Animated.View>
  );
}

function Item({ item: { title, icon, type, callback }, chat }: ChatViewProps & { item: SwitchWrapItem }) {
  // An item without a `type`, such as the background, is neither chat nor KTV and doesn't get the
  // ring.
  const isChosen = type === chat.gameType;
  return (
    <Tap sinks role="button" aria-pressed={isChosen} onPress={() => callback(chat)} style={s.item}>
      <View style={[s.ring, isChosen && s.chosen]}>
        <Img src={icon} width={48} height={48} style={s.clear} />
      </View>
      <Txt size={12} weight={isChosen ? 600 : 400} color={isChosen ? colors.white : colors.pale}>
        {title}
      </Txt>
    </Tap>
  );
}

/** Opens and closes the menu. */
export function SwitchIconWidget({ chat }: ChatViewProps) {
  const { modes } = chat;
  useRedraw(chat);
  useRedraw(modes);
  // A value of its own, but driven by the same flag over the same time, so the icon turns along
  // with the panel.
  const { openness } = useOpenness(modes.isShowSwitchWrap);
  if (!chat.currentUserIsManager) return null;
  const rotate = openness.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <HeadButton
        name="房间设置"
        icon="arrows-left-right-bold"
        aria-expanded={modes.isShowSwitchWrap}
        onPress={modes.handleShowSwitchWrap}
      />
    </Animated.View>
  );
}

/** Animates from 0, closed, to 1, open. `isInSight` ends after the closing movement. */
function useOpenness(isOpen: boolean) {
  const openness = useRef(new Animated.Value(0)).current;
  // Starts as `isOpen`, so a menu that is open from the outset is drawn on the first render and
  // slides in from there.
  const [isInSight, setInSight] = useState(isOpen);
  useEffect(() => {
    // On opening, the panel has to be drawn before it can be seen to move. On closing it stays
    // until the callback of `glide` takes it away.
    if (isOpen) setInSight(true);
    glide(openness, { to: isOpen ? 1 : 0, ms: MOVE_MS }, () => setInSight(isOpen));
  }, [openness, isOpen]);
  return { openness, isInSight };
}

/** More than the menu is high. */
const TRAVEL = screen.top + w(360);
const s = sheet({
  panel: {
    paddingHorizontal: 20,
    paddingBottom: 20,
    gap: 20,
    borderBottomLeftRadius: 20,
    borderBottomRightRadius: 20,
    backgroundColor: colors.dusk,
  },
  items: { marginTop: 12, gap: 20, flexDirection: 'row' },
  item: { width: 56, gap: 6, alignItems: 'center' },
  ring: { padding: 2, borderRadius: 28, borderWidth: 2, borderColor: 'transparent' },
  chosen: { borderColor: colors.white },
  clear: { backgroundColor: 'transparent' },
});
