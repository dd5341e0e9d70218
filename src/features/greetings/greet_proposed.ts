import { matchmakerGreetings } from '#/config/greetings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { thisLogin } from '#/features/login/this_login';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { forSameUser } from '#/utils/same_user';

type Sex = keyof typeof matchmakerGreetings;

const anyOf = (words: readonly string[]) => words[Math.floor(Math.random() * words.length)] ?? '';

/** The greetings to choose from: the server's, or else the app's own. */
export async function getBatchWords(sex: Sex): Promise<readonly string[]> {
  const config = DorvZTConfigManager.instance;
  const isLoaded = config.sayHiMaleWordList.length || config.sayHiFemaleWordList.length;
  if (!isLoaded) await config.refresh('sayhello_batch_sayhi_words');
  const fromServer = sex === 'male' ? config.sayHiMaleWordList : config.sayHiFemaleWordList;
  return fromServer.length ? fromServer : matchmakerGreetings[sex];
}

/** Sends the words of a greeting that the server has accepted. */
export async function greetProposed({ id, gender }: UserInfo) {
  const words = await forSameUser(getBatchWords(gender === Gender.male ? 'male' : 'female'));
  if (words) await RandomCustomMessage.sendRandomMessage(id, anyOf(words));
}

/** Greetings that are sent at once. The next ones follow a second later. */
const GROUP = 3;

/** Greetings of a batch go out one after the other, also when its page has closed. The logout ends them. */
export async function batchSayHi(men: readonly number[], women: readonly number[]) {
  const login = thisLogin();
  const [toMen, toWomen] = await Promise.all([getBatchWords('male'), getBatchWords('female')]);
  const uids = [...men, ...women];
  for (let first = 0; first < uids.length; first += GROUP) {
    const [toMan, toWoman] = [anyOf(toMen), anyOf(toWomen)];
    login.after((first / GROUP) * 1000, () => {
      for (const uid of uids.slice(first, first + GROUP))
        void RandomCustomMessage.sendRandomMessage(uid, men.includes(uid) ? toMan : toWoman);
    });
  }
}
