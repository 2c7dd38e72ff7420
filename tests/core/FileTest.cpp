/*
 * Checks how file names become paths, how files are read, written and removed with encryption on
 * and off, and how fonts and texts are loaded from them. The fixture gives each test its folders,
 * and ship places a file among the shipped ones. The EncryptResource switch decides whether game
 * files are expected as containers. The text tests must reload the dictionaries after changing
 * them, because LL answers from what it loaded before.
 */
#include <sys/resource.h>

#include <csignal>

#include "core/ChessFile.h"
#include "core/DMemoryWriter.h"
#include "core/DPixelFont.h"
#include "core/NumberText.h"
#include "core/SecretFile.h"
#include "core/Texts.h"
#include "tests/core/GameFiles.h"

namespace {

// What a reader returned, or "null".
std::string take(char* block, unsigned long length) {
    if (!block) return "null";
    // Readers put a zero behind the content without counting it in the length, so that a block can
    // also be used as a C string.
    EXPECT_EQ(block[length], '\0');
    const std::string result(block, length);
    ChessFree(block);
    return result;
}

std::string read(const char* name, int writable, int kind) {
    unsigned long length = 0;
    // A statement of its own: within one call to take, the length might be evaluated before the
    // reader has set it.
    char* block = ChessReadFile(name, writable, kind, &length);
    return take(block, length);
}

class ChessFiles : public GameFiles {};

} // namespace

TEST_F(ChessFiles, NamesResolveByTheirKind) {
    const std::string own = FileUtils::getInstance()->getWritablePath();
    // Shipped files get a folder by their kind: 1 is globalres, 2 is Animation, 0 is the game
    // path. A leading slash is dropped and means no folder. With writable set, the kind does not
    // matter and the name is appended as it stands, slash included.
    const struct {
        const char* name;
        int writable, kind;
        std::string path;
    } cases[] = {
        {"/function.txt", 0, 1, "function.txt"}, {"strings.xml", 0, 1, "globalres/strings.xml"},
        {"run.ani", 0, 2, "Animation/run.ani"},  {"a.json", 0, 0, "game/a.json"},
        {"login.dat", 1, 0, own + "login.dat"},  {"/login.dat", 1, 1, own + "/login.dat"},
    };
    for (const auto& c : cases) EXPECT_EQ(getRespath(c.name, c.writable, c.kind), c.path);
    const std::string longName(500, 'n');
    EXPECT_EQ(getRespath(longName.c_str(), 0, 0), "game/" + longName);
    funConst->GamePath = "";
    EXPECT_STREQ(getRespath("a.json", 0, 0), "a.json") << "never at the root of the disk";
}

TEST_F(ChessFiles, SharedStorageIsReadForTestersOnly) {
    EXPECT_STREQ(getRespath("/function.txt", 0, 0), "function.txt");
    GameSettings::getInstance().set("readSharedStorage", true);
    EXPECT_STREQ(getRespath("/function.txt", 0, 0), "/sdcard/kelvo/Resources/function.txt");
    EXPECT_STREQ(getRespath("a.json", 0, 0), "/sdcard/kelvo/Resources/game/a.json");
    // Once the shipped file exists it wins over shared storage, which serves as a fallback.
    ship("game/a.json", "{}");
    EXPECT_STREQ(getRespath("a.json", 0, 0), "game/a.json");
    // The settings are a single instance that outlives this test, so the switch is put back.
    GameSettings::getInstance().set("readSharedStorage", false);
}

TEST_F(ChessFiles, SwitchDecidesBetweenPlainFilesAndContainers) {
    ship("game/plain.json", "{\"a\": \"plain text, long enough for a container\"}");
    ship("globalres/plain.json", "plain");
    // With the switch off a missing file reads as empty; with it on, missing and plain files both
    // give null. Kind 1 is read plainly in either case.
    EXPECT_EQ(read("plain.json", 0, 0).size(), 48u);
    EXPECT_EQ(read("missing.json", 0, 0), "");

    SecretFile secret;
    int length = 0;
    secret.setCodeSecret(1);
    char* container = secret.encryptData("secret", 6, &length);
    ship("game/secret.json", std::string(container, length));
    ChessFree(container);
    funConst->EncryptResource = true;
    EXPECT_EQ(read("secret.json", 0, 0), "secret");
    EXPECT_EQ(read("plain.json", 0, 0), "null");
    EXPECT_EQ(read("missing.json", 0, 0), "null");
    EXPECT_EQ(read("plain.json", 0, 1), "plain");
}

TEST_F(ChessFiles, WrittenFilesReadBack) {
    // A zero byte and a byte above 127 show that the length counts and not a terminator.
    const std::string content("a\0b\xFF", 4);
    for (const bool encrypt : {false, true}) {
        funConst->EncryptResource = encrypt;
        EXPECT_TRUE(ChessWriteFile("login.dat", content.data(), static_cast<int>(content.size())));
        EXPECT_EQ(read("login.dat", 1, 0), content);
        unsigned long length = 0;
        char* stored = ChessDirectReadFile("login.dat", 1, 0, &length);
        // The direct read does not decrypt, so it matches the content just when encryption is off.
        EXPECT_EQ(take(stored, length) == content, !encrypt);
        EXPECT_EQ(ChessRemoveFile("login.dat"), 0);
        EXPECT_NE(ChessRemoveFile("login.dat"), 0);
    }
}

TEST_F(ChessFiles, ARemovedPatchGivesWayToTheShippedFile) {
    ship("game/a.json", "shipped");
    FileUtils::getInstance()->setSearchPaths({(root / "own/patch").string()});
    // The folder has to exist first, because ChessWriteFile makes none and would fail.
    ChessFile::createDirectory((root / "own/patch/game").c_str());
    ASSERT_TRUE(ChessWriteFile("patch/game/a.json", "patched", 7));
    EXPECT_EQ(read("a.json", 0, 0), "patched");
    EXPECT_EQ(ChessRemoveFile("patch/game/a.json"), 0);
    // A remembered path to the removed patch would make this read come back without the shipped
    // text.
    EXPECT_EQ(read("a.json", 0, 0), "shipped");
}

TEST_F(ChessFiles, AFailedWriteIsReportedAndKeepsTheOldFile) {
    const std::string large(100000, 'x');
    for (const bool encrypt : {false, true}) {
        funConst->EncryptResource = encrypt;
        ASSERT_TRUE(ChessWriteFile("login.dat", "old", 3));
        // A disk that takes no more than some bytes of the new file.
        rlimit before{};
        getrlimit(RLIMIT_FSIZE, &before);
        // Just the soft limit is lowered. A process without privileges could not raise the hard
        // limit again.
        const rlimit small{1000, before.rlim_max};
        // Going over the limit sends SIGXFSZ, which ends the process by default. Ignored, it lets
        // the write fail with an error that ChessWriteFile can report.
        const auto handler = std::signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &small);
        const bool written = ChessWriteFile("login.dat", large.data(), static_cast<int>(large.size()));
        // Limit and handler are restored before the checks, so that neither affects the files
        // written after this.
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handler);
        EXPECT_FALSE(written);
        EXPECT_EQ(read("login.dat", 1, 0), "old");
        EXPECT_FALSE(ChessWriteFile("no/such/folder.dat", "new", 3));
    }
}

TEST_F(ChessFiles, FoldersAreMadeWithTheirParents) {
    const std::string deep = (root / "own/a/b/c").string();
    ChessFile::createDirectory(deep.c_str());
    EXPECT_TRUE(ChessFile::isDirectoryExist(deep.c_str()));
    EXPECT_EQ(ChessFile::findParentDir(deep.c_str()), (root / "own/a/b").c_str());
    EXPECT_EQ(ChessFile::findParentDir("a\\b"), "a");
    EXPECT_EQ(ChessFile::findParentDir("plain"), "plain");

    ChessFile file;
    EXPECT_EQ(file.write("x", 1), 0);
    EXPECT_TRUE(file.openWrite((deep + "/f").c_str()));
    // Three bytes give 1, so the result is not a number of bytes; without an open file it is 0.
    EXPECT_EQ(file.write("xyz", 3), 1);
    file.close();
    EXPECT_EQ(std::filesystem::file_size(deep + "/f"), 3u);
    EXPECT_FALSE(file.openWrite((root / "no/f").c_str()));
}

TEST_F(ChessFiles, BlocksAreZeroedAndRounded) {
    char* block = static_cast<char*>(ChessAlloc(13));
    // Reading 16 bytes from a request for 13 is valid because the size is rounded up.
    EXPECT_EQ(std::string(block, 16), std::string(16, '\0'));
    ChessFree(block);
    ChessFree(nullptr);
    char* copy = GetConstStr("text");
    EXPECT_STREQ(copy, "text");
    ChessFree(copy);
    EXPECT_EQ(GetConstStr(nullptr), nullptr);
}

TEST_F(ChessFiles, PixelFontsAreReadAsFarAsTheyGo) {
    DMemoryWriter out;
    out.writeCharArray("FONT", 4);
    out.writeInt(1);
    char name[32] = "song";
    out.writeCharArray(name, sizeof name);
    for (const int value : {2, 12, 0, 2}) out.writeInt(value); // rows, size, third, count
    for (const short value : std::initializer_list<short>{'a', 9, 'c', 3}) out.writeShort(value);
    out.writeCharArray("\x80\x00\x01\x80\xE0\xA0", 6);
    // The file has 4 + 4 + 32 + 16 = 56 bytes of header, 8 for two pairs of character and width,
    // and 6 of bits. A row takes whole bytes: width 9 needs 2, so two rows of 'a' take 4 bytes,
    // and 'c' with width 3 takes 2.
    const std::string whole(out.data, out.length);

    ship("globalres/song.font", whole);
    DPixelFont font;
    ASSERT_TRUE(font.loadGlobalFile("song.font"));
    EXPECT_STREQ(font.name, "song");
    EXPECT_EQ(font.size, 12);
    ASSERT_NE(font.findGlyphItem('c'), nullptr);
    EXPECT_EQ(font.findGlyphItem('c')->bits, "\xE0\xA0");
    EXPECT_EQ(font.findGlyphItem('a')->bits.size(), 4u);
    EXPECT_EQ(font.findGlyphItem('b'), nullptr);

    for (size_t size = 0; size < whole.size(); ++size) {
        ship("globalres/cut.font", whole.substr(0, size));
        EXPECT_FALSE(DPixelFont().loadGlobalFile("cut.font")) << size;
    }
    std::string huge = whole;
    // Offset 52 holds the glyph count, the last int of the header. It now claims far more glyphs
    // than the file has.
    huge.replace(52, 4, "\xFF\xFF\xFF\x7F");
    ship("globalres/huge.font", huge);
    EXPECT_FALSE(DPixelFont().loadGlobalFile("huge.font"));
    EXPECT_EQ(GUI_GetPixelFont(0), nullptr);
    EXPECT_EQ(GUI_GetPixelFont(15), nullptr);
    EXPECT_EQ(GUI_GetPixelFont(-1), nullptr);
}

namespace {

class Texts : public GameFiles {
protected:
    void SetUp() override {
        GameFiles::SetUp();
        std::map<std::string, std::string> numerals{
            {"cnwan", "万"}, {"cnqian", "千"}, {"cnbai", "百"}, {"cnshi", "十"}};
        const char* digits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
        for (int i = 0; i < 10; ++i) numerals["cn" + std::to_string(i)] = digits[i];
        numerals["xitongshijian"] = "%d月%d日 %02d:%02d";
        shipTexts("strings.xml", numerals);
        // The repeated cnwan must lose against the one in strings.xml.
        shipTexts("strings1.xml", {{"cnwan", "later"}, {"queding", "确定"}});
        LL("", true);
    }
    void TearDown() override {
        GameFiles::TearDown();
        // The reload follows the base, so that it reads what is there after the cleanup and drops
        // the texts of this test.
        LL("", true);
    }
};

} // namespace

TEST_F(Texts, AreFoundInBothDictionaries) {
    EXPECT_STREQ(LL("cnwan"), "万");
    EXPECT_STREQ(LL("queding"), "确定");
    EXPECT_STREQ(LL("missing"), "");
    shipTexts("strings.xml", {{"cnwan", "萬"}});
    EXPECT_STREQ(LL("cnwan"), "万");
    // The last argument asks for null instead of an empty string when a text is missing. The call
    // also reloads, which makes the new character visible below.
    EXPECT_EQ(LL("", true, false), nullptr);
    EXPECT_STREQ(LL("cnwan"), "萬");
    EXPECT_STREQ(LL("cnbai"), "");
}

TEST_F(Texts, WriteChineseNumbers) {
    // Skipped places within a number give a single zero, so 1005 has one for two empty places,
    // while zeros at the end are silent. Tens keep their one: 15 is written as one ten five.
    const std::map<int, std::string> cases{{0, "零"},
                                           {7, "七"},
                                           {15, "一十五"},
                                           {20, "二十"},
                                           {105, "一百零五"},
                                           {110, "一百一十"},
                                           {1005, "一千零五"},
                                           {1050, "一千零五十"},
                                           {10000, "一万"},
                                           {10500, "一万零五百"},
                                           {99999, "九万九千九百九十九"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(IntToCN(value), text) << value;
    EXPECT_EQ(IntToCN(-3), nullptr);
    EXPECT_STREQ(IntToStringEx(99999), "99999");
    EXPECT_STREQ(IntToStringEx(100000), "10万");
    // From 100000 on the value is divided by 10000 and the rest is cut: 4294967295 gives 429496.
    EXPECT_STREQ(UIntToStringEx(4294967295u), "429496万");
    EXPECT_STREQ(UIntToStringEx(5), "5");
}

TEST_F(Texts, AClockTextThatDoesNotFitIsShownAsItStands) {
    EXPECT_TRUE(std::string(getTimeString()).find("月") != std::string::npos);
    EXPECT_EQ(std::string(getTimeString()).find('%'), std::string::npos);
    shipTexts("strings.xml", {{"xitongshijian", "%d %s %n"}});
    LL("", true);
    // The clock fills in numbers. Here %s would take one for an address and %n would write through
    // one, so the text is returned unformatted.
    EXPECT_STREQ(getTimeString(), "%d %s %n");
}
