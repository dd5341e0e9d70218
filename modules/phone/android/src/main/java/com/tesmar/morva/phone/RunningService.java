package com.tesmar.morva.phone;

import android.Manifest;
import android.app.Notification;
import android.app.PendingIntent;
import android.app.Service;
import android.content.Context;
import android.content.Intent;
import android.content.pm.PackageManager;
import android.content.pm.ServiceInfo;
import android.os.IBinder;
import android.util.Log;
import androidx.core.app.NotificationChannelCompat;
import androidx.core.app.NotificationCompat;
import androidx.core.app.NotificationManagerCompat;
import androidx.core.app.ServiceCompat;
import androidx.core.content.ContextCompat;

/** Keeps the app running in the background, with a notification in the status bar. */
public class RunningService extends Service {
  private static final String CHANNEL = "running";

  static Intent saying(Context context, String title, String text) {
    return new Intent(context, RunningService.class).putExtra("title", title).putExtra("text", text);
  }

  @Override
  public int onStartCommand(Intent intent, int flags, int startId) {
    NotificationManagerCompat.from(this)
        .createNotificationChannel(
            new NotificationChannelCompat.Builder(CHANNEL, NotificationManagerCompat.IMPORTANCE_LOW)
                .setName("后台运行")
                .build());
    Intent app = getPackageManager().getLaunchIntentForPackage(getPackageName());
    Notification notice =
        new NotificationCompat.Builder(this, CHANNEL)
            .setSmallIcon(R.drawable.running)
            .setContentTitle(intent.getStringExtra("title"))
            .setContentText(intent.getStringExtra("text"))
            .setContentIntent(PendingIntent.getActivity(this, 0, app, PendingIntent.FLAG_IMMUTABLE))
            .build();
    try {
      ServiceCompat.startForeground(this, 1, notice, uses());
    } catch (RuntimeException refused) {
      Log.w("RunningService", refused); // the app has just gone to the background
    }
    return START_NOT_STICKY;
  }

  /** Android 14 refuses a service that declares a use without its permission. */
  private int uses() {
    int uses = ServiceInfo.FOREGROUND_SERVICE_TYPE_SPECIAL_USE;
    if (may(Manifest.permission.RECORD_AUDIO)) uses |= ServiceInfo.FOREGROUND_SERVICE_TYPE_MICROPHONE;
    return uses;
  }

  private boolean may(String permission) {
    return ContextCompat.checkSelfPermission(this, permission) == PackageManager.PERMISSION_GRANTED;
  }

  @Override
  public IBinder onBind(Intent intent) {
    return null;
  }
}
