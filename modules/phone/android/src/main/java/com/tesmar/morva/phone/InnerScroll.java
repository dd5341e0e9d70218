package com.tesmar.morva.phone;

import android.content.Context;
import android.view.MotionEvent;
import android.view.View;
import android.view.ViewConfiguration;
import com.facebook.react.views.view.ReactViewGroup;

/**
 * Holds what scrolls up and down within pages that do so, too. Those would take every finger before it. Here they get the
 * one that finds an end, or goes to the side.
 */
final class InnerScroll extends ReactViewGroup {
  private final int far;
  private float startX;
  private float startY;
  private boolean isDecided;
  private boolean isForPages;

  InnerScroll(Context context) {
    super(context);
    far = ViewConfiguration.get(context).getScaledTouchSlop() / 2; // before anybody begins to move
  }

  @Override
  public boolean dispatchTouchEvent(MotionEvent event) {
    if (event.getActionMasked() == MotionEvent.ACTION_DOWN) {
      startX = event.getX();
      startY = event.getY();
      isDecided = false;
      isForPages = false;
      requestDisallowInterceptTouchEvent(true);
    } else if (event.getActionMasked() == MotionEvent.ACTION_MOVE && !isDecided) {
      float right = event.getX() - startX;
      float down = event.getY() - startY;
      isDecided = Math.max(Math.abs(right), Math.abs(down)) > far;
      isForPages = isDecided && (Math.abs(right) > Math.abs(down) || !canFollow(down));
      if (isForPages) requestDisallowInterceptTouchEvent(false);
    }
    return super.dispatchTouchEvent(event);
  }

  /** What is in here asks for the whole gesture as it begins to move, even where it can't. */
  @Override
  public void requestDisallowInterceptTouchEvent(boolean isAlone) {
    if (getParent() != null) getParent().requestDisallowInterceptTouchEvent(isAlone && !isForPages);
  }

  private boolean canFollow(float down) {
    View list = getChildAt(0);
    if (list == null) return false;
    float[] axis = {0, 1};
    list.getMatrix().mapVectors(axis); // a list that begins at its bottom stands on its head
    return list.canScrollVertically(down * axis[1] > 0 ? -1 : 1);
  }
}
