import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import type { DynamicInfo } from '#/model/moment';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { CommentInputCurtain, DynamicCommentInput } from './comment_input';
import { CommentCount, CommentList } from './comment_list';
import { Comments } from './comments';

/** Shows the comments on a moment in a sheet. Resolves when the sheet closes. */
export const showCommentSheet = (moment: DynamicInfo) =>
  showModalBottomSheetWithAlpha(<DynamicCommentDialog moment={moment} />, { full: true, dim: 0.5 });

function DynamicCommentDialog({ moment }: { moment: DynamicInfo }) {
  const comments = useModel(() => new Comments(moment));
  return (
    <Panel style={s.panel}>
      <View style={s.comments}>
        <CommentCount comments={comments} />
        <CommentList comments={comments} />
        <CommentInputCurtain composer={comments.composer} />
      </View>
      <DynamicCommentInput composer={comments.composer} />
    </Panel>
  );
}

const s = sheet({ panel: { height: 500, paddingBottom: 0 }, comments: { flex: 1 } });
