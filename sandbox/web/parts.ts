/** Rows, tiles and bars. */
export const STYLE = `<style>
.rows{padding:4px 16px}.rows>div{display:flex;align-items:center;gap:12px;padding:12px 0;border-top:1px solid #f4eff6}
.rows>div:first-child{border:0}.rows img{width:36px;height:36px}.rows b{display:block;font-size:15px;line-height:1.4}
.rows small{display:block;font-size:12px;line-height:1.5;color:#8d8798}.rows span{flex:1;min-width:0}
.rows i{font:600 13px/1 system-ui;color:var(--accent);white-space:nowrap}.rows .done i{color:#b9b3c4}
.tiles{display:grid;grid-template-columns:repeat(4,1fr);gap:8px;padding:12px}
.tiles div{padding:10px 0 8px;border-radius:12px;text-align:center;font-size:12px;line-height:1.6;background:color-mix(in srgb,var(--accent) 6%,#fff)}
.tiles img{display:block;width:38px;height:38px;margin:0 auto 4px}.tiles small{display:block;font-weight:600;color:var(--accent)}
.tiles .off{color:#a79fb0;background:#f7f5fa}.tiles .off img{filter:saturate(.6) opacity(.45)}.tiles .off small{color:#b9b3c4}
progress{display:block;width:100%;height:8px;margin:10px 0 4px;border:0;border-radius:4px;overflow:hidden;appearance:none;background:#f1ebf5}
progress::-webkit-progress-bar{background:#f1ebf5}
progress::-webkit-progress-value{border-radius:4px;background:linear-gradient(90deg,color-mix(in srgb,var(--accent) 55%,#fff),var(--accent))}
</style>`;

/**
 * Makes the top of a page. `first` is markup that goes before the title, meant for the link back;
 * the wheel and the cards leave it out and get none. `icon` is only the name of a picture:
 * `trophy` becomes `/sandbox/icon/trophy.png`. Title and line are put in unescaped, so they must
 * be fit for HTML. The level page later finds the title as the first `h1` to rename it for another
 * user, so a heading of that kind shouldn't stand in `first`.
 */
export const head = (title: string, line: string, icon: string, first = '') =>
  `<header>${first}<div><h1>${title}</h1><p>${line}</p></div><img src="/sandbox/icon/${icon}.png" alt=""></header>`;

/**
 * For pages that show what the server knows. `ask` gives the data of its answer: the app asks in the page's name, since
 * only it can sign a request. With `shown` it also tells the user of errors and rewards.
 */
export const ASKING = `<script>
const waiting = {};
const tell = (message, data) => QVBridge.postMessage(JSON.stringify({ message, data }));
const ask = (api_name, api_method = 'get', api_data = {}, shown = 0) => new Promise((done) => {
  waiting[api_name] = ({ dm_error, data }) => dm_error === 0 && done(data);
  tell('h5_request_action', { api_name, api_method, api_data, need_client_handle: shown });
});
const self = () => new Promise((done) => {
  waiting.get_self_info = ({ user }) => user && done(user);
  tell('get_self_info');
});
window.receiveMessage = ({ type, data }) => waiting[data?.api_name ?? type]?.(data);
const rowOf = (picture, title, about, end, isOver) => {
  const line = document.createElement('div');
  line.innerHTML = '<img alt=""><span><b></b><small></small></span><i></i>';
  line.className = isOver ? 'done' : '';
  line.querySelector('img').src = picture;
  for (const [tag, text] of Object.entries({ b: title, small: about, i: end })) line.querySelector(tag).textContent = text;
  return line;
};
</script>`;
