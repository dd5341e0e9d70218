import { get, post, sid } from '#/api/request';
import type { Gender } from '#/model/gender';

interface Evaluation {
  type: number;
  /** 1 on the mic, 2 otherwise. */
  opportunity: number;
  liveId: string;
  /** How long the guest was on the mic, in seconds. */
  linkDuration: number;
  content: string;
  labelIds: string[];
  /** The guest's. */
  gender: Gender;
}

/** What guests think of matchmakers. Of the types, 1 is satisfied and 2 isn't. */
export const evaluationRequests = {
  doAddMatchmakerEvaluation: (matchmaker: number, evaluation: Evaluation) =>
    post('/api/user/evaluation/matchmaker/add', {
      uid: matchmaker,
      type: evaluation.type,
      opportunity: evaluation.opportunity,
      live_id: evaluation.liveId,
      link_duration: evaluation.linkDuration,
      content: evaluation.content,
      label_id_list: evaluation.labelIds,
      evaluation_gender: evaluation.gender,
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
