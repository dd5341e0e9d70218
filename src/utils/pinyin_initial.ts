/** The first characters, in the order of pinyin, that are read with each letter. No word begins with i, u or v. */
const FIRSTS = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨它穵夕丫帀'];
const LETTERS = [...'ABCDEFGHJKLMNOPQRSTWXYZ'];

const order = new Intl.Collator('zh-Hans-CN');

/** The letter under which a name stands in a list: of its pinyin, or its own. "#" for all else. */
export function pinyinInitial(name: string): string {
  const [first = ''] = name;
  if (/\p{Script=Han}/u.test(first))
    return LETTERS[FIRSTS.findLastIndex((one) => order.compare(one, first) <= 0)] ?? '#';
  const letter = first.toUpperCase();
  return /^[A-Z]$/.test(letter) ? letter : '#';
}
