import { asksForIdentity } from '#/api/api_common';
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { dynamicAction } from '#/api/dynamic_action';
import { toastFailure } from '#/api/request';
import { int, record, text } from '#/base/record';
import { showStrangerSocialBlockingDialog } from '#/components/dialog/stranger_social_blocking_dialog';
import { Dadavav } from '#/model/dadavav';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showMomentSync } from './moment_sync_sheet';

class DefaultTopic extends record({ topicId: int(0), topicName: text(''), topicCode: text('') }) {}

/** Offers to post new photos of the profile as a moment. */
export async function offerMoment(photos: readonly string[]) {
  const [topic = new DefaultTopic()] = readEach(
    entriesOf(await ztAction.doGetDynConfigByKey('dynamic_default_topic')),
    DefaultTopic,
  );
  const chosen = await showMomentSync(photos, topic.topicName);
  if (chosen) void publish(chosen, topic);
}

/** A toast or dialog tells the outcome, wherever the user is by then. */
async function publish(photos: readonly string[], topic: DefaultTopic) {
  const attachments = photos.map((url) => ({ type: 1 as const, data: { url } }));
  const { topicId: topic_id, topicName: topic_name, topicCode: topic_code } = topic;
  const content = { text: '', attachments, topic: [{ topic_id, topic_name, topic_code }] };
  // The place in the profile, which everybody can see; the phone's own isn't shown here.
  const location = Dadavav.instance.currentLogonUser?.location || '中华人民共和国';
  const answer = await dynamicAction.doPublish(content, location, { onClickPublish: 1 });
  const { errorCode, errorMsg } = answer;
  if (errorCode === 0) showToastWidget('同步成功');
  else if (asksForIdentity(answer)) void showStrangerSocialBlockingDialog(errorCode, errorMsg ?? '');
  else toastFailure(answer);
}
