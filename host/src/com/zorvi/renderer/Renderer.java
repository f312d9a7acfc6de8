package com.zorvi.renderer;

/** The game's window. All calls come from one thread. */
public final class Renderer {
  static {
    System.loadLibrary("castle");
  }

  /** Opens the window, in pixels, and starts the game; false where there is no display. */
  public static native boolean init(int width, int height);

  /** False once the window was closed or the game ended itself. */
  public static native boolean frame();

  public static native void stop();

  private Renderer() {}
}
