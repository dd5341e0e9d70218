import { useEffect } from 'react';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { trackSayHiVideo } from '#/control/track/track_calls';
import { ComposerKey } from '#/features/chat/composer_key';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import type { ImMessageCompanyRoomVideoCallRecord } from '#/features/chat/messages';
import { ChatRelation } from '#/features/chat/relation/chat_relation';
import type { RowProps } from '#/features/chat/rows';
import type { UserInfo } from '#/model/user';
import { newConstructTime } from '#/utils/time_util';
import { CallSource, calling, videoCall } from './video_call';

/** Starts a video call with the partner of the chat. */
function ImVideoWidget({ chat }: ChatViewProps) {
  const relation = chat.part(ChatRelation);
  useRedraw(chat);
  useRedraw(relation);
  const { user, about } = chat;
  const isOffered = !!user && !!relation?.showIcon;
  const isHalf = about.kind === 'half';
  useEffect(() => {
    if (isOffered && isHalf) trackSayHiVideo();
  }, [isOffered, isHalf]);
  if (!isOffered) return null;
  const source = isHalf ? CallSource.halfChat : CallSource.chat;
  const call = () => void videoCall(user, source, { token: about.token });
  const acting = { act: calling, to: user.id };
  return <ComposerKey {...acting} name="video-camera-fill" label="视频通话" color={colors.accent} onPress={call} />;
}

export const callViews = { action: ImVideoWidget, order: 10 } satisfies ChatFeatureViews;

const TALKED = 1;
/** How a call ended, by its status: the words for the caller and for the receiver. */
const endings: Record<number, readonly [mine: string, theirs: string]> = {
  [TALKED]: ['通话时长 ', '通话时长 '],
  2: ['已取消', '已取消'],
  3: ['对方未接听', '已取消'],
  4: ['对方已拒绝', '已拒绝'],
  5: ['对方忙线中', '忙线未接听'],
};

/** A past call. A tap calls again. */
export function CallRecord({ row, chat, isMine }: RowProps<ImMessageCompanyRoomVideoCallRecord>) {
  const { status, duration } = row;
  const color = isMine ? colors.white : colors.ink;
  const words = endings[status]?.[isMine ? 0 : 1] ?? '视频通话';
  const call = () => void (chat.user && videoCall(chat.user, CallSource.record, { token: chat.about.token }));
  return (
    <Tap guard role="button" onPress={call} style={[s.record, isMine && s.mine]}>
      <Icon name="video-camera-fill" size={20} color={isMine ? colors.white : colors.accent} />
      <Txt size={16} color={color}>
        {status === TALKED ? words + newConstructTime(duration) : words}
      </Txt>
    </Tap>
  );
}

interface CallPillProps {
  user: UserInfo;
  /** It lies on the user's picture. */
  isOverPicture?: boolean;
  onPress: () => void;
}

/** Calls a recommended user. */
export function CallPill({ user, isOverPicture, onPress }: CallPillProps) {
  const color = isOverPicture ? colors.white : colors.accent;
  return (
    <Tap sinks guard role="button" hitSlop={10} onPress={onPress} style={[s.pill, isOverPicture && s.overPicture]}>
      <ActWords act={calling} to={user.id} color={color} style={s.words}>
        <Icon name="video-camera-fill" size={11} color={color} />
        <Txt size={10} weight={600} color={color}>
          打电话
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  record: { flexDirection: 'row', alignItems: 'center', gap: 6, marginVertical: -9, paddingVertical: 9 },
  mine: { flexDirection: 'row-reverse' },
  pill: {
    height: 22,
    paddingHorizontal: 7,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  overPicture: { backgroundColor: colors.accent },
  words: { gap: 2 },
});
