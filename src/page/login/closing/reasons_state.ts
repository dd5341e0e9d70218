import { loginAction } from '#/api/login_action';
import { Controller } from '#/base/controller';
import { nav } from '#/base/navigation';
import { int, listOf, record, text } from '#/base/record';
import { showToastWidget } from '#/utils/toast/toast_util';

class Reason extends record({ id: int(0), desc: text('') }) {}
class Reasons extends record({ reasons: listOf(() => Reason) }) {}

/** Why the user closes the account. */
export class ReasonsState extends Controller {
  /** Undefined while they load, empty if they couldn't be loaded. */
  reasons: readonly Reason[] | undefined;
  selected: Reason | undefined;
  remark = '';

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    const answer = await this.whileOpen(loginAction.getCancelReasons());
    const told = answer?.read((data) => Reasons.fromJson(data).reasons.filter((reason) => reason !== undefined));
    this.reasons = told ?? this.reasons ?? [];
    this.update();
  };

  select(reason: Reason) {
    this.selected = reason;
    this.update();
  }

  readonly write = (remark: string) => {
    this.remark = remark;
    this.update();
  };

  readonly next = () => {
    const { selected, remark: reasonDesc } = this;
    if (selected) return void nav.push('cancellation_code', { reasonId: String(selected.id), reasonDesc });
    showToastWidget('请选择注销原因');
  };
}
