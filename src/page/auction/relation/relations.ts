import { auctionAction } from '#/api/auction_action';
import { Act } from '#/control/act';
import { PagedRows } from '#/control/paged_rows';
import {
  type AuctionFollowModel,
  AuctionQueryFollowParamModel,
  AuctionQueryFollowResponseModel,
  type AuctionRelationPageShowType,
  AuctionSetFollowRelationParamModel,
} from '#/model/auction';
import { showToastWidget } from '#/utils/toast/toast_util';

const { followTypeParam, targetUserId } = AuctionQueryFollowParamModel;

/**
 * The relations of a user from sold wishes. The winner of a wish becomes the boss, the user who offered it a follower.
 */
export class AuctionRelations extends PagedRows<AuctionFollowModel> {
  constructor(
    readonly type: AuctionRelationPageShowType,
    readonly targetId: number,
  ) {
    super();
  }

  get isOwn(): boolean {
    return this.type !== 'otherRelation';
  }

  protected override async load(page = 0) {
    const { type, targetId } = this;
    const answer = await auctionAction.doPostPlayQueryFollow(
      new AuctionQueryFollowParamModel({
        page,
        followType: followTypeParam(type),
        otherUid: targetUserId(type, targetId),
      }),
    );
    const { errorCode, errorMsg } = answer;
    const found = answer.read((data) => AuctionQueryFollowResponseModel.fromJson(data));
    if (!found) return { errorCode, errorMsg: errorMsg || '获取数据失败' };
    return { items: found.list, next: found.hasMore === 1 ? page + 1 : undefined };
  }

  /** Hides a relation from others, or shows it to them again. */
  readonly turning = this.own(
    new Act(
      async (relation: AuctionFollowModel) => {
        const { id, state: former } = relation;
        const state = former === 1 ? 0 : 1;
        const followType = followTypeParam(this.type);
        const param = new AuctionSetFollowRelationParamModel({ id, followType, state });
        const answer = await auctionAction.doPostSetAuctionFollowRelation(param);
        if (!answer) return;
        this.alter(id, (row) => {
          row.state = state;
        });
        showToastWidget('设置成功!');
        return answer;
      },
      { to: ({ id }) => id },
    ),
  );
}
