#pragma once

// What the Java side may ask on any of its threads: copies of the game's own texts, made
// anew after every frame and before every call into Java.
class JavaAnswers {
public:
    enum Question { notifyUrl, originServer, userId, accountId, gold, vipLevel, masterLevel, questionCount };

    static void publish(); // main thread
    static std::string get(Question question);
};
