import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { here } from '#/base/navigation';
import type { Json } from '#/base/record';
import { type ChosenPhoto, uploadPhotos } from '#/components/photo_choice';
import { tellRefusal } from '#/features/certification/feature_gates';
import { Dadavav } from '#/model/dadavav';
import { DynamicInfo } from '#/model/moment';
import type { RecommendedListModel } from '#/model/topic';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has posted this moment. */
    dynamic_publish_successful: DynamicInfo;
  }
}

interface Draft {
  text: string;
  photos: readonly ChosenPhoto[];
  topics: readonly RecommendedListModel[];
  location: string;
}

/**
 * Posts a moment with its photos, one after the other. Nothing is posted once `isGivenUp` says so. Gives what the server
 * answers; nothing if it isn't posted, which its author was told.
 */
export async function publishMoment(draft: Draft, isGivenUp: () => boolean): Promise<Json | undefined> {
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
  if (answer.errorCode !== 0)
    return void tellRefusal(answer, isHere, '上传头像就可以发布动态啦', { action: 'publishAction' });
  showToastWidget('提交成功');
  emiter.emit('dynamic_publish_successful', posted(answer.data?.feed_id, type, content, location));
  return answer.data ?? {};
}

/** The moment as lists show it until they are loaded again. */
function posted(feedId: unknown, type: number, content: Json, location: string) {
  const moment = DynamicInfo.fromJson({
    feed_id: feedId,
    feed_id_s: String(feedId),
    type,
    content,
    geoinfo: { publish_user_location: location },
    create_at: Dadavav.instance.getServerTimestampInSeconds(),
    relation_level: 1,
  });
  const none = { likeList: [], likeNum: 0, commentNum: 0, viewNum: 0, isLike: 0, aclType: 0, stickInfo: [] };
  return Object.assign(moment, none, { user: Dadavav.instance.currentLogonUser });
}
