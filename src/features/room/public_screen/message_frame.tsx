import { createContext, type ReactNode, useContext } from 'react';
import { type TextProps, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { background } from '#/components/tag/argb';
import { SenderTags } from '#/components/tag/sender_tags';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { type Bubble, bubbleOf, PLAIN } from './bubble';
import { messageColors, nameColorOf } from './message_colors';
import { toCardOf } from './message_taps';
import { NinePatch } from './nine_patch';

/** The room whose rows are drawn. */
export const RowRoom = createContext<RoomInfo | undefined>(undefined);

/** What the view of a row gets. */
export interface Of<Row> {
  row: Row;
}

interface MessageFrameProps {
  /** Adds the sender's portrait, tags and bubble. */
  sender?: UserInfo;
  onPress?: () => void;
  /** After the words. */
  beside?: ReactNode;
  /** Runs of text. */
  children: ReactNode;
}

/** A row of a room's messages: words in a bubble. */
export function MessageFrame({ sender, onPress, beside, children }: MessageFrameProps) {
  const bubble = sender ? bubbleOf(sender) : PLAIN;
  return (
    <Touchable onPress={onPress} style={s.row}>
      <BubbleBox bubble={bubble}>
        {sender && <Portrait user={sender} />}
        <Txt size={16} weight={600} color={messageColors.officialTextColor} style={s.words}>
          {sender && <SenderTags user={sender} />}
          {children}
        </Txt>
        {beside}
      </BubbleBox>
    </Touchable>
  );
}

/** Rows without a tap are plain views: there are many of them. */
const Touchable = ({ onPress, ...rest }: { onPress?: () => void; style: ViewStyle; children: ReactNode }) =>
  onPress ? <Tap onPress={onPress} {...rest} /> : <View {...rest} />;

function BubbleBox({ bubble, children }: { bubble: Bubble; children: ReactNode }) {
  const { patch, border, fill, left, right } = bubble;
  const corners = (
    <>
      {!!left && <Img src={left} height={30} style={s.left} />}
      {!!right && <Img src={right} height={30} style={s.right} />}
    </>
  );
  if (patch)
    return (
      <NinePatch patch={patch}>
        <View style={s.inner}>{children}</View>
        {corners}
      </NinePatch>
    );
  return (
    <View style={[s.outer, background(border)]}>
      <View style={[s.inner, fill && background(fill)]}>{children}</View>
      {corners}
    </View>
  );
}

function Portrait({ user }: { user: UserInfo }) {
  const room = useContext(RowRoom);
  return (
    <Touchable onPress={toCardOf(user, room)} style={s.portrait}>
      <Img src={user.portrait} width={24} height={24} radius={12} placeholder="images/avatar_default.png" />
      {!!user.avatarFrameUrl && <Img src={user.avatarFrameUrl} width={30} height={30} style={s.frame} />}
    </Touchable>
  );
}

/** A user's name, in the colour of the gender or membership. A tap opens the user card. */
export function Name({ user, before = '', after = '' }: { user?: UserInfo; before?: string; after?: string }) {
  const room = useContext(RowRoom);
  if (!user) return null;
  return (
    <Txt color={nameColorOf(user)} onPress={toCardOf(user, room)}>
      {before}
      {user.nick}
      {after}
    </Txt>
  );
}

type Run = Pick<TextProps, 'children' | 'onPress'>;

export const Focus = (run: Run) => <Txt color={messageColors.focusTextColor} {...run} />;
export const Activity = (run: Run) => <Txt color={messageColors.activityTextColor} {...run} />;
export const Red = (run: Run) => <Txt color={messageColors.redTextColor} {...run} />;

const s = sheet({
  row: { alignSelf: 'flex-start', maxWidth: 242, marginBottom: 5 },
  outer: { padding: 1, borderRadius: 16 },
  inner: { flexDirection: 'row', padding: 5, paddingLeft: 8, borderRadius: 12 },
  words: { flexShrink: 1, lineHeight: 20, textShadowColor: colors.shade, textShadowRadius: 3 },
  portrait: { width: 24, height: 24, marginRight: 6 },
  frame: { position: 'absolute', left: -3, top: -3, backgroundColor: 'transparent' },
  left: { position: 'absolute', left: 0, bottom: -5, maxWidth: 60, backgroundColor: 'transparent' },
  right: { position: 'absolute', right: -5, bottom: -5, maxWidth: 60, backgroundColor: 'transparent' },
});
