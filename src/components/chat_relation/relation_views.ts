import type { ChatFeatureViews } from '#/components/chat/feature_views';
import { FollowButton } from './follow_button';

export const relationViews = { head: FollowButton } satisfies ChatFeatureViews;
