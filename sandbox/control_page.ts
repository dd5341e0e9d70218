import { masked } from './api/login_action';
import { rowsOf } from './world/table';
import type { Person, World } from './world/world';

const LEVERS = rowsOf(`
POST /sandbox/login | {"name": "苏念"} | a login (user, session, rc_token); a new name makes a new person, with "gender" and "role" if given, or with "new": 1 one who still has to say who they are; with "today": 1 they have registered today
POST /sandbox/logout | {"name": "苏念"} | ends the sessions of this person: the next request is answered with 604
POST /sandbox/account | {"name": "苏念", "state": "closed"} | closes somebody's account, or locks it with "banned"; with "restricted" they can't open rooms; without a state it is as good as new. "certified": their papers were seen. With "days": 1 they registered a day ago
POST /sandbox/config | {"key": "login_index_ab", "onoff": 0} | an entry of the remote configuration, from the next time it is asked for
POST /sandbox/config | {"key": "pop_window", "jump_url": "quelvar://…"} | what the home page announces from now on
POST /sandbox/config | {"key": "promoter"} | everybody is a promoter
POST /sandbox/fail | {"path": "/api/gift/send", "code": 303, "delay": 2000, "times": 1} | a request fails; with "isDone" it is done all the same, "data" comes with the code, "body" answers a text as it stands, a path that ends in "/" means all below it
POST /sandbox/fail | {"service": "im", "action": "cut"} | a service fails: "im", "conn" or "stream"; "stream" also knows "cutPeers" and a "user"
DELETE /sandbox/fail | | no further failures
POST /sandbox/message | {"type": 4, "target": "880001", "from": 100021, "objectName": "RC:TxtMsg", "content": {"content": "你好"}} | any message of any kind: type 1 private, 3 group, 4 room, 6 system
POST /sandbox/broadcast | {"scene": "global", "content": "…"} | any text for any scene of the long connection
POST /sandbox/angels | {"name": "红娘云姐", "seconds": 65} | the game in the angel room of a host ends in so many seconds; it begins where there is none
POST /sandbox/earn | {"name": "陈默", "diamonds": 9999, "cards": 1, "minutes": 1} | somebody has more diamonds, or less, down to none, cards for the mic, and some for a free minute on that of private rooms
POST /sandbox/signed | {"name": "陈默"} | somebody has signed in on seven days in a row
POST /sandbox/prompt | {"name": "陈默", "kind": "sign"} | the house tells somebody by itself that they can sign in, or with "task" that one is done; a matchmaker of her most important one with "key", or of the "rain" of red envelopes
POST /sandbox/payout | {"name": "红娘晓月"} | the withdrawals under way are paid out; with "supervised": 0 nothing is until somebody knows a supervisor, with 1 she does
POST /sandbox/card | {"name": "陈默", "fine": 0} | the staff refuses somebody's marriage card, or publishes it with 1; left alone they publish it after 20 seconds
POST /sandbox/club | {"gid": 3001, "name": "苏念", "state": "out", "members": 5000, "talk": 200} | somebody is thrown out of a club, or with "in" joins it; it has as many members, who say so much within a minute; "present": flowers, a ready chest or an invitation for somebody
POST /sandbox/gifts | {"count": 300, "offer": 1, "new": 1} | so many gifts are on sale in rooms, with something at a reduced price, and new ones since everybody looked
POST /sandbox/song | {"name": "红娘桃子", "singer": "唐果", "from": "陈默", "song": "茉莉花", "price": 20} | somebody pays a singer for a song in the room where a host is; the singer comes to the mic
POST /sandbox/push | {"name": "红娘晓月", "seconds": 10} | the room in which somebody is stands before all others for so long; without seconds a supervisor ends that
GET /sandbox/codes | | the codes of text messages, the newest first
GET /sandbox/events | | the last analytics events, the newest first
GET /sandbox/users?count=10000 | | a large answer with people`);

/** Shows who is here and what can be done to them. */
export function controlPage(world: World): string {
  const people = [...world.people.values()];
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>同城暖柚 · 沙盒</title><style>
body{font:15px/1.5 system-ui,sans-serif;margin:0 auto;max-width:1080px;padding:24px;color:#2b1a33;background:#fbf7f9}
h1{font-size:24px;margin:0}h2{font-size:17px;margin:32px 0 12px}small,.s{color:#8d8798;font-size:13px}a{color:inherit;text-decoration:none}
.p{display:grid;grid-template-columns:repeat(auto-fill,minmax(190px,1fr));gap:10px}
.p a,.r{display:flex;gap:10px;align-items:center;background:#fff;border-radius:14px;padding:10px;box-shadow:0 1px 4px #2b1a3312}
.p a:hover{box-shadow:0 2px 12px #ff3f7440}img{width:44px;height:44px;border-radius:50%}
.p div,.r div{min-width:0;overflow:hidden;text-overflow:ellipsis;white-space:nowrap}
.rooms{display:grid;grid-template-columns:repeat(auto-fill,minmax(300px,1fr));gap:10px}
code{background:#f1eaf0;border-radius:6px;padding:2px 6px;font-size:13px;word-break:break-all}li{margin:8px 0}
</style>
<h1>同城暖柚 · 沙盒</h1><small>Open the app as somebody: each window is a person of its own, and the one-click login lets them in. Their phone numbers are 13800 and their id.</small>
${section(
  'Text messages',
  world.texts.toReversed().map(({ phone, code }) => `<li>${masked(phone)} <b>${code}</b></li>`),
)}
${section('Asked for, not answered yet', listed(world.unanswered))}
${section(
  'Ordered failures',
  world.faults.list().map((fault) => `<li><code>${safe(JSON.stringify(fault))}</code></li>`),
)}
<h2>Rooms</h2><div class="rooms">${world.rooms
    .all()
    .map((room) => {
      const host = world.people.get(room.owner);
      const others = `${room.seats.size} on the mic, ${room.audience.size} listening`;
      return `<div class="r">${host ? face(host) : ''}<div>${safe(room.name)}<br><span class="s">${room.kind} ${room.id} · ${others}</span></div></div>`;
    })
    .join('')}</div>
<h2>People</h2><div class="p">${people.map((person) => `<a href="/?as=${encodeURIComponent(person.nick)}">${face(person)}<div>${safe(person.nick)}<br><span class="s">${person.id} ${safe(person.location)}</span></div></a>`).join('')}</div>
<h2>Levers</h2><ul>${LEVERS.map(([request = '', body = '', about = '']) => `<li><code>${request}</code> ${body && `<code>${safe(body)}</code>`}<br><small>${safe(about)}</small></li>`).join('')}</ul>
${section(`${world.idle.size} answers neither keep nor check anything`, listed(world.idle))}</html>`;
}

const listed = (requests: Set<string>) => [...requests].map((request) => `<li><code>${safe(request)}</code></li>`);
const section = (title: string, items: string[]) => (items.length ? `<h2>${title}</h2><ul>${items.join('')}</ul>` : '');

const face = ({ portrait }: Person) => `<img src="${safe(portrait)}" alt="">`;

const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
