import { click, visit } from './event';

// People whom the app proposes for a talk: in their row among the conversations, and on the page of all of them.

const whom = (uid: number) => ({ uid });

export const trackImRecommend1v1 = visit('im_recommend_1v1');
export const trackImRecommend1v1MoreClick = click('im_recommend_1v1_more_click');
export const trackImRecommend1v1PersonClick = click('im_recommend_1v1_person_click', whom);
export const trackImRecommend1v1PersonVideo = click('im_recommend_1v1_person_video', whom);
export const trackImRecommend1v1MoreExposure = visit('im_recommend_1v1_more_exposure');
export const trackImRecommend1v1MorePersonClickVideo = click('im_recommend_1v1_more_person_clickviedo', whom);
export const trackImRecommend1v1MorePersonClick = click('im_recommend_1v1_more_person_click', whom);
