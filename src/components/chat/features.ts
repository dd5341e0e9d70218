// What features show in chats, a line for each.

export { relationViews } from '#/components/chat_relation/relation_views';
export { clubViews } from '#/components/clubs/chat_views';
export { clubGiftViews } from '#/components/clubs/gift_views';
export { clubPeopleViews } from '#/components/clubs/online_strip';
export { callViews } from '#/components/company_call/chat_views';
export { freeGiftViews } from '#/components/free_gifts/chat_views';
export { intimacyViews } from '#/components/intimacy/intimacy_views';
export { chatNewsViews } from '#/components/invitation/news_from_above';
export { matchViews } from '#/components/match/match_views';
export { taskViews } from '#/components/paid_greetings/task_badge';
export { pendantViews } from '#/components/pendants/chat_pendants';
export { sayHelloViews } from '#/components/quick_chat/say_hello';
export { personInfoViews } from './cards/person_info';
export { chatGiftViews } from './gifts/chat_gift_views';
export { pictureViews } from './pictures/picture_button';
export { settingsViews } from './settings_button';
export { voiceViews } from './voice/recorder_overlay';
export { wechatViews } from './wechat_button';
