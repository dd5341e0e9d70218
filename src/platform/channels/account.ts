import { provideMethods } from '#/platform/channel';

provideMethods('com.tesmar.morva/account', () => ({
  setUid() {},
  checkIsChineseCharacter: ({ content }: { content: string }) => /^\p{Script=Han}+$/u.test(content),
}));
