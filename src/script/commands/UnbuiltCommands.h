// Placeholder
#pragma once

#include "script/CommandFamily.h"

// Passes over the parameters of a code whose family is not built yet, so that the rest of
// its file can be read. It goes when every family is there.
inline void skipIfUnbuilt(const Script& command, ScriptReader& in) {
    // Bytes before and after the text, and the bytes of commands without one.
    static const std::map<int, std::pair<int, int>> kAroundText = {
        {20, {0, 0}}, {21, {8, 0}},  {22, {0, 0}}, {23, {0, 0}}, {24, {0, 0}},  {25, {0, 0}},
        {26, {0, 0}}, {44, {0, 12}}, {96, {4, 4}}, {99, {4, 4}}, {103, {6, 0}}, {105, {0, 0}},
    };
    static const std::map<int, int> kSizes = {
        {6, 50},   {8, 4},   {27, 8},   {31, 12}, {32, 4},   {33, 24},  {34, 4},  {35, 10},  {36, 4},   {37, 16},
        {38, 28},  {39, 20}, {40, 4},   {41, 16}, {42, 16},  {43, 4},   {45, 4},  {46, 12},  {48, 24},  {49, 36},
        {50, 30},  {51, 12}, {52, 8},   {53, 8},  {54, 18},  {56, 18},  {57, 10}, {76, 14},  {77, 66},  {78, 56},
        {79, 24},  {80, 16}, {82, 8},   {83, 40}, {85, 30},  {98, 4},   {100, 8}, {101, 12}, {102, 12}, {104, 12},
        {107, 20}, {108, 8}, {109, 38}, {111, 4}, {112, 14}, {115, 34}, {117, 8},
    };
    if (typeid(command) != typeid(Script)) return;
    if (const auto size = kSizes.find(command.code); size != kSizes.end()) in.skip(size->second);
    const auto around = kAroundText.find(command.code);
    if (around == kAroundText.end()) return;
    in.skip(around->second.first);
    in.text();
    in.skip(around->second.second);
}
