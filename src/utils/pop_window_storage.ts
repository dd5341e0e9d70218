import { PopWindowCountListModel } from '#/model/pop_window';
import { UserFiles } from './user_files';

const counts = new UserFiles('PopWindow', '_pop_window.txt', (text) =>
  PopWindowCountListModel.fromJson(JSON.parse(text)),
);

/** How often the logged-in user has seen each window that pops up on the home page. */
export const PopWindowStorage = {
  readPopWindowToFile: () => counts.read(),
  writePopWindowToFile: (list: PopWindowCountListModel) => counts.change(() => list),
};
