/*
 * Checks the text helpers: the shared string, the number conversions, the dates and the two kinds
 * of printf-like formatting. The tests need no game and no fixture, and each builds its own input.
 * Most of them press on the edges, such as null texts, zero bytes inside a text, numbers at their
 * limits, texts that are too long and patterns that do not fit their arguments.
 */
#include "core/Bytes.h"
#include "core/Calendar.h"
#include "core/ChessFile.h"
#include "core/NumberText.h"

TEST(DString, SharesTextAndFreesItWithTheLastHandle) {
    DString first("abc");
    {
        DString second = first;
        EXPECT_EQ(second.buf, first.buf);
        EXPECT_EQ(first.buf->refCount, 2);
        second = "other";
        // Here the handle is the only holder of its buffer. Letting go of the old buffer before
        // taking the new one would free the text that is being assigned.
        second.assign(second.buf);
    }
    EXPECT_EQ(first.buf->refCount, 1);
    EXPECT_STREQ(first.getChar(), "abc");
    first.assign(first.buf);
    EXPECT_EQ(first, "abc");
}

TEST(DString, ComparesNullTextsAndReadsBytesInBounds) {
    // A null text and an empty one differ when compared, yet adding to a null text works as if it
    // were empty.
    const DString null(static_cast<const char*>(nullptr));
    EXPECT_TRUE(null == nullptr);
    EXPECT_FALSE(null == "");
    // Three bytes are given, but the text ends at the zero byte, so its length is 1. Reading at 2
    // or at -1 gives '\0' instead of memory outside the text.
    const DString text("a\0c", 3);
    EXPECT_EQ(text.buf->length, 1);
    EXPECT_EQ(text[0], 'a');
    EXPECT_EQ(text[1], '\0');
    EXPECT_EQ(text[2], '\0');
    EXPECT_EQ(text[-1], '\0');
    EXPECT_EQ(null + "x", "x");
    EXPECT_EQ("x" + text + "y", "xay");
}

TEST(DString, SearchesAndChangesCopies) {
    DString text("axbx");
    // This is the buffer of text itself. The comparison with "axbx" further down shows that
    // replace, reverse and substring left it unchanged.
    DStringBuf& buf = *text.buf;
    EXPECT_EQ(buf.indexOf('x'), 1);
    EXPECT_EQ(buf.indexOf('x', 2), 3);
    EXPECT_EQ(buf.indexOf('q'), -1);
    EXPECT_EQ(buf.indexOf(DString("bx")), 2);
    EXPECT_EQ(buf.lastIndexOf('x'), 3);
    EXPECT_EQ(buf.lastIndexOf('x', 2), 1);
    EXPECT_EQ(buf.lastIndexOf(DString("bx")), 2);
    // The second argument is the last place where a match may begin. "bx" begins at 2, so a search
    // back from 1 finds nothing.
    EXPECT_EQ(buf.lastIndexOf(DString("bx"), 1), -1);
    EXPECT_EQ(buf.indexOf(DString("longer than it")), -1);
    EXPECT_TRUE(buf.startsWith("xb", 1));
    EXPECT_FALSE(buf.startsWith("a", -1));
    EXPECT_TRUE(buf.endsWith("bx"));
    EXPECT_FALSE(buf.endsWith("axbxx"));
    EXPECT_EQ(buf.replace('x', 'y'), "ayby");
    EXPECT_EQ(buf.reverse(), "xbxa");
    EXPECT_EQ(buf.substring(1, 3), "xb");
    EXPECT_EQ(text, "axbx");
    // The value is 97 * 31 * 31 + 98 * 31 + 99, from the bytes of "abc".
    EXPECT_EQ(DString("abc").buf->hashCode(), 96354);
    EXPECT_EQ(DString("").buf->hashCode(), 0);
    EXPECT_EQ(DStringBuf::valueOf(-12), "-12");
    EXPECT_EQ(DStringBuf::valueOf('c'), "c");
}

TEST(DString, TrimsSpacesOnly) {
    EXPECT_EQ(DString("  a b  ").buf->trim(), "a b");
    EXPECT_EQ(DString("\ta ").buf->trim(), "\ta");
    EXPECT_TRUE(DString("   ").buf->trim().isEmpty());
    DString same("ab");
    // With nothing to trim, the same buffer is shared instead of copied.
    EXPECT_EQ(same.buf->trim().buf, same.buf);
}

TEST(NumberText, WritesNumbersAndReadsThem) {
    EXPECT_STREQ(IntToString(0), "0");
    EXPECT_STREQ(IntToString(INT32_MIN), "-2147483648");
    EXPECT_STREQ(IntToString_Sign(0), "+0");
    EXPECT_STREQ(IntToString_Sign(-5), "-5");
    EXPECT_STREQ(IntToStringEx(99999), "99999");
    EXPECT_STREQ(IntToStringEx(-123456), "-123456");
    EXPECT_EQ(StringToInt(" 12ab"), 12);
    EXPECT_EQ(StringToInt("ab"), 0);
    // The lowest byte comes first: 01 02 03 84 from offset 1 on is 0x84030201, which is negative
    // as an int. In the same way FE FF is 0xFFFE, or -2 as a short.
    EXPECT_EQ(bytesToInt("x\x01\x02\x03\x84", 1), static_cast<int>(0x84030201));
    EXPECT_EQ(bytesToShort("\xFE\xFF", 0), -2);
    EXPECT_STREQ(bytesToString("ab\0cd", 3).getChar(), "cd");
}

TEST(NumberText, KeepsThreeFormattedTextsAndCutsLongOnes) {
    const std::string one = "1", two = "2", three = "3";
    // All three results are read only after the last call, so none of these calls may write over
    // the result of another.
    const char* texts[] = {ChessSprintf("%s", one), ChessSprintf("%s", two), ChessSprintf("%s", three)};
    EXPECT_EQ(texts[0] + one + texts[1] + texts[2], "1123");
    EXPECT_EQ(std::strlen(ChessSprintf("%s", std::string(250, 'a'))), 199u);
    // One byte is left of the 199, but the character takes three in UTF-8, so it is dropped whole.
    EXPECT_EQ(std::strlen(ChessSprintf("%s", std::string(198, 'a') + "将")), 198u) << "half a character is no text";
    EXPECT_EQ(DString::format("%s", std::string(3000, 'a')).buf->length, 2046);
}

TEST(Calendar, TellsDatesFarAhead) {
    // The cases cover a leap day, which is day 31 + 29 = 60 of its year, a time beyond 32 bits,
    // and a number far too large, which stops at the end of the year 9999. %u counts the days from
    // Monday as 1, so the first case is a Thursday.
    const std::pair<int64_t, const char*> cases[] = {{0, "1970-01-01 00:00:00 4 001"},
                                                     {951'868'799, "2000-02-29 23:59:59 2 060"},
                                                     {4'926'268'800, "2126-02-09 00:00:00 6 040"},
                                                     {INT64_MAX, "9999-12-31 23:59:59 5 365"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(dateText(seconds, "%Y-%m-%d %H:%M:%S %u %j", false), text);
    const time_t now = std::time(nullptr);
    tm parts{};
    localtime_r(&now, &parts);
    // Both sides use the same moment, so an hour that turns during the test does no harm.
    EXPECT_EQ(dateText(now, "%H", true), Fmt("%02d", parts.tm_hour));
}

TEST(NumberText, StampsTheTimeWithFourteenDigits) {
    const std::string stamp = GetNewTimeString();
    EXPECT_EQ(stamp.size(), 14u);
    EXPECT_EQ(stamp.find_first_not_of("0123456789"), std::string::npos);
    EXPECT_EQ(stamp.substr(0, 2), "20");
}

TEST(Fmt, FillsPatterns) {
    EXPECT_EQ(Fmt("%d级 %s", 5, "关羽"), "5级 关羽");
    EXPECT_EQ(Fmt("%02d:%02d", 7, 30), "07:30");
    EXPECT_EQ(Fmt("%.2f%%|%5.1f", 12.345, 2.0f), "12.35%|  2.0");
    EXPECT_EQ(Fmt("%2$s%1$d", 3, "第"), "第3");
    // Sign and width come from the argument's own type as well as from the pattern. A signed char
    // of -1 is ff under %x, not ffffffff, and UINT32_MAX stays positive even under %d.
    EXPECT_EQ(Fmt("%ld %llu %u %x", -1L, UINT64_MAX, -1, static_cast<signed char>(-1)),
              "-1 18446744073709551615 4294967295 ff");
    EXPECT_EQ(Fmt("%d", UINT32_MAX), "4294967295");
    EXPECT_EQ(Fmt("%-4s|%.3s|%c", DString("ab"), std::string("abcd"), 'x'), "ab  |abc|x");
    EXPECT_EQ(Fmt("没有", 1), "没有") << "an argument may be left out";
    EXPECT_EQ(Fmt("提升%d%HP，共5% ", 3), "提升3%HP，共5% ") << "a percent sign alone is text";
    // The string_view carries its length, so the zero byte after the percent sign is part of the
    // pattern. The expected text is split in two because "\03" would be read as a single
    // character.
    EXPECT_EQ(Fmt(std::string_view("%\0%d", 4), 3), std::string_view("%\0"
                                                                     "3",
                                                                     3));
}

TEST(Fmt, ShowsPatternsThatDoNotFitAsTheyStand) {
    // Each pattern has a part that the single number 7 cannot fill, or a width or precision that
    // is refused. One such part leaves the whole pattern as it is: "%d%d" does not become "7%d".
    for (const char* pattern : {"%s", "%n", "%d%d", "%d %s", "%f", "%*d", "%9999d", "%.9999d", "%2$d", "%p", "a%hhn"})
        EXPECT_EQ(Fmt(pattern, 7), pattern);
    EXPECT_EQ(Fmt("%d", "text"), "%d");
    EXPECT_EQ(Fmt("%d", 1.5), "%d");
    EXPECT_EQ(Fmt("%s"), "%s");
}
