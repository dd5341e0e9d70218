import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { Logger } from '#/base/logger';
import { together } from '#/base/together';
import type { Database, SqlValue, Statements } from '#/platform/storage/database';
import { openTables } from '#/platform/storage/tables';
import { decodeContent, ImageMessage } from './contents';
import { keepingOf } from './keeping';
import { schema } from './schema';
import { type ConversationType, type ImConversation, type ImMessage, PRIVATE, SentStatus } from './types';

/** A message as it is stored, under the names of `ImMessage`. */
export interface MessageRow {
  messageId: number;
  conversationType: ConversationType;
  targetId: string;
  messageUId: string;
  messageDirection: 1 | 2;
  senderUserId: string;
  sentTime: number;
  sentStatus: number;
  objectName: string;
  /** The content's JSON text. */
  content: string;
  /** The picture's file on this device. */
  localPath?: string | null;
}

/** A conversation with its latest message, if it has one. */
interface ConversationRow {
  conversationType: ConversationType;
  targetId: string;
  unread: number;
  raised: number;
  senderUserId: string | null;
  objectName: string | null;
  content: string | null;
}

const FIELDS = [
  'messageId',
  'conversationType',
  'targetId',
  'messageUId',
  'messageDirection',
  'senderUserId',
  'sentTime',
  'sentStatus',
  'objectName',
  'content',
  'localPath',
] as const satisfies (keyof MessageRow)[];
const COLUMNS = FIELDS.join(', ');
const VALUES = `(?${', ?'.repeat(FIELDS.length)})`;
/** Rows that one statement stores: it has room for 32,766 values. */
const MOST_ROWS = 500;
const CONVERSATION = 'owner = ? AND conversationType = ? AND targetId = ?';

/** One user's messages on this device. They outlive the app and the login. */
export class Mailbox {
  #lastId: number;
  /** The last item that was given to the app. The server repeats those that could not be stored. */
  told = 0;

  private constructor(
    readonly db: Database,
    readonly owner: string,
    /** The last item of the server's queue that has been stored. */
    public position: number,
    /** Muted conversations, as "type_target". */
    public muted: string[],
    lastId: number,
  ) {
    this.#lastId = lastId;
  }

  /** The mailbox that this token opened before, also without a connection. */
  static async ofToken(token: string): Promise<Mailbox | undefined> {
    const db = await open();
    const [account] = await db.query<{ owner: string }>('SELECT owner FROM account WHERE token = ?', [digest(token)]);
    return account && Mailbox.#of(db, account.owner);
  }

  static async ofUser(owner: string, token: string): Promise<Mailbox> {
    const db = await open();
    await db.execute(
      'INSERT INTO account (owner, token) VALUES (?, ?) ON CONFLICT (owner) DO UPDATE SET token = excluded.token',
      [owner, digest(token)],
    );
    return Mailbox.#of(db, owner);
  }

  static async #of(db: Database, owner: string) {
    // Messages that were on their way when the app ended have failed. On a full disk the rest can still be read.
    const update = `UPDATE message SET sentStatus = ${SentStatus.Failed}
      WHERE owner = ? AND sentStatus < ${SentStatus.Sent} AND sentStatus <> ${SentStatus.Failed}`;
    await db.execute(update, [owner]).catch((error) => Logger.error(`Unsent messages were not marked: ${error}`));
    const [account] = await db.query<{ position: number; muted: string; lastId: number | null }>(
      'SELECT position, muted, (SELECT MAX(messageId) FROM message) AS lastId FROM account WHERE owner = ?',
      [owner],
    );
    return new Mailbox(db, owner, account?.position ?? 0, JSON.parse(account?.muted ?? '[]'), account?.lastId ?? 0);
  }

  /** For messages that are not kept, too. */
  nextId(): number {
    return ++this.#lastId;
  }

  /** Keeps what is to be kept, counts what is unread and moves on in the server's queue: all of it or nothing. */
  async receive(rows: MessageRow[], position: number) {
    await this.db.transaction(async (statements) => {
      await this.#add(statements, rows);
      await statements.execute('UPDATE account SET position = ? WHERE owner = ?', [position, this.owner]);
    });
    this.position = position;
  }

  /** A message of the user's own, before it goes out. */
  async draft(row: MessageRow) {
    await this.db.transaction((statements) => this.#add(statements, [row]));
  }

  async #add(statements: Statements, rows: MessageRow[]) {
    const kept = rows.filter((row) => keepingOf(row.objectName).kept);
    if (!kept.length) return;
    await this.#insert(statements, kept);
    const unread = (row: MessageRow) => (row.messageDirection === 2 && keepingOf(row.objectName).counted ? 1 : 0);
    await statements.execute(
      `INSERT INTO conversation (owner, conversationType, targetId, unread, raised)
        SELECT ?, json_extract(value, '$.conversationType'), json_extract(value, '$.targetId'),
          SUM(json_extract(value, '$.unread')), MAX(json_extract(value, '$.sentTime'))
        FROM json_each(?) GROUP BY 2, 3
        ON CONFLICT (owner, conversationType, targetId) DO UPDATE
          SET unread = unread + excluded.unread, raised = MAX(raised, excluded.raised)`,
      [this.owner, JSON.stringify(kept.map((row) => ({ ...row, content: undefined, unread: unread(row) })))],
    );
  }

  /** Each value by itself: contents can be large, and SQLite would go through a JSON text of them many times. */
  async #insert(statements: Statements, rows: MessageRow[]) {
    for (let i = 0; i < rows.length; i += MOST_ROWS) {
      const part = rows.slice(i, i + MOST_ROWS);
      await statements.execute(
        `INSERT OR IGNORE INTO message (owner, ${COLUMNS}) VALUES ${part.map(() => VALUES)}`,
        part.flatMap((row) => [this.owner, ...FIELDS.map((field) => row[field] ?? null)]),
      );
    }
  }

  /** Fills the history with older messages from the server and gives them as they are stored, newest first. */
  async fill(rows: MessageRow[]): Promise<MessageRow[]> {
    await this.#insert(this.db, rows);
    return this.db.query(
      `SELECT ${COLUMNS} FROM message WHERE owner = ? AND messageUId IN (SELECT value FROM json_each(?))
        ORDER BY sentTime DESC, messageId DESC`,
      [this.owner, JSON.stringify(rows.map((row) => row.messageUId))],
    );
  }

  /** Takes over what can change of a sent message. */
  async update({ messageId, conversationType, targetId, sentStatus, sentTime, content }: MessageRow) {
    await this.db.transaction(async (statements) => {
      await statements.execute(
        'UPDATE message SET sentStatus = ?, sentTime = ?, content = ? WHERE messageId = ? AND owner = ?',
        [sentStatus, sentTime, content, messageId, this.owner],
      );
      await statements.execute(`UPDATE conversation SET raised = MAX(raised, ?) WHERE ${CONVERSATION}`, [
        sentTime,
        this.owner,
        conversationType,
        targetId,
      ]);
    });
  }

  async markRead(targetId: string, time: number) {
    await this.db.execute(
      `UPDATE message SET sentStatus = ${SentStatus.Read}
        WHERE ${CONVERSATION} AND messageDirection = 1 AND sentStatus = ${SentStatus.Sent} AND sentTime <= ?`,
      [this.owner, PRIVATE, targetId, time],
    );
  }

  async message(messageId: number): Promise<MessageRow | undefined> {
    const found = await this.db.query<MessageRow>(`SELECT ${COLUMNS} FROM message WHERE messageId = ? AND owner = ?`, [
      messageId,
      this.owner,
    ]);
    return found[0];
  }

  /** Newest first. `before` is the id of a message; below 1 it means the newest page. */
  history(type: ConversationType, targetId: string, before: number, count: number): Promise<MessageRow[]> {
    const older = 'AND (sentTime, messageId) < (SELECT sentTime, messageId FROM message WHERE messageId = ?)';
    const args: SqlValue[] = [this.owner, type, targetId];
    if (before > 0) args.push(before);
    return this.db.query(
      `SELECT ${COLUMNS} FROM message WHERE ${CONVERSATION} ${before > 0 ? older : ''}
        ORDER BY sentTime DESC, messageId DESC LIMIT ?`,
      [...args, count],
    );
  }

  /** Newest first; `before` 0 begins with the newest. */
  async conversations(types: ConversationType[], count: number, before = 0): Promise<ImConversation[]> {
    const rows = await this.#conversations(
      `conversationType IN (SELECT value FROM json_each(?)) AND (raised < ? OR ? = 0) ORDER BY raised DESC LIMIT ?`,
      [JSON.stringify(types), before, before, count],
    );
    return rows.map(conversationOf);
  }

  /** After a long absence hundreds are asked for at once, in one query. */
  readonly conversation = together(async (keys: readonly Pick<ConversationRow, 'conversationType' | 'targetId'>[]) => {
    const rows = await this.#conversations(
      `(conversationType, targetId) IN
        (SELECT json_extract(value, '$.conversationType'), json_extract(value, '$.targetId') FROM json_each(?))`,
      [JSON.stringify(keys)],
    );
    return keys.map((key) => {
      const row = rows.find((one) => one.conversationType === key.conversationType && one.targetId === key.targetId);
      return row ? conversationOf(row) : null;
    });
  });

  #conversations(where: string, args: SqlValue[]): Promise<ConversationRow[]> {
    return this.db.query(
      `SELECT chosen.*, latest.senderUserId, latest.objectName, latest.content FROM
        (SELECT conversationType, targetId, unread, raised FROM conversation WHERE owner = ? AND ${where}) chosen
        LEFT JOIN message latest ON latest.messageId = (
          SELECT messageId FROM message
          WHERE owner = ? AND conversationType = chosen.conversationType AND targetId = chosen.targetId
          ORDER BY sentTime DESC, messageId DESC LIMIT 1)
        ORDER BY raised DESC`,
      [this.owner, ...args, this.owner],
    );
  }

  async clearUnread(type: ConversationType, targetId: string) {
    await this.db.execute(`UPDATE conversation SET unread = 0 WHERE ${CONVERSATION}`, [this.owner, type, targetId]);
  }

  async deleteMessages(type: ConversationType, targetId: string) {
    await this.db.execute(`DELETE FROM message WHERE ${CONVERSATION}`, [this.owner, type, targetId]);
  }

  /** Takes it off the list. Its messages stay until they are deleted. */
  async removeConversation(type: ConversationType, targetId: string) {
    await this.db.execute(`DELETE FROM conversation WHERE ${CONVERSATION}`, [this.owner, type, targetId]);
  }

  async mute(conversations: string[]) {
    this.muted = conversations;
    await this.db.execute('UPDATE account SET muted = ? WHERE owner = ?', [JSON.stringify(conversations), this.owner]);
  }
}

const open = () => openTables('im.db', schema);

/** Tells tokens apart without keeping them. */
const digest = (token: string) => bytesToHex(sha256(utf8ToBytes(token)));

/** Throws where the content isn't what it should be. */
export function messageOf({ localPath, ...row }: MessageRow): ImMessage {
  const message = { ...row, receivedStatus: 0, ...decode(row.objectName, row.content) };
  if (message.content instanceof ImageMessage && localPath) message.content.localPath = localPath;
  return message;
}

function decode(objectName: string, text: string) {
  const originContentMap = JSON.parse(text);
  if (typeof originContentMap !== 'object' || !originContentMap) throw new TypeError('A content must be an object');
  return { content: decodeContent(objectName, originContentMap), originContentMap };
}

function conversationOf({
  unread,
  raised,
  senderUserId,
  objectName,
  content,
  ...key
}: ConversationRow): ImConversation {
  const conversation = { ...key, unreadMessageCount: unread, sentTime: raised };
  if (!objectName || !content) return conversation;
  try {
    const { content: latestMessageContent, originContentMap } = decode(objectName, content);
    return {
      ...conversation,
      senderUserId: senderUserId ?? undefined,
      objectName,
      latestMessageContent,
      originContentMap,
    };
  } catch {
    return conversation; // an unreadable message doesn't take its conversation off the list
  }
}
