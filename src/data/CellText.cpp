/*
 * Cell texts are read with two tools: NumberList walks a list number by number, and eachPiece cuts
 * a text at its separators. The parsers put what these deliver into maps, a vector or plain
 * arrays. Grouped texts are first cut at "|", then each group is walked as a list of its own, so a
 * bad group does not shift the next.
 */
#include "data/CellText.h"

namespace {

// Steps through a number list. The step is the length that the number has in its
// shortest form plus one, whatever characters really stand there.
class NumberList {
public:
    explicit NumberList(std::string_view text) : text(text) {}

    bool next(int& value) {
        if (place >= text.size()) return false;
        value = numberAt(place);
        // The step follows from the value, not from the characters read: in "007,5" the first 7
        // moves place from 0 to 2, where the 7 is met again, so the list is 7, 7, 5. It is at
        // least 2, so the walk ends on any text.
        place += CellText::GetNumDigit(value) + 1;
        return true;
    }

private:
    // Leaves place alone, so skipped blanks do not lengthen the step: "1, 2, 3" gives 1, 2, 0, 3.
    // Where no digit stands, the number is 0.
    int numberAt(size_t at) const {
        while (at < text.size() && (text[at] == ' ' || (text[at] >= '\t' && text[at] <= '\r'))) ++at;
        bool negative = false;
        if (at < text.size() && (text[at] == '-' || text[at] == '+')) negative = text[at++] == '-';
        // Cut to INT32_MAX after each digit, the 64-bit sum cannot overflow, and it still fits an
        // int once negated.
        int64_t number = 0;
        for (; at < text.size() && text[at] >= '0' && text[at] <= '9'; ++at)
            number = std::min<int64_t>(number * 10 + (text[at] - '0'), INT32_MAX);
        return static_cast<int>(negative ? -number : number);
    }

    std::string_view text;
    size_t place = 0;
};

size_t countNumbers(std::string_view text) {
    size_t count = 0;
    NumberList list(text);
    for (int value; list.next(value);) ++count;
    return count;
}

// Hands over each piece between separators that is not empty.
template <class Take>
void eachPiece(std::string_view text, char separator, Take take) {
    while (!text.empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        if (end) take(text.substr(0, end));
        // Without a further separator end is the whole length, and end + 1 would be one too many
        // to remove.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

} // namespace

int CellText::GetNumDigit(int number) {
    // The sign counts as a character: -15 starts at 2, and one division that leaves -1 makes it 3.
    int digits = number < 0 ? 2 : 1;
    while (number /= 10) ++digits;
    return digits;
}

IntMap CellText::getSeidData(std::string_view text, bool emptyIfZero) {
    IntMap result;
    int count = 0;
    result.reserve(countNumbers(text));
    NumberList list(text);
    for (int value; list.next(value);) result.slot(count++) = value;
    if (emptyIfZero && count == 1 && result[0] == 0) result.clear();
    return result;
}

IntMap CellText::getMapData(std::string_view text, bool emptyIfZero) {
    IntMap result;
    NumberList list(text);
    int count = 0;
    // A repeated value keeps its last position: "5,3,5" gives 5 the position 3 and 3 the position
    // 2.
    for (int value; list.next(value);) result.slot(value) = ++count;
    if (emptyIfZero && count == 1 && result.count(0)) result.clear();
    return result;
}

// Once counting has begun, zeros count too: "0,0,4,0,7" gives 4 to 1, 0 to 2 and 7 to 3.
IntMap CellText::getNonZeroData(std::string_view text) {
    IntMap result;
    NumberList list(text);
    int count = 0;
    for (int value; list.next(value);)
        if (count || value > 0) result.slot(value) = ++count;
    return result;
}

IntMap CellText::getGoodsMapData(std::string_view text) {
    IntMap result;
    eachPiece(text, '|', [&](std::string_view group) {
        NumberList list(group);
        int goods = 0, amount = 0, surplus = 0;
        // The third read has to fail, so "7" and "7,1,2" are both left out.
        if (list.next(goods) && list.next(amount) && !list.next(surplus)) result.slot(goods) = amount;
    });
    return result;
}

GroupMap CellText::getMapJsonData(std::string_view text) {
    GroupMap result;
    eachPiece(text, '|',
              [&](std::string_view group) { result.slot(static_cast<int>(result.size())) = getSeidData(group); });
    return result;
}

IntMap CellText::getDropGoodsSort(std::string_view text) {
    IntMap result;
    for (const auto& [place, piece] : getStringMap(text, '|')) result.slot(place) = getSeidData(piece)[0];
    return result;
}

TextMap CellText::getStringMap(std::string_view text, char separator) {
    TextMap result;
    eachPiece(text, separator, [&](std::string_view piece) { result.slot(static_cast<int>(result.size())) = piece; });
    return result;
}

std::vector<int> CellText::getNumbers(std::string_view text) {
    std::vector<int> result;
    NumberList list(text);
    for (int value; list.next(value);) result.push_back(value);
    return result;
}

// The array is made with new[] even for an empty text, so the caller has to delete[] it in either
// case.
int CellText::getjson_stringeffect(int** values, std::string_view text) {
    const std::vector<int> numbers = getNumbers(text);
    *values = new int[numbers.size()];
    std::copy(numbers.begin(), numbers.end(), *values);
    return static_cast<int>(numbers.size());
}

void CellText::GetSeidData(std::string_view text, int16_t& count, int*& values) {
    count = static_cast<int16_t>(getjson_stringeffect(&values, text));
}

void CellText::ArrGetJsonInfo(int* values, std::string_view text, int most) {
    NumberList list(text);
    // Places behind the last number read keep what they held.
    for (int count = 0, value; count < most && list.next(value); ++count) values[count] = value;
}
