/** What the test sees and touches of the game itself, and the local server that it plays on. */
final class TestGame {
    static {
        System.loadLibrary("vxjavatest");
    }

    private TestGame() {}

    /** Before the launch. The channel's server knows one session. */
    static native void startServer(String gameFolder, String user, String session);
    static native void stopServer();

    /** Whether the server's referee runs beside a virtual machine, too. */
    static native boolean decidesAFight();

    /** As a build of the channel aggregator. */
    static native void openLogin();
    static native void tap(float x, float y);
    /** The channel's user who is logged in at the account server; empty before. */
    static native String loggedInUser();

    /** With a new role. */
    static native void enterGame(String nickname);
    static native boolean isPlaying();
    static native void buy(String productId);

    static native void openChat(String player);
    static native void say(String room, String text);
    /** What has come into the frame loop since the last question, line by line. */
    static native String heard();

    /** Asks a method that throws, twice; how many lines that left in the log, or -1 for an answer. */
    static native int callThrowingMethod();
    static void fail() {
        throw new IllegalStateException("meant to be thrown");
    }
}
