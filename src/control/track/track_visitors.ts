import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { click, visit } from './event';

// Visitors of the user's profile, and profiles that the user has visited. Most views are reported as clicks.

/** By the tab. */
export const trackVisitTabShow = [
  click('visitor_page_others_visit_show'),
  click('visitor_page_visit_others_show'),
] as const;
export const trackVisitTabClick = [
  click('visitor_page_others_visit_click'),
  click('visitor_page_visit_others_click'),
] as const;

/** By the order of the visitors. */
export const trackVisitorsShow = {
  time: click('visitor_page_visittime_show'),
  num: click('visitor_page_visittimes_show'),
  home: click('visitor_page_samecity_show'),
};
export const trackVisitorsClick = {
  time: click('visitor_page_visittime_click'),
  num: click('visitor_page_visittimes_click'),
  home: click('visitor_page_samecity_click'),
};

// The page as users without a portrait see it. Each tap there asks for a portrait.
const howMany = (number_of_people: number) => ({ number_of_people });
export const trackCountClick = {
  today: click('visitor_page_nophoto_today_click', howMany),
  repeat: click('visitor_page_nophoto_again_click', howMany),
  sameCity: click('visitor_page_nophoto_samecity_click', howMany),
};
export const trackPortraitBarShow = click('visitor_page_uploadphoto_pushbar_show');
export const trackPortraitBarClick = click('visitor_page_uploadphoto_pushbar_click');
const whom = (showed_user_uid: number, content_type: string) => ({ content_type, showed_user_uid });
export const trackMaskedVisitorShow = click('visitor_page_nophoto_whobutton_show', whom);
export const trackMaskedVisitorClick = click('visitor_page_nophoto_whobutton_click', whom);
export const trackPortraitAsked = click('touchoff_upload_head');
export const trackPortraitUploaded = click('visitor_page_upload_photo_recent');

/** The list of people with whom the user was on the mic. */
export const trackLinkRecordsOpen = visit('shangguomai_click');
export const trackLinkRecordShow = visit('link_record_show');
export const trackLinkRecordClick = click('link_record_click', (uid: number) => ({ to_uid: String(uid) }));

// The earlier page, which shows only visitors.
const visitorInfo = ({ id, gender = Gender.unknown, visitorTimes, visitorTime }: UserInfo) => ({
  uid: String(id),
  gender: String(gender),
  number: String(visitorTimes),
  time: String(visitorTime),
});
export const trackRecentShow = visit('recent_show');
export const trackRecentCardShow = visit('recent_card_show', visitorInfo);
export const trackRecentCardClick = click('recent_card_click', visitorInfo);
