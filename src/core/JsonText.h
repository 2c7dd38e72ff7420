#pragma once

// Without white space, characters as they are.
std::string jsonToText(const Json::Value& value);
