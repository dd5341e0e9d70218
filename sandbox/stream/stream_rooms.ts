import { randomUUID } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { Failure, type FromService, type Login, type Published, type ToService } from '#/platform/stream/protocol';
import { OK, type RoomUser, type Stream, Update } from '#/platform/stream/types';

interface Line {
  send(message: FromService): void;
  close(): void;
}

interface Member extends Login {
  /** None while the client is lost. */
  line?: Line;
  grace?: ReturnType<typeof setTimeout>;
  /** Commands that came while it was lost. */
  missed: FromService[];
}

interface Events {
  enter: [userId: string, roomId: string];
  /** The user leaves on purpose. `leave` follows. */
  logout: [userId: string, roomId: string];
  leave: [userId: string, roomId: string];
  publish: [stream: Stream, roomId: string];
  unpublish: [stream: Stream, roomId: string];
}

/**
 * The streaming rooms: who is there, what they send, and the signals with which they connect to each other.
 * Pictures and sound go from app to app. Commands and kick-outs come from here alone, never from a client.
 */
export class StreamRooms extends EventEmitter<Events> {
  /** Whether a user may enter a room. */
  mayEnter = (_roomId: string, _userId: string) => true;
  /** Milliseconds for which a client that was lost keeps its place and its stream. */
  grace = 10_000;
  /** Tells a client that comes back whether these rooms still know it. */
  readonly #session = randomUUID();
  /** By user: everybody is in one room, with one device. */
  readonly #members = new Map<string, Member>();
  readonly #links = new Map<string, { viewer: Member; sender: Member; isAnswered?: boolean }>();

  streamsOf(roomId: string): Stream[] {
    return this.#in(roomId).flatMap((member) => streamOf(member) ?? []);
  }

  usersOf(roomId: string): RoomUser[] {
    return this.#in(roomId).map((member) => asUser(member, 1));
  }

  /** To one user of the room, or to all. */
  sendCommand(roomId: string, userId: string | undefined, content: string) {
    for (const member of this.#in(roomId)) {
      if (userId !== undefined && member.userId !== userId) continue;
      const command = { type: 'command', userId: '0', userName: '', content } as const;
      if (member.line) member.line.send(command);
      else member.missed.push(command);
    }
  }

  kick(roomId: string, userId: string, reason = 1, customReason = '') {
    const member = this.#members.get(userId);
    if (member?.roomId === roomId) this.#dismiss(member, reason, customReason);
  }

  /** Ends the lines of one user or of all, as a broken network does. */
  cut(userId?: string) {
    for (const member of this.#members.values())
      if (userId === undefined || member.userId === userId) member.line?.close();
  }

  /** Ends peer connections at the far end only: the viewers have to notice by themselves. */
  cutPeers(userId?: string) {
    for (const [link, { viewer, sender }] of [...this.#links]) {
      if (userId !== undefined && ![viewer.userId, sender.userId].includes(userId)) continue;
      sender.line?.send({ type: 'hangUp', link });
      this.#links.delete(link);
    }
  }

  /** Connects a client: `receive` takes its messages, `lost` is called when its line has ended. */
  connect(line: Line) {
    let member: Member | undefined;
    return {
      receive: (message: ToService) => {
        if (message.type === 'login') {
          member = this.#login(message, line);
          return;
        }
        if (member?.line === line) this.#receive(member, message);
      },
      lost: () => {
        if (member?.line === line) this.#lose(member);
      },
    };
  }

  #receive(member: Member, message: Exclude<ToService, Login>) {
    switch (message.type) {
      case 'logout':
        this.emit('logout', member.userId, member.roomId);
        return this.#leave(member);
      case 'publish':
        return this.#publish(member, message.stream);
      case 'play': {
        const sender = this.#in(member.roomId).find((other) => other.stream?.streamId === message.streamId);
        if (!sender?.line) return member.line?.send({ type: 'hangUp', link: message.link });
        this.#links.set(message.link, { viewer: member, sender });
        return sender.line.send(message);
      }
      case 'answer':
      case 'candidate':
      case 'watch':
      case 'hangUp': {
        const ends = this.#links.get(message.link);
        if (!ends || (ends.viewer !== member && ends.sender !== member)) return;
        if (message.type === 'answer') ends.isAnswered = true;
        if (message.type === 'hangUp') this.#links.delete(message.link);
        return (ends.viewer === member ? ends.sender : ends.viewer).line?.send(message);
      }
    }
  }

  #login(login: Login, line: Line): Member | undefined {
    const old = this.#members.get(login.userId);
    const refuse = (code: number) => void line.send({ type: 'login', code, session: '', users: [], streams: [] });
    if (!this.mayEnter(login.roomId, login.userId)) return refuse(Failure.Refused);
    // Without a session, the answer to the first login was lost.
    const isKnown = old?.client === login.client && old.roomId === login.roomId;
    if (isKnown && (!login.session || login.session === this.#session)) return this.#comeBack(old, login, line);
    if (login.session === this.#session) return refuse(Failure.Expired);
    if (old && old.client !== login.client) this.#dismiss(old, 1, '您的账号在其他设备登录');
    else if (old) this.#leave(old);

    const member: Member = { ...login, stream: undefined, line, missed: [] };
    this.#welcome(member);
    this.#members.set(member.userId, member);
    this.#tellOthers(member, { type: 'users', users: [asUser(member, 1)] });
    this.emit('enter', member.userId, member.roomId);
    if (login.stream) this.#publish(member, login.stream);
    return member;
  }

  #comeBack(member: Member, login: Login, line: Line): Member {
    clearTimeout(member.grace);
    const old = member.line;
    member.line = line;
    old?.close();
    this.#welcome(member);
    for (const message of member.missed.splice(0)) line.send(message);
    this.#publish(member, login.stream);
    // Requests for the stream may have been lost with the old line: their viewers ask again.
    for (const [link, { viewer, sender, isAnswered }] of this.#links)
      if (sender === member && !isAnswered) viewer.line?.send({ type: 'hangUp', link });
    return member;
  }

  #welcome(member: Member) {
    const others = this.#in(member.roomId).filter((other) => other !== member);
    member.line?.send({
      type: 'login',
      code: OK,
      session: this.#session,
      users: others.map((other) => asUser(other, 1)),
      streams: others.flatMap((other) => streamOf(other) ?? []),
    });
  }

  #publish(member: Member, stream?: Published) {
    const { roomId, line } = member;
    const holder = stream && [...this.#members.values()].find((other) => other.stream?.streamId === stream.streamId);
    if (stream && holder && holder !== member)
      return line?.send({ type: 'published', code: Failure.Taken, streamId: stream.streamId });

    const before = streamOf(member);
    member.stream = stream;
    const now = streamOf(member);
    if (before && before.streamId !== now?.streamId) {
      this.#tellOthers(member, { type: 'streams', kind: Update.Deleted, streams: [before] });
      this.emit('unpublish', before, roomId);
    }
    if (!now) return;
    if (before?.streamId !== now.streamId) {
      this.#tellOthers(member, { type: 'streams', kind: Update.Added, streams: [now] });
      this.emit('publish', now, roomId);
    } else if (before.extraInfo !== now.extraInfo) {
      this.#tellOthers(member, { type: 'extraInfo', streams: [now] });
    }
    line?.send({ type: 'published', code: OK, streamId: now.streamId });
  }

  #lose(member: Member) {
    member.line = undefined;
    member.grace = setTimeout(() => this.#leave(member), this.grace);
  }

  #dismiss(member: Member, reason: number, customReason: string) {
    member.line?.send({ type: 'kickOut', reason, customReason });
    this.#leave(member);
  }

  #leave(member: Member) {
    if (this.#members.get(member.userId) !== member) return;
    clearTimeout(member.grace);
    this.#publish(member);
    this.#members.delete(member.userId);
    member.line = undefined;
    for (const [link, { viewer, sender }] of this.#links) {
      if (viewer !== member && sender !== member) continue;
      this.#links.delete(link);
      if (viewer === member) sender.line?.send({ type: 'hangUp', link });
    }
    this.#tellOthers(member, { type: 'users', users: [asUser(member, 2)] });
    this.emit('leave', member.userId, member.roomId);
  }

  #in(roomId: string) {
    return [...this.#members.values()].filter((member) => member.roomId === roomId);
  }

  #tellOthers(member: Member, message: FromService) {
    for (const other of this.#in(member.roomId)) if (other !== member) other.line?.send(message);
  }
}

function streamOf({ userId, userName, stream }: Member): Stream | undefined {
  return stream && { userId, userName, streamId: stream.streamId, extraInfo: stream.extraInfo };
}

function asUser({ userId, userName, role }: Member, flag: 1 | 2): RoomUser {
  return { userId, userName, flag, role };
}
