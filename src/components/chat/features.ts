// What features show in chats, a line for each.

export { personInfoViews } from './cards/person_info';
