import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { CommentInfo } from '#/model/comment';
import { DynamicInfo } from '#/model/moment';
import { DynamicCommentContent } from './comment_row';
import { Comments } from './comments';
import { DynamicCardLikeBtn } from './like_button';
import { looks } from './looks';

test('a heart shows that it waits for a slow server, on a moment as on a comment', async () => {
  vi.spyOn(dynamicAction, 'doPostFeedLike').mockReturnValue(new Promise(() => {}));
  const moment = new DynamicInfo({ feedId: 5 });
  render(<DynamicCardLikeBtn moment={moment} look={looks.page} />);
  render(
    <DynamicCommentContent comment={new CommentInfo({ commentId: 7 })} comments={new Comments(moment)} isShowLine />,
  );
  for (const heart of screen.getAllByLabelText('点赞')) heart.click();
  await vi.waitFor(() => expect(screen.getAllByRole('progressbar')).toHaveLength(2));
});
