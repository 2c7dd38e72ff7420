#pragma once

// The downloaded resources, which stand before the shipped ones, and their number in the
// settings. A new patch is made ready aside and takes the old one's place by renaming,
// so that a game killed at any moment finds one whole patch when it starts again.
class ResourcePatch {
public:
    // To be called before anything is read: ends or takes back an exchange that was cut
    // off, and makes the number fit the patch that is there.
    static void recover();
    // 0 when there is none.
    static int getNumber();
    static void wipe();

    // Each false when it failed; then the rest is left out and recover() tidies up.
    using Step = std::function<bool()>;
    static std::vector<Step> installation(const std::string& archive, int number);
    // On any thread. False leaves the former patch.
    static bool install(const std::string& archive, int number);
};
