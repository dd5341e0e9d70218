// What features show in chats, a line for each.

export { callViews } from '#/features/calls/chat_views';
export { clubViews } from '#/features/clubs/chat_views';
export { clubGiftViews } from '#/features/clubs/gift_views';
export { clubPeopleViews } from '#/features/clubs/online_strip';
export { freeGiftViews } from '#/features/gifts/free/chat_views';
export { taskViews } from '#/features/greetings/paid/task_badge';
export { intimacyViews } from '#/features/intimacy/intimacy_views';
export { chatNewsViews } from '#/features/invitation/news_from_above';
export { matchViews } from '#/features/match/match_views';
export { pendantViews } from '#/features/pendants/chat_pendants';
export { sayHelloViews } from '#/features/quick_chat/say_hello';
export { personInfoViews } from './cards/person_info';
export { chatGiftViews } from './gifts/chat_gift_views';
export { pictureViews } from './pictures/picture_button';
export { relationViews } from './relation/follow_button';
export { settingsViews } from './settings_button';
export { voiceViews } from './voice/recorder_overlay';
export { wechatViews } from './wechat_button';
