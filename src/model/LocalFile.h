// Small JSON files in the writable folder: what this device remembers.
#pragma once

#include <json/json.h>

// An empty object without the file, and for a damaged one, which is told to the log.
Json::Value readLocalFile(const char* name);

// False when the old file had to stay.
bool writeLocalFile(const char* name, const Json::Value& content);
