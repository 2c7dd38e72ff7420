package com.kelvo.hutmek;

import com.kelvo.vxgame.Vendor;
import java.util.ArrayList;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * The game's commands. Stands in for the chat service with rooms in which the player is alone: they
 * remember what he said.
 */
public final class VxUtils {
    private static final int OPEN = 1, CLOSE = 2, SEND_TEXT = 4, GET_HISTORY = 5;

    private static final Map<String, List<String>> rooms = new HashMap<>();
    private static String clientId;

    private VxUtils() {}

    public static synchronized void vxUtilsBridgeCall(String json) {
        if (!valueOf("name", json).equals("\"qdav\"")) return;
        switch (Integer.parseInt(valueOf("func", json))) {
            case OPEN: clientId = valueOf("clientId", json); break;
            case CLOSE: clientId = null; break;
            case SEND_TEXT: room(valueOf("roomName", json)).add(messageOf(valueOf("text", json))); break;
            case GET_HISTORY: sendHistory(room(valueOf("convname", json))); break;
            default: break;
        }
    }

    public static synchronized boolean vxBridgeGetBool(String question) {
        switch (question) {
            case "openOK": return clientId != null;
            case "isInRoom": return !rooms.isEmpty();
            default: return false;
        }
    }

    private static List<String> room(String name) {
        return rooms.computeIfAbsent(name, key -> new ArrayList<>());
    }

    private static String messageOf(String text) {
        long seconds = System.currentTimeMillis() / 1000;
        return "{\"content\":" + text + ",\"from\":" + clientId + ",\"timestamp\":" + seconds + "}";
    }

    private static void sendHistory(List<String> messages) {
        String json = "{\"name\":\"fetchMessagesCallBack\",\"msgs\":[" + String.join(",", messages) + "]}";
        Vendor.answer(() -> VxGame.nativeJavaCallCppBridge(json));
    }

    /** A number, or a text with its quotes and as it was escaped; empty without such a member. */
    private static String valueOf(String member, String json) {
        Matcher found = Pattern.compile("\"" + member + "\"\\s*:\\s*(\"(?:[^\"\\\\]|\\\\.)*+\"|\\d+)").matcher(json);
        return found.find() ? found.group(1) : "";
    }
}
