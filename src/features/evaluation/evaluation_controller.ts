/*
 * Holds the state of the rating sheet and sends the result. On start it loads the labels, and
 * without them it closes the sheet; then `judge`, `toggle` and `setReason` change the state and
 * redraw, and `submit` checks it and sends it. Success closes the sheet, marks the joined room as
 * rated and tracks the rating, while a refusal leaves everything as it was for another try.
 */
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { at, everyOf, record } from '#/base/record';
import { Act } from '#/control/act';
import { trackActiveEvaluationSubmit, trackPopupEvaluationSubmit } from '#/control/track/track_personal';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { EvaluationTagItemModel } from '#/model/evaluation';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** As the server counts them. */
export enum Verdict {
  good = 1,
  bad = 2,
}

/**
 * Whether the rating is sent while the guest is on the mic or afterwards. It also selects the
 * tracking event.
 */
enum Opportunity {
  onMic = 1,
  later = 2,
}

class Labels extends record({
  all: at(
    'List',
    everyOf(() => EvaluationTagItemModel),
  ),
}) {}

/** A guest's rating of the room's matchmaker. `seconds`: how long the guest was on the mic. */
export class EvaluationController extends Controller {
  verdict?: Verdict;
  reason = '';
  /** Ids of the labels, in the order of the taps. */
  chosen: readonly number[] = [];
  #labels: readonly EvaluationTagItemModel[] = [];
  /**
   * The work is wrapped in an `Act`, which the sheet's button receives as well as running it.
   */
  readonly submit = this.own(new Act(() => this.#submit()));

  constructor(
    readonly room: RoomInfo,
    readonly seconds: number,
    readonly sheet: Route,
  ) {
    super();
  }

  override async onInit() {
    const answer = await this.whileOpen(userAction.doGetEvaluationLabelList());
    if (!answer) return;
    // An empty list isn't a failure: the sheet stays open, and a good verdict can still be sent
    // without labels.
    const labels = answer.read((data) => Labels.fromJson(data).all);
    if (!labels) {
      nav.remove(this.sheet);
      return toastFailure(answer);
    }
    this.#labels = labels;
    this.update();
  }

  /** The labels for the chosen verdict. */
  get labels(): readonly EvaluationTagItemModel[] {
    // Compares two yes-or-no answers, so every type other than 1 counts as bad. With verdict 2, a
    // label of type 2 gives false === false and is kept, while type 1 gives true === false and is
    // dropped.
    return this.#labels.filter(({ type }) => (type === Verdict.good) === (this.verdict === Verdict.good));
  }

  /** A bad verdict needs a label. */
  get canSubmit(): boolean {
    // Doesn't check that a verdict exists; `#submit` does that itself.
    return this.verdict === Verdict.good || this.chosen.length > 0;
  }

  judge(verdict: Verdict) {
    this.verdict = verdict;
    // The labels differ by verdict, so old choices would be sent with the wrong one. The reason is
    // kept.
    this.chosen = [];
    this.update();
  }

  toggle(id: number) {
    // Builds a new array instead of changing the old one, so the list taken by a running `#submit`
    // stays as it was.
    this.chosen = this.chosen.includes(id) ? this.chosen.filter((other) => other !== id) : [...this.chosen, id];
    this.update();
  }

  setReason(reason: string) {
    this.reason = reason;
    this.update();
  }

  async #submit() {
    // Taken before the request, so that tracking reports the verdict and labels that were sent
    // even if the user taps on meanwhile.
    const { verdict, chosen, room, seconds } = this;
    if (!verdict || !this.canSubmit) return;
    const { gender = Gender.unknown } = Dadavav.instance.currentLogonUser ?? {};
    // Asked at the moment of sending, not when the sheet opened. Without a joined room the result
    // is undefined, which counts as later.
    const isOnMic = RoomAgent.getLatestJoinRoom()?.checkUserOnLive(Dadavav.instance.currentLogonUser?.id);
    const opportunity = isOnMic ? Opportunity.onMic : Opportunity.later;
    const answer = await userAction.doAddMatchmakerEvaluation(room.creatorId, {
      type: verdict,
      opportunity,
      liveId: room.liveId ?? '',
      linkDuration: seconds,
      content: this.reason.trim(),
      labelIds: chosen.map(String),
      gender,
    });
    if (answer.errorCode !== 0) {
      Logger.warning(`evaluation upload fail with error: ${answer.errorMsg}`);
      return toastFailure(answer);
    }
    nav.remove(this.sheet);
    showToastWidget('评价成功');
    // Makes the room hide its rating button; skipped if the user is in no room by now.
    RoomAgent.getLatestJoinRoom()?.evaluation.handleChangeSubmitEvaluationStatus();
    const track = opportunity === Opportunity.onMic ? trackActiveEvaluationSubmit : trackPopupEvaluationSubmit;
    const user_id = Dadavav.instance.currentLogonUser?.id ?? 0;
    track({ user_id, matchmaker_id: room.creatorId, first_evaluation: verdict, second_evaluation: chosen });
  }
}
