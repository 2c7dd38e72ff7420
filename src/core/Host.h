// Between the game and the program that it runs in.
#pragma once

struct DRect;
struct _ChessString_;

// Ends the application after the present callback.
void ChessExit();

// For hosts with windows, cursors and timers of their own; nothing to do here.
inline void verifyAppResultMain(bool) {}
inline void StartChessTimer(int) {}
inline void StopChessTimer() {}
inline void UpdateChessWindow(DRect*) {}
inline void ChessMin() {}
inline void ChessAddString(_ChessString_*) {}
inline void ChessMoveScreen(int, int) {}
inline void ChessSetCursor(int) {}
inline void SetWindowSize() {}
inline void ChessSetWindowSize(int) {}
inline void ChessChangeStyle(int) {}
inline void ChessGetCurSorPos(int*, int*) {}

extern "C" {

// The game for hosts that own the main loop: runs it to its end and returns the exit code.
int MyMain();
// The game for a phone, whose engine reports when it may launch.
void MyMainAndroid();

// The result of a store purchase. Without an order id it belongs to the purchase in
// progress or else to the oldest pending receipt. silent: only the books change.
void buyItemResultMain(const char* orderId, const char* receipt, const char* transactionId, bool success, bool silent);

// The host's analytics properties, to which channel and player are added.
void ThinkingAnalyCallBackDATA(const char* json, const char* distinctId);
}
