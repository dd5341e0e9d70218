import type { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { toastNoAnswer } from '#/api/request';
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

interface MomentDraft {
  text: string;
  photos: readonly ChosenPhoto[];
  topics: readonly RecommendedListModel[];
  location: string;
}

/** Uploads the photos, posts the moment and tells the user the outcome. Stops when `isGivenUp` gives true. */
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
  if (answer.errorCode === 0) {
    showToastWidget('提交成功');
    emiter.emit('dynamic_publish_successful', posted(answer.data, type, content, location));
  } else if (answer.isUnknown) toastNoAnswer();
  else tellRefusal(answer, isHere, '上传头像就可以发布动态啦', { action: 'publishAction' });
  return answer;
}

/** The record that lists show until they are loaded again. */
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
