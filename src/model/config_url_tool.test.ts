/*
 * Pins the exact addresses that the builders return, down to the order of the keys, and then which
 * addresses get no session. The builders read user and channel from the shared `Dadavav.instance`,
 * so these are set before each test and cleared after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { isTrusted } from '#/base/origin';
import { settings } from '#/config/settings';
import { UserInfo } from '#/model/user';
import { ConfigUrlTool, UrlGenerator } from './config_url_tool';
import { Dadavav } from './dadavav';

const { service } = settings.web;
const { cv } = Dadavav.instance;

beforeEach(() => {
  Dadavav.instance.channel = 'TG1';
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 123, session: 'S' });
});
afterEach(() => {
  Dadavav.instance.channel = undefined;
  Dadavav.instance.currentLogonUser = undefined;
});

// The rows hold functions because the table is built before `beforeEach` has logged anybody in. In
// the second row `cv` keeps its place after `sid`, but the path's own 9 replaces the caller's 8.
// `urlWithSid` lets later values win instead: `sid=old` becomes S, and a `sid` from the caller
// beats both.
test.each([
  [() => ConfigUrlTool.serviceUrl('/a/index.html'), `${service}/a/index.html?sid=S&cv=${cv}&cc=TG1&ownid=123`],
  [
    () => ConfigUrlTool.serviceUrl('/a?cv=9&x=1#/detail', { cv: 8, name: '柚 a' }),
    `${service}/a?sid=S&cv=9&cc=TG1&ownid=123&name=%E6%9F%9A+a&x=1#/detail`,
  ],
  [() => ConfigUrlTool.getUrl('/a', { none: undefined, no: false }), `${service}/a?cv=${cv}&cc=TG1&none&no=false`],
  [
    () => UrlGenerator.getMineTaskCenterPageUrl(),
    `${service}/innerapp/master-apprentice/index.html?sid=S&cv=${cv}&cc=TG1&ownid=123&removetab=1#income`,
  ],
  [() => ConfigUrlTool.urlWithSid(`${service}/a?sid=old&x`), `${service}/a?sid=S&x&cv=${cv}&ownid=123`],
  [() => ConfigUrlTool.urlWithSid(`${service}/a`, { sid: 'T' }), `${service}/a?sid=T&cv=${cv}&ownid=123`],
  [() => ConfigUrlTool.urlWithSid('https://other.site/a?b=%zz'), 'https://other.site/a?b=%zz'],
  [() => ConfigUrlTool.urlWithSid(`${service}/a?sid=T&ownid=66&b=%#/c`), `${service}/a?sid=S&cv=${cv}&ownid=123#/c`],
  [() => ConfigUrlTool.encodeQueryMap({ pos: 1 }, 'https://other.site/89?pos=2'), 'https://other.site/89?pos=1'],
  [() => ConfigUrlTool.absoluteServiceUrl(undefined, {}), ''],
  [() => ConfigUrlTool.serviceUrl(''), ''],
])('%o', (address, expected) => {
  expect(address()).toBe(expected);
});

// An undefined value leaves its key without "=", while `cc` still has the channel from
// `beforeEach`.
test('while nobody is logged in, the keys of a user stand alone', () => {
  Dadavav.instance.currentLogonUser = undefined;
  expect(ConfigUrlTool.serviceUrl('/a')).toBe(`${service}/a?sid&cv=${cv}&cc=TG1&ownid`);
});

test.each([
  'https://other.site/',
  `${service}.other.site/`,
  `${service}@other.site/`,
  `https://other.site\\@${service.split('//')[1]}/`,
  `javascript:alert(1)//${service}/`,
  'quelvar://page',
  // Requests, which need no more than a session, and what anybody has uploaded.
  `${service}/api/payment/exchangetodiamond?num=250`,
  `${service}//.\\%61P\tI/payment/exchangetodiamond`,
  `${service}/a/%2e%2e/api/payment/exchangetodiamond`,
  `${service}/api;a=1/payment/exchangetodiamond`,
  `${service}/sandbox/file/0123.html`,
  `${service}/im/picture/0`,
  `${service}/imageproxy2/dimgm/scaleImage?url=/sandbox/file/0123.png`,
])('the session does not go to %s', (address) => {
  expect(isTrusted(address)).toBe(false);
  // `urlWithSid` keeps the keys that an address brings along, so a new row must not contain `sid=`
  // or `ownid=` itself.
  expect(ConfigUrlTool.urlWithSid(address)).not.toMatch(/sid=|ownid=/);
  // The rest of the address now serves as a path. The result is either empty or still on the local
  // host: the slash required after the port rules out a longer host name.
  expect(ConfigUrlTool.serviceUrl(address.replace(service, ''))).toMatch(/^$|^http:\/\/localhost:\d+\//);
});
