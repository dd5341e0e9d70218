import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { here } from '#/base/navigation';
import type { Json } from '#/base/record';
import { type ChosenPhoto, uploadPhotos } from '#/components/photo_choice';
import { tellRefusal } from '#/features/certification/feature_gates';
import { Dadavav } from '#/model/dadavav';
import { DynamicInfo, momentsOf } from '#/model/moment';
import type { RecommendedListModel } from '#/model/topic';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has posted this moment. */
    dynamic_publish_successful: DynamicInfo;
  }
}

export interface MomentDraft {
  text: string;
  photos: readonly ChosenPhoto[];
  topics: readonly RecommendedListModel[];
  location: string;
}

/**
 * Posts a moment with its photos, one after the other. Nothing is posted once `isGivenUp` says so. Gives what the server
 * answers, if it was asked; its author knows by then, unless there is no answer.
 */
export async function publishMoment(draft: MomentDraft, isGivenUp: () => boolean): Promise<ApiResponse | undefined> {
  const isHere = here();
  const { location, photos, text, topics } = draft;
  const urls = await uploadPhotos(photos, isGivenUp);
  const attachments = urls?.map((url) => ({ type: 1 as const, data: { url } }));
  if (!attachments || isGivenUp() || (!text && !attachments.length)) return;

  const topic = topics.map(({ code = '', id = 0, name = '' }) => ({
    topic_id: id,
    topic_name: name,
    topic_code: code,
  }));
  const content = { text, attachments, topic };
  const type = !attachments.length ? 1 : text ? 3 : 2;
  const answer = await dynamicAction.doPublish(content, location, { type });
  if (answer.errorCode === 0) tell(posted(answer.data, type, content, location));
  else if (!answer.isUnknown) tellRefusal(answer, isHere, '上传头像就可以发布动态啦', { action: 'publishAction' });
  return answer;
}

/**
 * Where an answer was lost, its moment may be out all the same. Nothing if it isn't, a failure if nobody knows yet. If the
 * app has ended since, the photos are chosen anew: their number tells.
 */
export async function findPosted(since: number, { text, photos }: MomentDraft): Promise<ApiResponse | undefined> {
  const moments = (await dynamicAction.doGetUserTimeline()).read(momentsOf);
  if (!moments) return new ApiResponse(-1);
  const sent = photos.filter(({ url }) => url).length || photos.length;
  const moment = moments.find(
    ({ content, createAt = 0 }) =>
      createAt >= since && (content?.text ?? '') === text.trim() && (content?.attachments?.length ?? 0) === sent,
  );
  if (!moment) return;
  tell(moment);
  return new ApiResponse(0, '', { feed_id: moment.feedId });
}

function tell(moment: DynamicInfo) {
  showToastWidget('提交成功');
  emiter.emit('dynamic_publish_successful', moment);
}

/** The moment as lists show it until they are loaded again. */
function posted({ feed_id, feed_id_s }: Json = {}, type: number, content: Json, location: string) {
  const moment = DynamicInfo.fromJson({
    feed_id,
    feed_id_s,
    type,
    content,
    geoinfo: { publish_user_location: location },
    create_at: Dadavav.instance.getServerTimestampInSeconds(),
    relation_level: 1,
  });
  const none = { likeList: [], likeNum: 0, commentNum: 0, viewNum: 0, isLike: 0, aclType: 0, stickInfo: [] };
  return Object.assign(moment, none, { user: Dadavav.instance.currentLogonUser });
}
