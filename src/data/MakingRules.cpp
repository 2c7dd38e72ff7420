/*
 * Works out the price of resetting a treasure, whether a treasure fits the code of a drawing, and
 * what decomposing one may yield. The functions change no state and go by the constants above
 * them.
 */
#include "data/MakingRules.h"

#include <algorithm>

namespace {

constexpr int kReworkPrices[] = {7000, 10000, 15000}; // the last holds from then on
constexpr int kFirstTypeCode = 10, kFirstGoodsCode = 100;
constexpr int kWhetstone = 4021, kToken = 4022;

const std::vector<DecomposeOutcome> kOutcomes[kDecomposeTables] = {
    {{25, {2}}, {30, {1}}, {25, {}, {{kWhetstone, 2}}}, {20, {}, {{kWhetstone, 1}, {kToken, 1}}}},
    {{15, {3}}, {20, {2}}, {25, {1, 1}}, {30, {1}, {{kToken, 2}}}},
    {{10, {4}}, {20, {3}}, {30, {2, 2}}, {40, {2}, {{kToken, 3}}}},
    {{4, {5}}, {21, {4}}, {30, {3, 3}}, {45, {3}, {{kToken, 5}}}},
    {{3, {6}}, {22, {5}}, {25, {4, 4}}, {50, {4}, {{kToken, 7}}}},
    {{2, {7}}, {13, {6}}, {25, {5, 5}}, {60, {5}, {{kToken, 10}}}},
    {{5, {7}}, {25, {6, 6}}, {70, {6}, {{kToken, 15}}}},
};

} // namespace

int reworkPrice(int reworked) { return kReworkPrices[std::clamp<int>(reworked, 0, std::ssize(kReworkPrices) - 1)]; }

// The ranges of code are tested from the lowest up: 7 asks for type 7, 12 for itid 2, and 4021 for
// that very goods id.
bool fitsDrawing(int code, int goodsId, int type, int itid) {
    if (code < kFirstTypeCode) return type == code;
    return code < kFirstGoodsCode ? itid == code - kFirstTypeCode : goodsId == code;
}

std::span<const DecomposeOutcome> decomposeOutcomes(int star) {
    if (star < 1 || star > kDecomposeTables) return {};
    return kOutcomes[star - 1];
}
