import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { nav, openApp, type Route, showSheet } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import * as uploads from '#/components/photo_choice';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { roomViews } from '#/features/room/shown_later';
import { Dadavav } from '#/model/dadavav';
import { ReportModel } from '#/model/report';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { ReportForm, type ReportFormProps } from './report_form';

const userInfo = new UserInfo({ id: 7, nick: '小雨' });
const sent = vi.fn();
const toast = vi.fn();
const blackList = UserBlackListCacheManager.instance;

beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast.mockReset());
  vi.spyOn(userAction, 'reportBack').mockImplementation(sent.mockReset().mockResolvedValue(new ApiResponse(0)));
  vi.spyOn(uploads, 'uploadPhotos').mockImplementation(async (photos) => photos.map(({ picture }) => picture.path));
  vi.spyOn(blackList, 'addUserToBlackList').mockResolvedValue(true);
  vi.spyOn(blackList, 'removeUserFromBlackList').mockResolvedValue(true);
  const names = ['/', '/live_room', '/im_screen', '/report/chat_setting', '/report/report_center', '/report/detail'];
  openApp(Object.fromEntries(names.map((name) => [name, { view: () => null }])), '/');
});

const names = () => nav.stack.map(({ name, isPage }) => name ?? (isPage ? 'page' : 'sheet'));
const reported = () => (sent.mock.lastCall?.[0] as ReportModel | undefined)?.toJson();

function formOn(page: Route, props: Partial<ReportFormProps> = {}) {
  const reportModel = new ReportModel({ toUid: 7, reportScene: 2, content: '冒充官方' });
  const about = { scenes: 'im', userInfo, reportModel, showAmountInput: false, isFullPage: true, ...props };
  return new ReportForm(about, page).begin();
}

const photo = (path: string) => new uploads.ChosenPhoto({ path, width: 10, height: 10 });
const submitted = (form: ReportForm) => vi.waitFor(() => expect(form.submitting.isUnderWay()).toBe(false));

test('a report over pages goes out once and ends in the chat where it began', async () => {
  for (const name of ['/im_screen', '/report/chat_setting', '/report/report_center', '/report/detail'])
    void pushBare(name);
  const form = formOn(nav.current);
  form.evidence.photos = [photo('a'), photo('b')];
  form.set({ description: '他骗人' });
  form.submit();
  form.submit();
  await submitted(form);
  expect(names()).toEqual(['/', '/im_screen']);
  expect(sent).toHaveBeenCalledOnce();
  expect(sent.mock.lastCall?.[1]).toEqual({ unforced: 0 });
  expect(reported()).toMatchObject({ content: '冒充官方', photo_list: ['a', 'b'], description: '他骗人', amount: 0 });
  expect([toast.mock.lastCall?.[0], vi.mocked(blackList.addUserToBlackList).mock.calls]).toEqual([
    '感谢您的反馈',
    [[7]],
  ]);
});

test('a report from a room closes the user card below it, and takes the user off the black list if the switch is off', async () => {
  void pushBare('/live_room');
  for (const _ of ['card', 'centre', 'form']) void showSheet(null);
  const form = formOn(nav.current, { isFullPage: false, scenes: 'on_live' });
  form.set({ pullBlack: false });
  form.submit();
  await submitted(form);
  expect([names(), toast.mock.lastCall?.[0]]).toEqual([['/', '/live_room'], '您已成功举报用户小雨']);
  expect(blackList.removeUserFromBlackList).toHaveBeenCalledWith(7);
});

test('a report from a chat over a room ends in that chat', async () => {
  void pushBare('/live_room');
  void showSheet(null);
  void pushBare('/report/report_center');
  void pushBare('/report/detail');
  const form = formOn(nav.current, { scenes: 'group' });
  form.submit();
  await submitted(form);
  expect(names()).toEqual(['/', '/live_room', 'sheet']);
});

test('a user who has closed the form and gone on stays there', async () => {
  void pushBare('/im_screen');
  void pushBare('/report/detail');
  const form = formOn(nav.current);
  form.submit();
  nav.pop();
  void pushBare('/live_room');
  await vi.waitFor(() => expect(toast).toHaveBeenLastCalledWith('感谢您的反馈', expect.anything()));
  expect(names()).toEqual(['/', '/im_screen', '/live_room']);
});

test('details of a fraud are sent only with an amount, since the server would drop them', async () => {
  void pushBare('/report/detail');
  const form = formOn(nav.current, { showAmountInput: true });
  form.toggleKind('投资炒股');
  form.toggleKind('赌博彩票');
  form.submit();
  expect([toast.mock.lastCall?.[0], vi.mocked(uploads.uploadPhotos).mock.calls]).toEqual(['请填写被骗金额', []]);
  form.set({ amount: '500' });
  form.submit();
  await submitted(form);
  expect(reported()).toMatchObject({ amount: 500, fraud_content: ['投资炒股', '赌博彩票'] });
});

test('the description is kept until the report is sent', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
  onTestFinished(() => {
    Dadavav.instance.currentLogonUser = undefined;
  });
  void pushBare('/report/detail');
  formOn(nav.current).set({ description: '他骗人' });
  const next = formOn(nav.current);
  expect([next.description, formOn(nav.current, { userInfo: new UserInfo({ id: 8 }) }).description]).toEqual([
    '他骗人',
    '',
  ]);
  next.submit();
  await submitted(next);
  expect(formOn(nav.current).description).toBe('');
});

test.each([
  ['a photo is lost', () => vi.mocked(uploads.uploadPhotos).mockResolvedValue(undefined)],
  ['the server refuses it', () => sent.mockResolvedValue(new ApiResponse(1701, '请选择举报原因'))],
])('if %s, the form stays open and can be sent again', async (_, fail) => {
  void pushBare('/report/detail');
  const form = formOn(nav.current);
  fail();
  form.submit();
  await submitted(form);
  expect(names()).toEqual(['/', '/report/detail']);
  expect(blackList.addUserToBlackList).not.toHaveBeenCalled();
});

test('two taps in a room open one report centre', async () => {
  const report = () => roomViews.showReportCenter('on_live', userInfo, new ReportModel({ toUid: 7 }));
  await Promise.all([report(), report()]);
  expect(names()).toEqual(['/', 'sheet']);
});
