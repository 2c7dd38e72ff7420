import com.google.sdk.GoogleTool;
import com.huawei.android.hms.agent.HuaWeiSdkTool;
import com.kelvo.vxgame.GameView;
import com.kelvo.vxgame.Vendor;
import com.kelvo.vxgame.VxGame;
import com.uc.sdk.UCTool;
import com.yijie.sdk.YijieTool;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.util.function.BooleanSupplier;

/** Loads the game as its activity does, and plays it from the channel's login to the chat. */
public final class GameFromJava {
    private static final float FRAME = 1 / 60f;

    private GameFromJava() {}

    public static void main(String[] arguments) throws Exception {
        VxGame.nativeGameAgreeIn(); // loads the game, and is heard once that has a player
        TestGame.startServer(arguments[0], Vendor.USER, Vendor.SESSION);
        check(GameView.launch(), "the game launches");
        GameView.frame(FRAME);

        logsInThroughTheChannel();
        buysAProduct();
        hearsItsOwnMessages();
        check(TestGame.callThrowingMethod() == 1, "an exception is logged once and answers nothing");
        readsStrangeTexts();
        takesAnythingFromAnyThread();
        check(TestGame.decidesAFight(), "the referee decides a fight");
        TestGame.stopServer();
        Runtime.getRuntime().halt(0); // the game's own threads live as long as the process
    }

    private static void logsInThroughTheChannel() throws Exception {
        TestGame.openLogin();
        until("the channel's player is logged in", () -> {
            TestGame.tap(480, 270); // heard once the server has said that it is open
            return TestGame.loggedInUser().equals(Vendor.USER);
        });
        check(UCTool.nativeGetUserId().equals(Vendor.USER), "Java reads the user back");
    }

    private static void buysAProduct() throws Exception {
        TestGame.enterGame("刘玄德");
        until("the player is in the game", TestGame::isPlaying);
        GameView.frame(FRAME);
        int before = gold();
        TestGame.buy("gold_68");
        until("what was paid is booked", () -> gold() == before + 2 * 680); // a first purchase is doubled
    }

    private static int gold() {
        return Integer.parseInt(YijieTool.nativeyiJieGetPlayerData(1));
    }

    private static void hearsItsOwnMessages() throws Exception {
        TestGame.openChat("1_刘备");
        TestGame.say("guild", "桃园\"结义\"\n😀");
        until("the message comes back", () -> TestGame.heard().equals("1_刘备: 桃园\"结义\"\n😀\n"));
    }

    private static void readsStrangeTexts() throws Exception {
        String half = "关羽\uD83D";
        YijieTool.nativeGameLogin(null, "a\0b", half, "x".repeat(3_000_000));
        until("half a character is replaced", () -> UCTool.nativeGetUserId().equals("关羽\uFFFD"));
        check(YijieTool.nativeyiJieGetPlayerData(4).equals("null"), "there is no fourth figure");
        check(HuaWeiSdkTool.nativeGetHuaWeiData(4).isEmpty(), "the build holds no private key");
    }

    /** Every native method is there, and neither missing texts nor other threads harm it. */
    private static void takesAnythingFromAnyThread() throws Exception {
        Class<?>[] callers = {VxGame.class, com.kelvo.hutmek.VxGame.class, com.tovira.vxgame.VxGame.class,
            YijieTool.class, UCTool.class, HuaWeiSdkTool.class, GoogleTool.class};
        Throwable[] thrown = new Throwable[1];
        Thread stranger = new Thread(() -> {
            try {
                for (Class<?> caller : callers) callAll(caller);
            } catch (Throwable problem) {
                thrown[0] = problem;
            }
        });
        stranger.start();
        stranger.join();
        if (thrown[0] != null) throw new AssertionError("a native method fails", thrown[0]);
        until("the game ends when Java says so", () -> !GameView.frame(FRAME));
    }

    private static void callAll(Class<?> caller) throws Exception {
        for (Method method : caller.getMethods()) {
            if (!Modifier.isNative(method.getModifiers()) || method.getDeclaringClass() != caller) continue;
            Class<?>[] types = method.getParameterTypes();
            Object[] values = new Object[types.length];
            for (int i = 0; i < types.length; ++i) {
                values[i] = types[i] == int.class ? (Object) 0 : types[i] == boolean.class ? (Object) false : null;
            }
            method.invoke(null, values);
        }
    }

    private static void until(String what, BooleanSupplier holds) throws Exception {
        long end = System.nanoTime() + 60_000_000_000L;
        while (!holds.getAsBoolean()) {
            check(System.nanoTime() < end, what);
            GameView.frame(FRAME);
            Thread.sleep(1);
        }
    }

    private static void check(boolean holds, String what) {
        if (!holds) throw new AssertionError(what);
    }
}
