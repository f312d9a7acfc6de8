package com.zorvi.brevantcn.qorin;

import android.content.Context;
import com.zorvi.renderer.Renderer;
import java.util.regex.Pattern;

/** The activity: opens the game's window and lives as long as it. */
public final class BrevantAndroidZHCHQorin extends Context {
  /** The game takes the activity from here. */
  static BrevantAndroidZHCHQorin staticBrevantActivity = new BrevantAndroidZHCHQorin();

  private static final Pattern MAIL = Pattern.compile("[\\w.%+-]+@[\\w-]+(\\.[\\w-]+)+");

  public static void main(String[] arguments) {
    if (!Renderer.init(HostSettings.number("window-width"), HostSettings.number("window-height"))) {
      System.err.println("The game's window can't be opened. Is this a desktop with a display?");
      System.exit(1);
    }
    while (Renderer.frame()) {}
    Renderer.stop();
    System.exit(0); // also when the store is still busy on a thread of its own
  }

  // What the game asks.

  static String getAppVersionName(Context context) {
    return HostSettings.get("version");
  }

  static boolean checkMailRegex(String text) {
    return MAIL.matcher(text).matches();
  }

  // What the activity tells the game, from any thread.

  public static native void ExitGame();

  /** Covers the screen until cancleLoading. */
  public static native void startLoading();

  public static native void cancleLoading();

  /** Shows the player a message, which he confirms. */
  public static native void showMessage(String text);

  public static native String NSLocalizedString(String key, String comment);
}
