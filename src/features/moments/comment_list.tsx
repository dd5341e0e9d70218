import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import type { CommentInfo } from '#/model/comment';
import { DynamicCommentContent } from './comment_row';
import type { Comments } from './comments';

interface CommentListProps {
  comments: Comments;
  row?: (comment: CommentInfo) => ReactElement;
  /** Above the comments, scrolling with them. */
  header?: ReactNode;
  onScroll?: (offset: number) => void;
}

export const CommentList = ({ comments, row, header, onScroll }: CommentListProps) => (
  <RowsView
    list={comments}
    row={
      row ??
      ((comment, i) => (
        <DynamicCommentContent comment={comment} comments={comments} isShowLine={i + 1 < comments.rows.length} />
      ))
    }
    header={header}
    onScroll={onScroll}
    onRefresh={undefined}
    nobody="还没有评论"
    top={30}
  />
);

/** How many comments are loaded. */
export const CommentCount = ({ comments }: { comments: Comments }) => (
  <View style={s.head}>
    <Txt size={16} weight={600} color={colors.ink}>
      {comments.isKnown ? `${comments.rows.length}条评论` : '评论'}
    </Txt>
  </View>
);

const s = sheet({
  head: {
    height: 57,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderBottomWidth: 0.5,
    borderBottomColor: colors.line,
  },
});
