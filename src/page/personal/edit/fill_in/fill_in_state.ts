import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import type { Route } from '#/base/navigation';
import type { Json } from '#/base/record';
import { sheet } from '#/base/screen';
import { Picker } from '#/base/views/picker';
import type { UserInfo } from '#/model/user';
import { openQuestions } from './open_questions';

/** Asks one open question after the other. The profile editor below takes each answer. */
export class FillInState extends Controller {
  index = 0;
  readonly pages;
  readonly #answers: Json = {};

  constructor(
    readonly route: Route,
    user: UserInfo,
    first?: string,
  ) {
    super();
    this.pages = openQuestions(user, first).map((question) => ({
      question,
      picker: new Picker({
        adapter: question.wheels(user),
        hideHeader: true,
        resetFollowingColumns: true,
        selectedTextStyle: look.selected,
      }),
    }));
  }

  override onInit() {
    maidianApi.upload('edit_basic_infor_bottom_popup', 'visit');
  }

  get page() {
    return this.pages[this.index];
  }
  get isLast() {
    return this.index === this.pages.length - 1;
  }

  readonly save = () => {
    const { page, index } = this;
    if (!page) return;
    const { key, read } = page.question;
    this.#answers[key] = read(page.picker.getSelectedValues());
    emiter.emit('quick-edit-submit', { ...this.#answers });
    if (this.isLast) this.route.close();
    else this.#turnTo(index + 1);
    if (index > 0) maidianApi.upload('edit_basic_infor_bottom_next_click', 'click');
  };

  readonly goBack = () => {
    this.#turnTo(Math.max(0, this.index - 1));
    maidianApi.upload('edit_basic_infor_bottom_goback_click', 'click');
  };

  readonly close = () => {
    maidianApi.upload('edit_basic_infor_bottom_close', 'click', { content: this.page?.question.name });
    this.route.close();
  };

  #turnTo(index: number) {
    this.index = index;
    this.update();
  }
}

const look = sheet({ selected: { fontWeight: 500 } });
