import { expect, test } from 'vitest';
import { masked } from './mask';

test.each([
  ['https://a.b/x?uid=7&sid=abc-1&session=xyz&cv=1.0#top', 'https://a.b/x?uid=7&sid=***&session=***&cv=1.0#top'],
  [
    '{"dm_error":0,"session":"a b","rc_token":"x\\"y","uid":7}',
    '{"dm_error":0,"session":"***","rc_token":"***","uid":7}',
  ],
  ['{"extra":"{\\"token\\":\\"t\\",\\"room\\":\\"r\\"}"}', '{"extra":"{\\"token\\":\\"***\\",\\"room\\":\\"r\\"}"}'],
  ['{"phone":"","code":"1234","name":"张三","code":0}', '{"phone":"***","code":"***","name":"***","code":0}'],
  ['{"card_no":"0a1b","auth_stage":4}', '{"card_no":"***","auth_stage":4}'],
  ['body = {sid: abc, uid: 7}', 'body = {sid: ***, uid: 7}'],
  ['login with code: 6000, name =about', 'login with code: 6000, name =about'],
  ['call 13812345678 or 8613812345678', 'call 138****5678 or 86138****5678'],
  ['at 1797979999000, id 10000007, order 20240101123456789', 'at 1797979999000, id 10000007, order 20240101123456789'],
  [
    '/api/like?uid=7&ongd=3135&atid=31&like_text=%E4%BD%A0&city=杭州',
    '/api/like?uid=7&ongd=***&atid=***&like_text=***&city=***',
  ],
  [
    '{"body":"{\\"content\\":\\"晚上见\\",\\"ctrl\\":1}","latitude":30.27,"err_msg":"操作成功"}',
    '{"body":"{\\"content\\":\\"***\\",\\"ctrl\\":1}","latitude":***,"err_msg":"操作成功"}',
  ],
  ['idNo 33010619900101123x', 'idNo ***'],
  [
    '{"dm_error":0,"data":"an.na@mail.cn","zfb_account":"anna1"}',
    '{"dm_error":0,"data":"***@mail.cn","zfb_account":"***"}',
  ],
])('%s', (text, clean) => {
  expect(masked(text)).toBe(clean);
});

test('A long text of odd signs is looked through once', () => {
  const odd = '\\'.repeat(100_000);
  expect(masked(odd)).toBe(odd);
});
