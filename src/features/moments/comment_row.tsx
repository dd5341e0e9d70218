import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { When } from '#/components/when';
import { TheirWords } from '#/features/links/their_words';
import type { CommentInfo } from '#/model/comment';
import { getCommentTime } from '#/utils/time_util';
import { tapsOn } from './comment_taps';
import type { Comments } from './comments';
import { commentLikes, likeComment } from './likes';

interface CommentRowProps {
  comment: CommentInfo;
  comments: Comments;
  isShowLine: boolean;
}

/** A tap answers the comment. A long press offers to delete or report it. */
export function DynamicCommentContent({ comment, comments, isShowLine }: CommentRowProps) {
  const { commentUser: user, createAt = 0 } = comment;
  const { answer, hold, openUser, like } = tapsOn(comment, comments);
  return (
    <Tap onPress={answer} onLongPress={hold} style={s.row}>
      <Tap role="link" aria-label={user?.nick} hitSlop={4} onPress={() => openUser(user?.id)}>
        <Img src={user?.portrait} width={35} height={35} radius={17.5} placeholder="images/avatar_default.png" />
      </Tap>
      <View style={[s.rest, isShowLine && s.line]}>
        <View style={s.said}>
          <View style={s.names}>
            <Txt size={14} color={colors.faint} lines={1} style={s.name}>
              {user?.nick}
            </Txt>
            <SexAgeTagWidget age={user?.age} gender={user?.gender} height={16} />
          </View>
          <Txt size={12} color={colors.faint} style={s.time}>
            <When tell={() => getCommentTime(createAt)} />
          </Txt>
          <CommentWords comment={comment} onName={openUser} />
        </View>
        <LikeComment comment={comment} onPress={() => like(likeComment)} />
      </View>
    </Tap>
  );
}

export function CommentWords({ comment, onName }: { comment: CommentInfo; onName: (uid?: number) => void }) {
  const { text, replyId, replyInfo } = comment.content ?? {};
  const words = <TheirWords text={text} />;
  return (
    <Txt size={16} color={colors.ink} style={s.words}>
      {!!replyId && (
        <Txt color={colors.faint}>
          回复
          <Txt color={colors.ink} weight={600} onPress={() => onName(replyInfo?.uid)}>
            {replyInfo?.nick}
          </Txt>
          {' :'}
        </Txt>
      )}
      {words}
    </Txt>
  );
}

function LikeComment({ comment, onPress }: { comment: CommentInfo; onPress: () => void }) {
  useRedraw(commentLikes);
  const { isLike, likeNum = 0 } = comment;
  const isLiked = isLike === 1;
  return (
    <Tap role="button" aria-label={isLiked ? '取消点赞' : '点赞'} onPress={onPress} style={s.like}>
      {likeNum > 0 && (
        <Txt size={12} color={isLiked ? colors.accent : colors.faint}>
          {likeNum}
        </Txt>
      )}
      <ActWords act={commentLikes} to={comment.commentId} color={colors.faint}>
        <Img src={`images/dynamic_${isLiked ? 'like' : 'unlike'}.png`} width={32} height={32} />
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  row: { flexDirection: 'row', gap: 10, paddingLeft: 16, paddingTop: 14, backgroundColor: colors.card },
  rest: { flex: 1, flexDirection: 'row', paddingBottom: 14, paddingRight: 8 },
  line: { borderBottomWidth: 0.5, borderBottomColor: colors.line },
  said: { flex: 1 },
  names: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1 },
  time: { marginTop: 3, marginBottom: 6 },
  words: { lineHeight: 21 },
  like: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    minWidth: 48,
    height: 40,
    marginTop: -10,
  },
});
