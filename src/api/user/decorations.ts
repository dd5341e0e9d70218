import { get, given, sid } from '#/api/request';
import { isMap } from '#/base/record';
import { ActivityResource, type ResourceScene } from '#/model/activity_resource';

/** What users wear in a scene: frames, tags, vehicles and the like. Undefined if there are none. */
export const decorationRequests = {
  doGetCurrentUserActivityResource: (scene: ResourceScene) => decorationsOf(undefined, scene),
  doGetOtherUserActivityResource: (uid: number, scene: ResourceScene) => decorationsOf(uid, scene),
};

async function decorationsOf(uid: number | undefined, scene: ResourceScene): Promise<ActivityResource | undefined> {
  const answer = await get('/api/user/activity/resource_get', { sid, other_uid: given(uid), scene });
  return answer.read(({ [scene]: worn }) =>
    isMap(worn) ? ActivityResource.fromJson({ scene, resource_set: worn }) : undefined,
  );
}
