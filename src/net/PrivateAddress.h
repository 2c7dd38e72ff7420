#pragma once

// Whether what is sent to a web address can't be read on the way: it is encrypted, or it
// never leaves this machine.
bool isPrivateAddress(const std::string& url);
