// Keeps passwords and tokens in this device's files unreadable elsewhere: they are
// sealed with a key that is made here on first use and that only its owner may read.
#pragma once

#include <string>

// The secret as text for a file; empty when it can't be kept safely. It opens for the
// same owner (the account that it belongs to) alone.
std::string sealSecret(const std::string& secret, const std::string& owner);

// Empty for what was changed, comes from another device or belongs to somebody else.
std::string openSecret(const std::string& sealed, const std::string& owner);

// Whether a text was made by sealSecret.
bool isSealedSecret(const std::string& text);

// From the system's secure source; empty when that fails.
std::string randomBytes(size_t size);
