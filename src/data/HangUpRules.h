// The figures of the hang-up, which the client shows and the server keeps to.
#pragma once

inline constexpr int kHangUpMaps = 2; // the "maptype" of its states
inline constexpr int kMostHangUpGenerals = 3;

// How long they stay: each general beside the first saves an hour, and the lord's VIP level a share.
inline int hangUpSeconds(int generals, int vipPercent) {
    constexpr int kAlone = 28800, kSaved = 3600;
    return (kAlone - (std::clamp(generals, 1, kMostHangUpGenerals) - 1) * kSaved) * vipPercent / 100;
}

// What they bring home of the stage's reward. grade: the highest among them, 0 for nobody.
enum HangUpShare { kHalfShare = 50, kWholeShare = 100, kDoubleShare = 200 };
inline HangUpShare hangUpShare(int grade, bool hasTicket) {
    constexpr int kSeasoned = 4, kPeerless = 5;
    if (grade > 0 && grade < kSeasoned) return kHalfShare;
    if (hasTicket) return kDoubleShare;
    return grade == 0 || grade >= kPeerless ? kWholeShare : kHalfShare;
}
inline bool isTicketOfUse(int grade) { return hangUpShare(grade, true) != hangUpShare(grade, false); }
