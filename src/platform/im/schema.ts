import type { Schema } from '#/platform/storage/tables';

/** The messages and conversations on this device. `owner` is the user to whom a row belongs. */
export const schema: Schema = {
  tables: [
    `CREATE TABLE IF NOT EXISTS account (
      owner TEXT PRIMARY KEY, token TEXT NOT NULL, position INTEGER NOT NULL DEFAULT 0, muted TEXT NOT NULL DEFAULT '[]')`,
    `CREATE TABLE IF NOT EXISTS message (
      messageId INTEGER PRIMARY KEY, owner TEXT NOT NULL, conversationType INTEGER NOT NULL, targetId TEXT NOT NULL,
      messageUId TEXT NOT NULL, messageDirection INTEGER NOT NULL, senderUserId TEXT NOT NULL, sentTime INTEGER NOT NULL,
      sentStatus INTEGER NOT NULL, objectName TEXT NOT NULL, content TEXT NOT NULL, localPath TEXT,
      UNIQUE (owner, messageUId))`,
    `CREATE INDEX IF NOT EXISTS message_by_time
      ON message (owner, conversationType, targetId, sentTime, messageId)`,
    // Few messages are unsent: without this index each start would read all messages to find them.
    'CREATE INDEX IF NOT EXISTS message_unsent ON message (owner, sentTime) WHERE sentStatus < 30',
    // Without this index each receipt would read its whole chat.
    `CREATE INDEX IF NOT EXISTS message_unread ON message (owner, conversationType, targetId, sentTime)
      WHERE messageDirection = 1 AND sentStatus = 30`,
    `CREATE TABLE IF NOT EXISTS conversation (
      owner TEXT NOT NULL, conversationType INTEGER NOT NULL, targetId TEXT NOT NULL, unread INTEGER NOT NULL,
      raised INTEGER NOT NULL, PRIMARY KEY (owner, conversationType, targetId))`,
    'CREATE INDEX IF NOT EXISTS conversation_by_time ON conversation (owner, raised)',
  ],
  version: 1,
  // A new column, index or table is a line here, as `Schema` shows.
  steps: [],
};
