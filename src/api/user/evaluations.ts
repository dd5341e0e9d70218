import { get, post, sid } from '#/api/request';
import type { Gender } from '#/model/gender';

/** What guests think of matchmakers. Of the types, 1 is satisfied and 2 isn't. */
export const evaluationRequests = {
  /** `opportunity`: 1 on the mic, 2 otherwise. */
  doAddMatchmakerEvaluation: (
    uid: number,
    type: number,
    opportunity: number,
    liveId: string,
    linkDuration: number,
    content: string,
    labelIds: string[],
    gender: Gender,
  ) =>
    post('/api/user/evaluation/matchmaker/add', {
      uid,
      type,
      opportunity,
      live_id: liveId,
      link_duration: linkDuration,
      content,
      label_id_list: labelIds,
      evaluation_gender: gender,
    }),

  /** The evaluations of the matchmaker who asks. */
  doGetEvaluationDetail: (pageIndex: number, pageSize: number, { type = 0 }: { type?: number } = {}) =>
    post('/api/user/evaluation/matchmaker/page', { page_index: pageIndex, page_size: pageSize, type }),

  /** The same, summed up by day. */
  doMatchmakerEvaluatesHistory: (pageIndex: number, pageSize: number) =>
    post('/api/user/evaluation/matchmaker/stat_page', { page_index: pageIndex, page_size: pageSize }),

  doQueryCanEval: (uid: number) => post('/api/user/evaluation/matchmaker/can_eval', { uid }),
  doGetMatchMakerScore: (uid: number) => post('/api/user/evaluation/matchmaker/score', { uid }),
  doGetEvaluationLabelList: () => get('/api/user/evaluation/label/list', { sid }),
};
