/*
 * Checks the file layer against a folder on disk, and the text formats beside it. Search paths are
 * tried in order, a write either replaces the old file completely or leaves it alone, and damaged
 * settings, base64 or property lists give defaults or empty values rather than partial ones. The
 * file utilities and the settings are shared instances, so what a test leaves in them lasts beyond
 * it.
 */
#include "TestFolder.h"

#include <csignal>
#include <sys/resource.h>
#include <sys/stat.h>

class Files : public testing::Test {
protected:
    // Search paths and root belong to the shared instance and would lead later tests astray.
    void TearDown() override {
        files->setSearchPaths({""});
        files->setResourceRoot("");
    }
    FileUtils* files = FileUtils::getInstance();
    TestFolder folder;
};

TEST_F(Files, SearchPathsDecideWhichFileIsMeant) {
    files->createDirectory(folder / "root/shipped/");
    files->createDirectory(folder / "patch");
    folder.write("root/a.txt", "root");
    folder.write("root/shipped/a.txt", "shipped");
    folder.write("root/shipped/b.txt", "b");
    files->setResourceRoot(folder / "root");
    EXPECT_EQ(files->getStringFromFile("a.txt"), "root");
    files->addSearchPath("shipped", true);
    EXPECT_EQ(files->getStringFromFile("a.txt"), "shipped");
    // Goes to the front, but holds no a.txt yet, so the search falls through to shipped.
    files->addSearchPath(folder / "patch", true);
    EXPECT_EQ(files->getStringFromFile("a.txt"), "shipped");

    // A new file counts at once.
    folder.write("patch/a.txt", "patched");
    EXPECT_EQ(files->getStringFromFile("a.txt"), "patched");
    files->removeDirectory(folder / "patch");
    EXPECT_EQ(files->getStringFromFile("a.txt"), "shipped");

    EXPECT_EQ(files->getFileSize("b.txt"), 1);
    EXPECT_EQ(files->getFileSize("none.txt"), -1);
    EXPECT_FALSE(files->isFileExist("shipped"));
    EXPECT_TRUE(files->isDirectoryExist("shipped"));
    std::string content = "old";
    EXPECT_FALSE(files->readFile("none.txt", &content));
    // A failed read empties the target, so no caller goes on with the old content.
    EXPECT_EQ(content, "");
}

TEST_F(Files, AreWrittenWholeOrNotAtAll) {
    folder.write("save", "old");
    chmod((folder / "save").c_str(), 0600);
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Exceeding the limit raises SIGXFSZ, which by default ends the process; when it is ignored,
    // the write just returns an error.
    signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit drops, to 4096 bytes, so it can be raised again afterwards. Writing
    // 10000 bytes then fails partway, much as on a full disk.
    const rlimit small{4096, before.rlim_max};
    const std::string large(10000, 'x');
    setrlimit(RLIMIT_FSIZE, &small);
    const bool written = files->writeFile(folder / "save", large.data(), large.size());
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_FALSE(written);
    EXPECT_EQ(files->getStringFromFile(folder / "save"), "old");
    // A half-written helper file must not stay behind either.
    EXPECT_EQ(files->listFiles(folder.path), std::vector<std::string>{"save"});

    EXPECT_TRUE(files->writeFile(folder / "save", large.data(), large.size()));
    EXPECT_EQ(files->getStringFromFile(folder / "save"), large);
    struct stat info;
    stat((folder / "save").c_str(), &info);
    EXPECT_EQ(info.st_mode & 0777, 0600u);
    EXPECT_FALSE(files->writeFile(folder / "none/save", "x", 1));
    EXPECT_FALSE(files->writeFile(folder.path, "x", 1));
}

TEST_F(Files, SettingsSurviveARestartAndDamage) {
    UserDefault* settings = UserDefault::getInstance();
    settings->reload();
    settings->setIntegerForKey("level", -7);
    settings->setBoolForKey("sound", false);
    settings->setStringForKey("name", "关羽\n\"云长\"");
    settings->setFloatForKey("volume", 0.1f);
    settings->setStringForKey("gone", "x");
    settings->deleteValueForKey("gone");
    EXPECT_TRUE(settings->flush());
    // Stands in for a restart by reading back what flush() wrote. The defaults passed below differ
    // from the stored values, so a lost key shows.
    settings->reload();
    EXPECT_EQ(settings->getIntegerForKey("level", 3), -7);
    EXPECT_EQ(settings->getStringForKey("level"), "-7");
    EXPECT_FALSE(settings->getBoolForKey("sound", true));
    EXPECT_EQ(settings->getStringForKey("name"), "关羽\n\"云长\"");
    EXPECT_EQ(settings->getFloatForKey("volume"), 0.1f);
    EXPECT_EQ(settings->getStringForKey("gone", "none"), "none");

    LogLines log;
    // An object cut short, valid JSON that is no object, and nesting 100000 deep, which would
    // overflow the stack of a parser that recurses without limit.
    for (const std::string& damaged : {std::string("{\"level\": "), std::string("[1]"), std::string(100000, '[')}) {
        folder.write("UserDefault.json", damaged);
        settings->reload();
        EXPECT_EQ(settings->getIntegerForKey("level", 3), 3);
    }
    EXPECT_EQ(log.lines.size(), 3u);
}

TEST(Encoding, GoesBothWaysAndRefusesDamage) {
    // The last row reaches the two special letters: 00 FF FE splits into the 6-bit values 0, 15,
    // 63 and 62, that is A, P, / and +. Its length is given because the bytes start with a zero.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {std::string("\0\xFF\xFE", 3), "AP/+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(base64Encode(bytes), text);
        EXPECT_EQ(base64Decode(text), bytes);
    }
    EXPECT_EQ(base64Decode("YW\n Jj"), "abc");
    for (const char* damaged : {"Y", "YQ=", "YQ==YQ==", "Y*Jj", "YWJj="})
        EXPECT_EQ(base64Decode(damaged), "") << damaged;

    EXPECT_EQ(percentEncode("a-b c&关"), "a-b%20c%26%E5%85%B3");
    // Lower-case hex is accepted, + stays a plus, and %zz and the cut-off %4 pass through
    // unchanged.
    EXPECT_EQ(percentDecode("a-b%20c%26%E5%85%b3+%zz%4"), "a-b c&关+%zz%4");
}

TEST(PropertyList, ReadsEveryKindOfValue) {
    const char* xml = R"(<?xml version="1.0"?><!DOCTYPE plist PUBLIC "-//x" "http://x/y.dtd">
        <plist version="1.0"><dict><!-- a <remark> --><key>n</key><integer>-12</integer><key>r</key><real>1.5</real>
        <key>s</key><string>a &lt;&amp;&#x5173; <![CDATA[<b>&]]></string><key>e</key><string/>
        <key>t</key><true/><key>f</key><false></false><key>d</key><data> YWJj </data>
        <key>a</key><array><dict/><string>x</string><array/></array></dict></plist>)";
    const Json::Value list = PropertyList::parse(xml);
    EXPECT_EQ(list["n"], Json::Value(-12));
    EXPECT_EQ(list["r"], Json::Value(1.5));
    EXPECT_EQ(list["s"], Json::Value("a <&关 <b>&"));
    EXPECT_EQ(list["e"], Json::Value(""));
    EXPECT_EQ(list["t"], Json::Value(true));
    EXPECT_EQ(list["f"], Json::Value(false));
    EXPECT_EQ(list["d"], Json::Value("abc"));
    EXPECT_EQ(list["a"].size(), 3u);

    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<array>";
    const std::string damaged[] = {"",
                                   "<plist>",
                                   "<plist><dict><key>a</key></dict></plist>",
                                   "<plist><dict><string>a</string></dict></plist>",
                                   "<plist><integer>x</integer></plist>",
                                   "<plist><string>&evil;</string></plist>",
                                   "<plist><array>",
                                   deep,
                                   "<plist><data>*</data></plist>",
                                   "<plist><string>a</plist>"};
    for (const std::string& text : damaged) {
        // Starts as true, so only parse() itself can make the check below pass.
        bool valid = true;
        // The deepest text is 700000 characters long, so messages show just the first 80.
        EXPECT_TRUE(PropertyList::parse(text, &valid).isNull()) << text.substr(0, 80);
        EXPECT_FALSE(valid) << text.substr(0, 80);
    }
}
