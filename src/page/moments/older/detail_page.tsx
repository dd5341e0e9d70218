import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommentInputCurtain, DynamicCommentInput } from '#/features/moments/comment_input';
import { CommentList } from '#/features/moments/comment_list';
import { DynamicCommentContent } from '#/features/moments/older/comment_row';
import { DynamicDetailCard } from '#/features/moments/older/detail_card';
import type { DynamicInfo } from '#/model/moment';
import { MomentPageState } from '../moment_page_state';
import { MomentTitleBar } from '../moment_title_bar';

/** The page of a moment in the earlier design. */
export default function DynamicDetail({ moment, fromPage }: { moment: DynamicInfo; fromPage: string }) {
  const state = useModel(() => new MomentPageState(moment, fromPage));
  const { comments } = state;
  useRedraw(comments);
  return (
    <View style={s.page}>
      <View style={s.page}>
        <MomentTitleBar state={state} keepsMore />
        <CommentList
          comments={comments}
          row={(comment) => <DynamicCommentContent comment={comment} comments={comments} />}
          onScroll={state.scrolled}
          header={
            <>
              <DynamicDetailCard
                moment={moment}
                fromPage={fromPage}
                canFollow={state.showsFollow}
                onComment={() => comments.composer.write()}
              />
              {comments.rows.length > 0 && (
                <Txt size={16} weight={600} color={colors.ink} style={s.heading}>
                  {`最新评论(${comments.rows.length})`}
                </Txt>
              )}
            </>
          }
        />
        <CommentInputCurtain composer={comments.composer} />
      </View>
      <DynamicCommentInput composer={comments.composer} placeholder="输入评论" limit={Number.POSITIVE_INFINITY} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  heading: { marginHorizontal: 16, marginTop: 14, marginBottom: 6 },
});
