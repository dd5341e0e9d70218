import { afterAll, beforeAll, expect, test } from 'vitest';
import { goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

/** The user's own page. */
async function mine(name: string) {
  const page = await goHome(services, name);
  const tap = (words: string | RegExp) => text(page, words).tap();
  await tap('我的');
  return { page, tap };
}

test('a user certifies the face, then the name', async () => {
  const him = services.world.named('陈默');
  if (!him) throw new Error('nobody is there');
  Object.assign(him, { face_info: { reality: 0 }, auth_stage: 0 });
  const { page, tap } = await mine('陈默');
  const pass = () => page.frameLocator('iframe[name=vendor]').getByText('识别通过').tap();
  const begin = page.getByText('立即认证').filter({ visible: true });
  await tap('我的认证');
  await expect.poll(() => begin.count()).toBe(2);
  await begin.first().tap();
  await pass();
  await text(page, '已完成认证').waitFor();
  await expect.poll(() => begin.count()).toBe(1);

  await begin.tap();
  await type(page.getByLabel('真实姓名'), '陈默');
  await type(page.getByLabel('身份证号码'), '11010519491231002X');
  await tap('下一步');
  await pass();
  await expect.poll(() => page.getByText('已完成认证').filter({ visible: true }).count()).toBe(2);
  expect(him.auth_stage).toBe(4);
});

test('an account is closed with a code, and can be opened again', async () => {
  const { page, tap } = await mine('苏念');
  await tap('设置');
  await tap('安全中心');
  await tap('注销账号');
  await text(page, '申请注销').waitFor();
  await tap('申请注销');
  await tap('我已阅读且同意《注销须知》');
  await tap('确认注销');
  await tap('担心隐私安全');
  await tap('下一步');

  const { world } = services;
  const id = world.named('苏念')?.id ?? 0;
  const phone = [...world.phones].find(([, owner]) => owner === id)?.[0] ?? '';
  await type(page.getByLabel('手机号'), phone.slice(-11));
  await tap('获取验证码');
  await expect.poll(() => world.texts.length).toBe(1);
  await type(page.getByLabel('验证码'), world.texts[0]?.code ?? '');
  await tap('确认注销');
  await tap('确定');
  await text(page, /一键登录/).waitFor();
  expect(world.accounts.closed.has(id)).toBe(true);

  await page.getByLabel('同意协议').tap();
  await tap(/一键登录/);
  // A tap meant for the login button falls on the choice that comes up there. It must not open a new account.
  const tapped = page.evaluate(async () => {
    while (!document.body.textContent.includes('开通新账号')) await new Promise(requestAnimationFrame);
    (document.elementFromPoint(187, 510) as HTMLElement).click();
  });
  await page.frameLocator('iframe[name=vendor]').getByText('一键登录', { exact: true }).tap();
  await tapped;
  await page.waitForTimeout(500);
  expect([...world.phones.values()]).toContain(id);
});
