// The texts in table cells: lists of whole numbers in their shortest form, each
// followed by exactly one separator of any kind, and "|" between groups.
#pragma once

#include "data/TableMap.h"

// The parsers of cell texts. None of them fails: odd text gives odd numbers.
class CellText {
public:
    // Characters of a number in its shortest decimal form.
    static int GetNumDigit(int number);

    // Position (from 0) to value. emptyIfZero: a lone 0 means no value at all.
    static IntMap getSeidData(std::string_view text, bool emptyIfZero = false);
    // Value to position (from 1): a set that remembers its order.
    static IntMap getMapData(std::string_view text, bool emptyIfZero = false);
    // The same, but what stands before the first positive value does not count.
    static IntMap getNonZeroData(std::string_view text);
    // Goods id to amount, from groups of exactly two numbers.
    static IntMap getGoodsMapData(std::string_view text);
    // Group (from 0) to its numbers by position.
    static GroupMap getMapJsonData(std::string_view text);
    // Group (from 0) to its first number.
    static IntMap getDropGoodsSort(std::string_view text);
    // Position (from 0) to piece; empty pieces take no position.
    static TextMap getStringMap(std::string_view text, char separator);

    static std::vector<int> getNumbers(std::string_view text);
    // The same list for callers that own plain arrays: the new array is theirs.
    static int getjson_stringeffect(int** values, std::string_view text);
    static void GetSeidData(std::string_view text, int16_t& count, int*& values);
    static void ArrGetJsonInfo(int* values, std::string_view text, int most);
};
