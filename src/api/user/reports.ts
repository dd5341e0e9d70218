/*
 * Sends reports about users, and the measures of supervisors. A report's body is put together from
 * common fields, the place that `subjectOf` picks by scene, and the details of a fraud if an
 * amount is given. `required` holds a report back when there is no session.
 */
import { filled, numbered, post, required, session, sid, when } from '#/api/request';
import type { Json } from '#/base/record';
import type { ReportModel } from '#/model/report';

export const reportRequests = {
  /** A report that names an amount is one of a fraud, and always `unforced`. */
  reportBack: (form: ReportModel, { unforced = 0 }: { unforced?: number } = {}) =>
    post('/api/user/profile/report', {
      session: required(session),
      to_uid: form.toUid,
      content: form.content,
      report_scene: form.reportScene,
      ...subjectOf(form),
      photo_list: form.photoList,
      description: filled(form.description),
      unforced: form.amount ? 1 : unforced,
      ...(form.amount && {
        amount: form.amount,
        contact: form.contact,
        third_part_contact: form.thirdPartContact,
        transfer_photo_list: form.transferPhotoList,
        fraud_content: form.fraudContent,
        third_part_chat_photo_list: form.thirdPartChatPhotoList,
      }),
    }),

  /** A supervisor ends a broadcast ("cut_link") or bans its host ("prohibit"). */
  doSupervisorOperate: (type: string, uid: number, params: Json) =>
    post('/api/user/profile/supervisor_op_user', { sid, session, op_type: type, to_uid: uid, op_param: params }),
};

/** Where it happened, by the report's scene. */
function subjectOf({
  reportScene,
  liveId,
  roomId,
  owner,
  pos,
  groupId,
  groupOwner,
  feedId,
  commentId,
}: ReportModel): Json {
  if (reportScene === 1 && liveId && roomId) return { live_id: liveId, room_id: roomId, owner, pos };
  // Both ids must be above 0; with a group but no owner, neither is sent.
  if (reportScene === 3 && groupId > 0 && groupOwner > 0) return { group_id: groupId, group_owner: groupOwner };
  // '55' travels as the number 55. A missing id counts as 0 because `numbered` runs before `when`
  // decides, and is then left out.
  if (reportScene === 5) return { feed_id: when(Number(feedId), numbered(feedId ?? 0)) };
  if (reportScene === 6) return { comment_id: when(commentId, commentId) };
  // Also reached by scenes 1 and 3 when their ids are incomplete: the report still goes out,
  // without a place.
  return {};
}
