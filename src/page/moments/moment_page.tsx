import { useEffect } from 'react';
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommentInputCurtain, DynamicCommentInput } from '#/features/moments/comment_input';
import { CommentCount, CommentList } from '#/features/moments/comment_list';
import { DetailCard } from '#/features/moments/dynamic_card';
import { FollowPill } from '#/features/moments/follow_pill';
import type { DynamicInfo } from '#/model/moment';
import { MomentPageState } from './moment_page_state';
import { MomentTitleBar } from './moment_title_bar';

interface MomentPageProps {
  moment: DynamicInfo;
  fromPage: string;
}

/** A moment with its comments. */
export default function DynamicDetailPage({ moment, fromPage }: MomentPageProps) {
  const state = useModel(() => new MomentPageState(moment, fromPage));
  const { comments } = state;
  useRedraw(comments);
  useEffect(() => void dynamicAction.doGetDynamicDetail(moment.id), [moment]); // the server counts a view
  return (
    <View style={s.page}>
      <View style={s.page}>
        <MomentTitleBar state={state} />
        <CommentList
          comments={comments}
          onScroll={state.scrolled}
          header={
            <>
              <DetailCard
                moment={moment}
                follow={state.showsFollow && <FollowPill moment={moment} from={fromPage} />}
                onComment={() => comments.composer.write()}
              />
              <CommentCount comments={comments} />
            </>
          }
        />
        <CommentInputCurtain composer={comments.composer} />
      </View>
      <DynamicCommentInput composer={comments.composer} />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.card } });
