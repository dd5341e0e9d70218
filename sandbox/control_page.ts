import { masked } from './api/login_action';
import type { Person, World } from './world/world';

/** By their names: what can be sent to them, and what comes of that. */
type Levers = Record<string, { uses: Record<string, string> }>;

/** Shows who is here and what can be done to them. */
export function controlPage(world: World, levers: Levers): string {
  const people = [...world.people.values()];
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>同城暖柚 · 沙盒</title><style>
body{font:15px/1.5 system-ui,sans-serif;margin:0 auto;max-width:1080px;padding:24px;color:#2b1a33;background:#fbf7f9}
h1{font-size:24px;margin:0}h2{font-size:17px;margin:32px 0 12px}small,.s{color:#8d8798;font-size:13px}a{color:inherit;text-decoration:none}
.p{display:grid;grid-template-columns:repeat(auto-fill,minmax(190px,1fr));gap:10px}
.p a,.r{display:flex;gap:10px;align-items:center;background:#fff;border-radius:14px;padding:10px;box-shadow:0 1px 4px #2b1a3312}
.p a:hover{box-shadow:0 2px 12px #ff3f7440}img,i{width:44px;height:44px;border-radius:50%;flex:none;background:#f1eaf0}
.p div,.r div{min-width:0;overflow:hidden;text-overflow:ellipsis;white-space:nowrap}
.rooms{display:grid;grid-template-columns:repeat(auto-fill,minmax(300px,1fr));gap:10px}
code{background:#f1eaf0;border-radius:6px;padding:2px 6px;font-size:13px;word-break:break-all}li{margin:8px 0}
form{display:grid;grid-template-columns:100px 1fr;gap:4px 10px;margin:12px 0}small,output{grid-column:2;overflow-wrap:anywhere}output{max-height:200px;overflow:auto}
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
<h2>Levers</h2>${Object.entries(levers)
    .flatMap(([name, { uses }]) => Object.entries(uses).map(([body, about]) => leverForm(name, body, about)))
    .join('')}
<script>
onsubmit = async (event) => {
  event.preventDefault();
  const { action, elements } = event.target;
  const answer = await fetch(action, { method: 'POST', body: elements.sent.value });
  elements.answer.value = await answer.text();
};
</script>
${section(`${world.idle.size} answers neither keep nor check anything`, listed(world.idle))}</html>`;
}

const leverForm = (name: string, body: string, about: string) =>
  `<form action="/sandbox/${name}"><button>${name}</button><input name="sent" value="${safe(body)}"><small>${safe(about)}</small><output name="answer"></output></form>`;

const listed = (requests: Set<string>) => [...requests].map((request) => `<li><code>${safe(request)}</code></li>`);
const section = (title: string, items: string[]) => (items.length ? `<h2>${title}</h2><ul>${items.join('')}</ul>` : '');

const face = ({ portrait }: Person) => (portrait ? `<img src="${safe(portrait)}" alt="">` : '<i></i>');

const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
