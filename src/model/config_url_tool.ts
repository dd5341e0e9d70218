import { Logger } from '#/base/logger';
import { isTrusted } from '#/base/origin';
import { encodeQueryComponent, parseQuery } from '#/base/query';
import { settings } from '#/config/settings';
import { Dadavav } from './dadavav';

type Query = Record<string, unknown>;

/**
 * Addresses of web pages. They tell the page who looks at it and with which app; a user's session goes to trusted
 * sites only.
 */
export const ConfigUrlTool = {
  /** A page of the app's own site, for the logged-in user. Keys in `path` itself go before all others. */
  serviceUrl(path?: string | null, query: Query = {}): string {
    const { cv, cc } = client();
    const { sid, ownid } = viewer();
    return servicePage(path, { sid, cv, cc, ownid, ...query });
  },

  /** A page of the app's own site for others to open: it tells nothing about the user. */
  getUrl: (path: string | null | undefined, query: Query) => servicePage(path, { ...client(), ...query }),

  /** A whole address, for the logged-in user. */
  urlWithSid(address: string, query: Query = {}): string {
    const { cv } = client();
    const { sid, ownid } = viewer();
    return withQueries(address, (own) => [own, isTrusted(address) ? { sid, cv, ownid } : { cv }, query]);
  },

  absoluteServiceUrl(address: string | null | undefined, query: Query): string {
    return address ? logged('', ConfigUrlTool.urlWithSid(address, query), query) : '';
  },

  /** A whole address with nothing but what the caller adds. */
  encodeQueryMap: (query: Query = {}, address: string) => withQueries(address, (own) => [own, query]),
};

export const UrlGenerator = {
  getMineTaskCenterPageUrl: () =>
    ConfigUrlTool.serviceUrl('/innerapp/master-apprentice/index.html#income', { removetab: 1 }),
};

function viewer() {
  const { currentLogonUser: user } = Dadavav.instance;
  return { sid: user?.session, ownid: user?.id };
}

function client() {
  const { cv, channel } = Dadavav.instance;
  return { cv, cc: channel };
}

/** Some paths come from outside, and "@other.site" would lead there. */
function servicePage(path: string | null | undefined, query: Query): string {
  const address = settings.web.service + path;
  if (!path || !isTrusted(address)) return '';
  return logged(
    path,
    withQueries(address, (own) => [query, own]),
    query,
  );
}

/** The address with another query, made of several: a key keeps its first place and gets its last value. */
function withQueries(address: string, queries: (own: Query) => Query[]): string {
  const [, page = '', own = '', fragment = ''] = /^([^?#]*)(?:\?([^#]*))?(#.*)?$/s.exec(address) ?? [];
  try {
    const pairs = new Map(queries(parseQuery(own)).flatMap((part) => Object.entries(part)));
    const query = [...pairs].map(([key, value]) => {
      const text = String(value ?? '');
      return encodeQueryComponent(key) + (text && `=${encodeQueryComponent(text)}`);
    });
    return page + (query.length ? `?${query.join('&')}` : '') + fragment;
  } catch {
    Logger.error(`invalid url: ${address}`);
    // Queries that can't be read could name another user, who would then pay for what is bought on the page.
    return own && isTrusted(address) ? withQueries(page + fragment, queries) : address;
  }
}

function logged(path: string, url: string, query: Query): string {
  const about = Object.keys(query).length ? JSON.stringify(query) : 'query 无参数';
  Logger.info(`查询path = ${path}, 完整路径fullUrl = ${url}, 参数query = ${about}`);
  return url;
}
