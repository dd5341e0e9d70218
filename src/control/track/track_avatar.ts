import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { click, me, REAL_TIME, visit } from './event';

export type ChooseUploadIconWay = 'picture' | 'camera';

const chosen = (way: ChooseUploadIconWay) => ({ way });
const picture = () => chosen('picture');
const camera = () => chosen('camera');
const entrance = (enter: string) => ({ enter });

/** The ways to an avatar. */
export const TrackEventIdUploadAvatar = {
  // The page after the registration.
  trackHeadPageShow: visit('head_page_show', undefined, REAL_TIME),
  trackHeadPageClick: click('head_page_click', undefined, REAL_TIME),
  trackHeadPageSkip: click('head_page_skip', undefined, REAL_TIME),
  trackHeadPageChoosWay: visit('head_page_way', chosen),
  trackHeadPageWayPicture: click('head_page_show', picture),
  trackHeadPageWayCamera: click('head_page_show', camera),

  // Dialogs and cards that ask for one.
  trackHeadMyPopSHow: visit('head_my_popup_show'),
  trackHeadMyPopClick: click('head_my_popup_click'),
  trackHeadMyPopWayPicture: click('head_my_popup_way', picture),
  trackHeadMyPopWayCamera: click('head_my_popup_way', camera),
  trackCardHeadClick: click('card_head_click'),

  // The user's own page and its editor.
  trackHeadWayPicture: click('data_head_way', picture),
  trackHeadWayCamera: click('data_head_way', camera),
  trackHeadDataClick: click('data_click_head'),
  trackHeadDataShow: visit('data_show', entrance),
  trackHeadHomePageClickData: click('homepage_click_data'),

  trackHeadCropShow: visit('head_crop_show', entrance),
  trackHeadCropSuccess: click('head_crop_success'),
  trackHeadCropFailed: click('head_crop_failed'),
};

const uid = () => ({ uid: me().id });
const now = () => ({ time: Dadavav.instance.getServerTimestampInSeconds(), ...uid() });

// The answers of new users.
export const trackFillInfoLoginConditionShow = visit(
  'login_condition_show',
  (birthday: string, gender: Gender, marriageStatus: string) => ({
    ...now(),
    gender: gender === Gender.male ? '男' : '女',
    birthday,
    marriage_status: marriageStatus,
  }),
);
export const trackFillInfoLoginConditionAge = visit('login_condition_age', (most: number, least: number) => ({
  ...now(),
  age_l: `${least}岁`,
  age_h: `${most}岁`,
}));
export const trackFillInfoLoginConditionLocation = visit('login_condition_location', (location: string) => ({
  ...now(),
  location,
}));
export const trackFillInfoLoginConditionIgnore = visit('login_condition_ignore', now);
export const trackFillInfoLoginLikeIgnore = visit('login_like_ignore', now);

/** The recommended people whom a new user greets. Sent only for four or more. */
export const trackFillInfoLoginLikeItis = click('login_like_itis', (ids: readonly (number | undefined)[]) =>
  ids.length < 4 ? undefined : Object.fromEntries(ids.slice(0, 4).map((id, i) => [`uid${i + 1}`, id ?? 0])),
);
export const trackFillInfoLoginLikeHelloSuccess = visit('login_like_hello_succes', uid);
export const trackFillInfoLoginLikeHelloHeadUpdateSuccess = visit('login_like_hello_headupdate_succes', uid);
export const trackFillInfoLoginLikeHelloHeadUpdateCancel = visit('login_like_hello_headupdate_cancel', uid);
export const trackFillInfoLoginLikeHelloHeadUpdateFail = visit('login_like_hello_headupdate_fail', uid);
