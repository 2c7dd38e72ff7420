package com.kelvo.vxgame;

/** Stands in for the services of phones, channels and stores: they answer later, on threads of their own. */
public final class Vendor {
    public static final int PAID = 1;

    /** The one player that every channel knows here, and what proves his login to its servers. */
    public static final String USER = "player-of-this-phone";
    public static final String SESSION = "session-of-" + USER;

    private Vendor() {}

    public static void answer(Runnable answer) {
        Thread thread = new Thread(answer, "vendor");
        thread.setDaemon(true);
        thread.start();
    }
}
