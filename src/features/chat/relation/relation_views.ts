import type { ChatFeatureViews } from '../feature_views';
import { FollowButton } from './follow_button';

export const relationViews = { head: FollowButton } satisfies ChatFeatureViews;
