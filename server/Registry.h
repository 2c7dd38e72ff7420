#pragma once

#include "server/AccountFunctions.h"
#include "server/ServerFunctions.h"

// Who answers what: filled before main() from the features' files, then only read.
struct Registry {
    std::map<std::string, ServerFunction> features;
    std::map<std::string, AccountFunction> accounts;
    std::map<std::string, std::string> forms;

    static Registry& getInstance();
};
