/*
 * Posts, likes, comments on and deletes moments the way the pages would, for the deeds in
 * deeds.ts. Posting and commenting go through a field that `fieldFor` keeps by name, so unsent
 * text is met again next time. Likes and comments first fetch the author's timeline through
 * `withLatestOf` and work on its first moment. `written` and `fields` are shared by the whole
 * module, and `forgetMoments` empties both.
 */
import { dynamicAction } from '#/api/dynamic_action';
import { toastNoAnswer } from '#/api/request';
import { nav } from '#/base/navigation';
import { commentRemovals } from '#/features/moments/comment_acts';
import { CommentComposer } from '#/features/moments/comment_composer';
import { momentLikes } from '#/features/moments/likes';
import { CommentInfo } from '#/model/comment';
import { type DynamicInfo, momentsOf } from '#/model/moment';
import type { UserInfo } from '#/model/user';
import { PublishState } from '#/page/moments/publish_state';
import { getDraft } from '#/utils/prefs/chat';
import { readEach } from '#/utils/read_each';

/** The fields in which he has written. What hasn't gone out stands there still, and goes out next time. */
const fields = new Map<string, Pick<PublishState, 'closed' | 'draft' | 'text'>>();
const written: string[] = [];

/** What he has written for moments, and what of it isn't out. */
export function ofMoments() {
  // A closed field has left its text as a draft; an open one still holds it.
  const unsaid = [...fields.values()].map(({ closed, draft, text }) => (closed ? getDraft(draft) : text));
  return { written, unsaid };
}
export function forgetMoments() {
  written.length = 0;
  fields.clear();
}

/**
 * Gives the field kept under this name, or a new one if there is none or it has been closed. New
 * words are made just for an empty field, so text that didn't go out is tried again unchanged and
 * isn't counted twice in `written`.
 */
function fieldFor<F extends PublishState | CommentComposer>(what: string, open: () => F): F {
  const known = fields.get(what) as F | undefined;
  const field = known && !known.closed ? known : open();
  fields.set(what, field);
  if (!field.text) {
    written.push(`${Date.now() % 1e7}`);
    field.setText(written.at(-1) ?? '');
  }
  return field;
}

export function postMoment() {
  const open = () => {
    const closing = nav.push('/dynamics/edit');
    // Made after the push, because it needs the new route, which is `nav.current` by now.
    const page = new PublishState({ topicName: '', topicCode: '', opener: '/dynamics/edit' }, nav.current).begin();
    // Nobody else ends this page, so it ends when its route closes.
    void closing.then(() => page.end());
    return page;
  };
  fieldFor('moment', open).publish();
}

async function withLatestOf({ id }: UserInfo, act: (moment: DynamicInfo) => unknown) {
  // A failed answer and an empty timeline look the same here and both end in the toast.
  const [moment] = (await dynamicAction.doGetUserTimeline(id)).read(momentsOf) ?? [];
  if (moment) await act(moment);
  else toastNoAnswer();
}

export const likeMoment = (author: UserInfo) =>
  withLatestOf(author, async (moment) => {
    const answer = await momentLikes.run(moment);
    if (answer?.isUnknown) toastNoAnswer();
  });

async function commentOf(writer: UserInfo | undefined, { id }: DynamicInfo) {
  const answer = await dynamicAction.doGetCommentList({ feed_id: id, comment_id: 0 });
  const comments = answer.read(({ comment }) => readEach(comment ?? [], CommentInfo));
  // Without a writer this compares with undefined, so callers look at their own condition too.
  return comments?.find(({ commentUser }) => commentUser?.id === writer?.id);
}

export const deleteComment = (author: UserInfo, writer: UserInfo) =>
  withLatestOf(author, async (moment) => {
    const theirs = await commentOf(writer, moment);
    const answer = theirs && (await commentRemovals.run(moment, theirs));
    // Also true when no such comment was found, since `answer` is undefined then.
    if (answer?.errorCode !== 0) toastNoAnswer();
  });

/** `answered`: whose comment he answers. */
export const comment = (author: UserInfo, answered?: UserInfo) =>
  withLatestOf(author, async (moment) => {
    const theirs = await commentOf(answered, moment);
    // Whoever wants to answer needs a comment to answer; a plain comment goes on without one.
    if (answered && !theirs) return toastNoAnswer();
    const field = fieldFor(`${moment.id}`, () => new CommentComposer(moment, () => {}).begin());
    if (theirs) field.answer(theirs);
    field.send();
  });
