/*
 * Answers requests for web pages with one handler for all places. It takes a name from the path,
 * looks it up in several collections and wraps the page it finds into a document; a path that
 * nobody knows gets a page saying so, with status 404.
 */
import { basename, dirname, parse } from 'node:path';
import { Answer, type Call, type Server } from './server';
import { activityOf } from './web/activities';
import { bridgePage } from './web/bridge';
import { documentOf } from './web/documents';
import { featureOf } from './web/features';
import { html, type WebPage } from './web/layout';
import { nobilityPageAt } from './web/nobility';
import { ownPageOf } from './web/own_pages';
import { roomPageOf } from './web/room_pages';

const gallery: Record<string, WebPage> = {
  bridge: bridgePage,
  first: {
    title: '第一页',
    content: `<main><h2 id="title">第一页</h2><button onclick="Gallery.postMessage('你好，我是第一页')">告诉应用</button>
<button class="plain" onclick="location.href = 'second'">下一页</button></main>`,
  },
  second: { title: '第二页', content: '<main><h2 id="title">第二页</h2><p>从这里可以后退。</p></main>' },
};
const missing = { title: '没有这个网页', content: '<main><section><h2>没有这个网页</h2></section></main>' };

/** The paths under which the app expects web pages. */
const PLACES = [
  '/sandbox/web/',
  ...['innerapp', 'innerapp-2020', 'innerapp-2021', 'banner', 'ta', 'mo', 'help-feedback', 'resources', 'authz'].map(
    (folder) => `/${folder}/`,
  ),
  '/agreementList.html',
  '/89',
  '/849',
  '/852',
  '/115',
];

/** Web pages that the app shows within its own. */
export function serveWebPages(server: Server) {
  for (const place of PLACES) server.handle(place, serve);
}

/**
 * The first collection that knows the name wins, and `undefined` passes it on to the next.
 */
const pageOf = (name: string) => activityOf(name) ?? ownPageOf(name) ?? roomPageOf(name) ?? featureOf(name);

function serve({ path }: Call) {
  const { name } = parse(path);
  // A page called `index` is named by its folder: `/innerapp/heart_week/index.html` looks for
  // `heart_week`. Otherwise the file's name counts, without its ending.
  const known =
    name === 'index' ? pageOf(basename(dirname(path))) : (gallery[name] ?? documentOf(name) ?? pageOf(name));
  // Goes before the names, because by name alone `vip/index.html` would be the same page in both
  // folders.
  const page = nobilityPageAt(path) ?? known;
  return new Answer(html(page ?? missing), 'text/html; charset=utf-8', page ? 200 : 404);
}
