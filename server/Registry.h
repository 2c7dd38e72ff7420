#pragma once

#include "server/AccountFunctions.h"
#include "server/ServerFunctions.h"

// Who answers what: filled before main() from the features' files, then only read.
struct Registry {
    std::map<std::string, ServerFunction> features;
    std::map<std::string, ServerFunction> emptyAnswers;
    std::map<std::string, AccountFunction> accounts;
    std::map<std::string, std::string> forms;

    static Registry& getInstance();
};

// What a function answers as long as no feature does: the empty form that its screen reads.
struct AnswersEmpty {
    AnswersEmpty(const char* name, const char* json);
};
