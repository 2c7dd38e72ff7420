#pragma once

// The service that hears of crashes. Its agent comes with the phone's build; elsewhere
// nobody listens.
class CrashReport {
public:
    static void initCrashReport(const std::string&, bool) {}
};
