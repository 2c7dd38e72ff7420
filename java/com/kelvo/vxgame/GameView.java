package com.kelvo.vxgame;

/** The view that shows the game. The thread that calls it is the game's main thread. */
public final class GameView {
    private GameView() {}

    /** Once the view is there to draw on; false when the game can't start. */
    public static native boolean launch();

    /** Draws the next frame; false once the game has ended. */
    public static native boolean frame(float seconds);
}
