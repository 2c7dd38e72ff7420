#pragma once

struct Account;
struct ServerOptions;

// The codes that prove a phone number as the player's. There is no sending service here: a developer
// reads them in the log.

inline constexpr size_t kPhoneDigits = 11;

// Empty when a code is on its way, else why not.
std::string sendPhoneCode(const Account& account, const std::string& phone, const ServerOptions& options, long now);
// A code is good once, for ten minutes and five tries.
bool takePhoneCode(const Account& account, const std::string& phone, const std::string& code, long now);
