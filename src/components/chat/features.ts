// What features show in chats, a line for each.

export {};
