package com.tesmar.morva.phone;

import android.content.Context;
import android.view.MotionEvent;
import android.view.View;
import android.view.ViewConfiguration;
import com.facebook.react.views.view.ReactViewGroup;

/**
 * Holds a list that scrolls up and down within pages that do so, too. Without this, the pages would take every gesture.
 * With it, they only get those at an end of the list, and those to a side.
 */
final class InnerScroll extends ReactViewGroup {
  private final int far;
  private float startX;
  private float startY;
  private boolean isDecided;
  private boolean isForPages;

  InnerScroll(Context context) {
    super(context);
    far = ViewConfiguration.get(context).getScaledTouchSlop() / 2; // decides before another view does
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

  /** The list asks for the whole gesture when it starts to scroll, even at its end. */
  @Override
  public void requestDisallowInterceptTouchEvent(boolean isAlone) {
    if (getParent() != null) getParent().requestDisallowInterceptTouchEvent(isAlone && !isForPages);
  }

  private boolean canFollow(float down) {
    View list = getChildAt(0);
    if (list == null) return false;
    float[] axis = {0, 1};
    list.getMatrix().mapVectors(axis); // lists that start at the bottom are drawn upside down
    return list.canScrollVertically(down * axis[1] > 0 ? -1 : 1);
  }
}
