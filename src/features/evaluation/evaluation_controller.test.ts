/*
 * Runs `EvaluationController` against mocked requests and a real navigation stack. The stack
 * starts with a page and an empty sheet, so a length of 2 means the sheet is still open and 1
 * means it has closed. Toasts are collected in an array to check what the user is told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { nav, openApp, showSheet } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { EvaluationController, Verdict } from './evaluation_controller';

let labels: ApiResponse;
let toast: string[];

beforeEach(() => {
  toast = [];
  // Label 0 belongs to the good verdict, labels 1 and 2 to the bad one.
  labels = new ApiResponse(0, '', { List: [1, 2, 2].map((type, id) => ({ id, type, title: `${id}` })) });
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void toast.push(String(text)));
  // Reads `labels` at the time of the call, so a test can replace the answer before it opens the
  // sheet.
  vi.spyOn(userAction, 'doGetEvaluationLabelList').mockImplementation(async () => labels);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  openApp({ '/index': { view: () => null } }, '/index');
  void showSheet(null);
});

async function open() {
  // `nav.current` is the sheet opened in `beforeEach`, the one the controller must remove.
  const evaluation = new EvaluationController(new RoomInfo({ owner: 1, liveId: 'l1' }), 90, nav.current).begin();
  await vi.waitFor(() => expect(userAction.doGetEvaluationLabelList).toHaveBeenCalled());
  return evaluation;
}

test('a bad verdict needs a label; what is written stays when the verdict changes or is refused', async () => {
  const send = vi.spyOn(userAction, 'doAddMatchmakerEvaluation').mockResolvedValue(new ApiResponse(1602, '评价过啦'));
  const evaluation = await open();
  evaluation.judge(Verdict.good);
  evaluation.toggle(0);
  evaluation.setReason(' 太快 ');
  // Changing the verdict drops label 0, so the submit below has no label and sends nothing.
  evaluation.judge(Verdict.bad);
  await evaluation.submit.run();
  expect(send).not.toHaveBeenCalled();
  // The second tap on 2 takes it back: [2], [2, 1], [1].
  for (const id of [2, 1, 2]) evaluation.toggle(id);
  await evaluation.submit.run();
  // Opportunity is 2 because no room is joined; the reason is trimmed only for sending.
  const told = { type: Verdict.bad, opportunity: 2, liveId: 'l1', linkDuration: 90, content: '太快', labelIds: ['1'] };
  expect(send.mock.calls).toEqual([[1, { ...told, gender: Gender.male }]]);
  // A refusal leaves the sheet open and the text untouched, spaces included, so the same input can
  // be sent again.
  expect([toast, nav.stack.length, evaluation.reason]).toEqual([['评价过啦'], 2, ' 太快 ']);
  send.mockResolvedValue(new ApiResponse(0));
  await evaluation.submit.run();
  expect([toast.at(-1), nav.stack.length]).toEqual(['评价成功', 1]);
});

test('without labels the sheet closes and says why', async () => {
  labels = new ApiResponse(1, '暂时不能评价');
  await open();
  // The failure is handled after the request answers, hence the wait.
  await vi.waitFor(() => expect([toast, nav.stack.length]).toEqual([['暂时不能评价'], 1]));
});
