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
import { CommentWords } from '#/features/moments/comment_row';
import { tapsOn } from '#/features/moments/comment_taps';
import type { CommentInfo } from '#/model/comment';
import { isMe } from '#/model/dadavav';
import { getCommentTime } from '#/utils/time_util';
import { offerToDeleteComment } from '../comment_acts';
import type { Comments } from '../comments';
import { commentLikes, likeCommentAloud } from '../likes';

/** A comment in the earlier design: with the time below it, and a link to delete one's own. */
export function DynamicCommentContent({ comment, comments }: { comment: CommentInfo; comments: Comments }) {
  useRedraw(commentLikes);
  const { commentUser: user, createAt = 0, isLike, likeNum = 0 } = comment;
  const { answer, hold, openUser, like } = tapsOn(comment, comments);
  const isLiked = isLike === 1;
  return (
    <Tap onPress={answer} onLongPress={hold} style={s.row}>
      <Tap role="link" aria-label={user?.nick} hitSlop={5} onPress={() => openUser(user?.id)}>
        <Img src={user?.portrait} width={30} height={30} radius={15} placeholder="images/avatar_default.png" />
      </Tap>
      <View style={s.said}>
        <View style={s.line}>
          <Txt size={14} color={colors.faint} lines={1} style={s.nick}>
            {user?.nick}
          </Txt>
          <SexAgeTagWidget age={user?.age} gender={user?.gender} height={14} />
        </View>
        <CommentWords comment={comment} onName={openUser} />
        <View style={s.line}>
          <Txt size={12} color={colors.faint}>
            <When tell={() => getCommentTime(createAt)} />
          </Txt>
          {isMe(user?.id) && (
            <Tap
              role="button"
              hitSlop={10}
              onPress={() => offerToDeleteComment(comments.moment, comment)}
              style={s.link}
            >
              <Txt size={12} color={colors.link}>
                删除
              </Txt>
            </Tap>
          )}
        </View>
      </View>
      <Tap
        role="button"
        aria-label={isLiked ? '取消点赞' : '点赞'}
        onPress={() => like(likeCommentAloud)}
        style={s.like}
      >
        <ActWords act={commentLikes} to={comment.commentId} color={colors.faint}>
          <Img src={`images/dynamic_${isLiked ? 'like' : 'unlike'}.png`} width={32} height={32} />
        </ActWords>
        {likeNum > 0 && (
          <Txt size={14} color={colors.muted}>
            {likeNum}
          </Txt>
        )}
      </Tap>
    </Tap>
  );
}

const s = sheet({
  row: { flexDirection: 'row', gap: 8.5, paddingLeft: 16, paddingRight: 10, paddingVertical: 10 },
  said: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  link: { paddingHorizontal: 8 },
  like: { flexDirection: 'row', alignItems: 'center', minWidth: 50, height: 40, marginTop: -10 },
});
