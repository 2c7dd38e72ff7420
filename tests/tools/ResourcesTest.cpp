/*
 * Runs the vxresources program as a child process on throwaway source trees and checks its exit
 * status, its messages and the files it leaves. The suite first builds one game folder from an
 * empty source tree; a test then starts from hard links to it. From there a test writes sources,
 * runs the tool and reads results back through the helpers, with all paths relative to the test's
 * root. A test may run the tool several times on the same root, since part of what is checked is
 * how a later run treats the outputs of an earlier one.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <SDL_image.h>
#include <SDL_mixer.h>
#include <SDL_ttf.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// Runs the resource tool on a small source tree of the test's own.
class ResourcesTest : public testing::Test {
protected:
    // The fonts are large and always the same: made once, and linked from there.
    static void SetUpTestSuite() {
        fs::create_directories(seed / "resources/common");
        // std::system gives the raw wait status, which is 0 only if the command ran and exited
        // with 0. Only the standard output is thrown away, so complaints on stderr still reach the
        // test log.
        ASSERT_EQ(
            std::system((tool() + ' ' + (seed / "resources").string() + ' ' + (seed / "game").string() + " >/dev/null")
                            .c_str()),
            0);
    }
    static void TearDownTestSuite() { fs::remove_all(seed); }

    ResourcesTest() {
        fs::create_directories(root / "resources/common");
        // Hard links spare copying the fonts, but they share their content with the seed: writing
        // into a linked file in place would change it for later tests too. Links need a single
        // file system, which holds as both folders lie in the temporary directory.
        fs::copy(seed / "game", root / "game", fs::copy_options::recursive | fs::copy_options::create_hard_links);
    }
    // Runs even when an ASSERT has left the test early. The next test in this process uses the
    // same path, and fs::copy refuses files that already exist, so nothing may stay behind.
    ~ResourcesTest() override { fs::remove_all(root); }

    // The link names the running test binary, so the tool is looked for beside it, whatever the
    // working directory is.
    static std::string tool() { return fs::read_symlink("/proc/self/exe").parent_path() / "vxresources"; }

    // Creates missing folders and replaces a file that exists. The stream is a temporary, so the
    // text is flushed and closed before the next statement can start the tool.
    void write(const std::string& name, const std::string& text) {
        fs::create_directories((root / name).parent_path());
        std::ofstream(root / name) << text;
    }

    // A file that cannot be opened reads as an empty string, so comparing with "" does not tell a
    // missing file from an empty one.
    std::string read(const std::string& name) {
        std::ostringstream text;
        text << std::ifstream(root / name).rdbuf();
        return text.str();
    }

    // The exit status; what the tool printed stands in `printed`.
    int run(const std::string& arguments = "resources game") {
        // The command changes into the root first, so the arguments and the file `printed` are
        // relative to it. Both output streams go into that file, which a further run overwrites.
        const int status =
            std::system(("cd " + root.string() + " && " + tool() + ' ' + arguments + " >printed 2>&1").c_str());
        printed = read("printed");
        // The wait status packs the exit code into its higher byte: an exit with 1 arrives as 256
        // and becomes 1 here.
        return WEXITSTATUS(status);
    }

    // Reads a joined table from the output tree. A missing or malformed file makes the extraction
    // throw, which fails the test.
    Json::Value table(const std::string& name) {
        Json::Value value;
        std::istringstream(read("game/game/json/" + name)) >> value;
        return value;
    }

    // The process id keeps test processes that run at the same time apart. The seed is static
    // because the suite's set-up needs it before any test object exists.
    static inline const fs::path seed = fs::temp_directory_path() / ("vxresources-seed-" + std::to_string(getpid()));
    const fs::path root = fs::temp_directory_path() / ("vxresources-" + std::to_string(getpid()));
    std::string printed;
};

TEST_F(ResourcesTest, JoinsTheFeaturesTablesAndTexts) {
    // Feature b is written before a, yet the entries of a must come first: ids 1 and 2, then 3 at
    // index 2.
    write("resources/b/json/goods.json", R"([{"id": 3}])");
    write("resources/a/json/goods.json", R"([{"id": 1, "name": "剑"}, {"id": 2}])");
    write("resources/a/json/open.json", R"({"list": [1], "x": 1})");
    // This number is 2^53 + 1, which a double cannot hold; passed through one it would come back
    // as 9007199254740992. The lists under the shared key are appended, [1] and [2] giving two
    // elements.
    write("resources/b/json/open.json", R"({"list": [2], "y": 9007199254740993})");
    // The doubled backslash puts the two characters \n into the file, so the last line is one
    // entry whose text contains "second = line" after a line break, not a further key. The key
    // queding stands in both features with the same text, which is accepted.
    write("resources/a/strings.txt", "queding = 确定\n# a remark\nhint = a < b & c\\nsecond = line");
    write("resources/b/strings.txt", "queding = 确定\n");
    write("resources/a/files/settings.json", R"({"host": "x"})");
    write("resources/b/files/settings.json", R"({"salt": "y"})");
    ASSERT_EQ(run(), 0) << printed;

    const Json::Value goods = table("goods.json");
    ASSERT_EQ(goods.size(), 3u);
    EXPECT_EQ(goods[0]["name"], "剑");
    EXPECT_EQ(goods[2]["id"], 3);
    EXPECT_EQ(table("open.json")["list"].size(), 2u);
    EXPECT_EQ(table("open.json")["y"].asInt64(), 9007199254740993);
    EXPECT_NE(
        read("game/globalres/strings.xml").find("<key>hint</key><string>a &lt; b &amp; c\nsecond = line</string>"),
        std::string::npos);
    // Objects of the same name below files/ are merged as well, and written without spaces and
    // with a closing line break.
    EXPECT_EQ(read("game/settings.json"), "{\"host\":\"x\",\"salt\":\"y\"}\n");
}

TEST_F(ResourcesTest, FontsStandAloneAndHoldSimplifiedChinese) {
    ASSERT_EQ(run(), 0) << printed;
    ASSERT_EQ(TTF_Init(), 0);
    for (const char* const name : {"SourceHanSansCN-Regular.ttf", "simhei.ttf", "FZKTJW.TTF"}) {
        TTF_Font* const font = TTF_OpenFont((root / "game/globalres/fonts" / name).c_str(), 20);
        ASSERT_NE(font, nullptr) << name << ": " << TTF_GetError();
        // The function returns the glyph's index, 0 if the font lacks it. The three characters are
        // simplified forms, so a font with traditional ones alone would fail; the digit stands for
        // the Latin part.
        for (const Uint16 letter : {u'国', u'战', u'龙', u'1'}) EXPECT_NE(TTF_GlyphIsProvided(font, letter), 0) << name;
        TTF_CloseFont(font);
    }
    TTF_Quit();
}

TEST_F(ResourcesTest, NamesFileAndLineOfEachFault) {
    // These two files are fine by themselves. They become faults once feature b adds an object
    // where a has a list, and a second once.dat.
    write("resources/a/json/shape.json", "[]");
    write("resources/a/files/once.dat", "x");
    const struct {
        const char* file;
        const char* text;
        std::vector<const char*> messages;
    } faults[] = {
        {"a/json/t.json", "[\n{\"id\": 1},\n{\"id\" 2}\n]", {"a/json/t.json:3:"}},
        {"a/json/twice.json", "[{\"id\": 1, \"id\": 2}]", {"a/json/twice.json:1:"}},
        {"b/json/shape.json", "{}", {"b/json/shape.json: "}},
        {"a/strings.txt",
         "fine = text\nno text\ntwice = one\ntwice = two",
         {"a/strings.txt:2: ", "a/strings.txt:4: twice"}},
        {"b/files/once.dat", "x", {"once.dat is made twice"}},
        {"a/pictures.txt",
         "# list\na.png panel 10\nb.png nothing 10 10\nc.png panel 10 10 colour red\nd{1..3}.png button 10 10 text "
         "{a,b}",
         {"a/pictures.txt:2: expected", "a/pictures.txt:3: there is no kind",
          "a/pictures.txt:4: this kind has no option", "a/pictures.txt:5: \"{a,b}\" has too few"}},
        {"a/maps/7.txt", "..T\n#?.", {"a/maps/7.txt:2: no terrain"}},
        {"a/maps/8.txt", "..T\n#.", {"a/maps/8.txt:2: the row"}},
    };
    for (const auto& fault : faults) write(std::string("resources/") + fault.file, fault.text);
    // The second round runs on unchanged sources. A failed run must not count them as done, or the
    // faults would go unreported from then on.
    for (const char* const when : {"the first time", "and until it is mended"}) {
        EXPECT_EQ(run(), 1) << when;
        // All messages are sought in the output of a single run, so the tool has to go on after
        // the first fault.
        for (const auto& fault : faults)
            for (const char* const message : fault.messages)
                EXPECT_NE(printed.find(message), std::string::npos) << message << ' ' << when << ":\n" << printed;
    }
    // What remains are the two files written at the start, which must now pass.
    for (const auto& fault : faults) fs::remove(root / "resources" / fault.file);
    EXPECT_EQ(run(), 0) << printed;
}

TEST_F(ResourcesTest, MakesOnlyWhatChanged) {
    write("resources/a/json/one.json", "[1]");
    write("resources/a/json/two.json", "[2]");
    write("resources/b/files/game/scenes/1.dat", "x");
    ASSERT_EQ(run(), 0) << printed;
    ASSERT_EQ(run(), 0);
    // A run with nothing to do prints nothing at all.
    EXPECT_EQ(printed, "");

    // Two outputs are due: two.json because it gained a source, and one.json because its output
    // was deleted although its source is unchanged. The removed source of 1.dat adds nothing to
    // that count.
    write("resources/b/json/two.json", "[3]");
    fs::remove(root / "game/game/json/one.json");
    fs::remove_all(root / "resources/b/files");
    ASSERT_EQ(run(), 0);
    EXPECT_EQ(printed.find("Resources: made 2 of"), 0u) << printed;
    EXPECT_EQ(table("two.json").size(), 2u);
    EXPECT_TRUE(fs::exists(root / "game/game/json/one.json"));
    // Asks for the folder, not the file, so a folder left empty has to go too.
    EXPECT_FALSE(fs::exists(root / "game/game/scenes")) << "an output without a source goes";
}

TEST_F(ResourcesTest, MapGivesGridAndPicture) {
    write("resources/a/maps/7.txt", "..T\n#G.");
    ASSERT_EQ(run(), 0) << printed;
    Json::Value map;
    std::istringstream(read("game/game/mape5/7.json")) >> map;
    EXPECT_EQ(map["width"], 3);
    EXPECT_EQ(map["height"], 2);
    // The grid is indexed by row, then column: T is the third cell of the first row, G the second
    // cell of the second.
    EXPECT_EQ(map["grid"][0][2], 2);
    EXPECT_EQ(map["grid"][1][1], 17);
    SDL_Surface* const picture = IMG_Load((root / "game/game/img/HM/7.jpg").c_str());
    ASSERT_NE(picture, nullptr);
    // A cell is 60 pixels square: 3 columns give 180, 2 rows give 120.
    EXPECT_EQ(picture->w, 180);
    EXPECT_EQ(picture->h, 120);
    SDL_FreeSurface(picture);
}

// Wars that share a battle script share its army; one with an army of its own keeps it.
TEST_F(ResourcesTest, EveryWarHasTheArmyOfItsScript) {
    // War 1 names two scripts joined by &, and sharing S1 is enough for war 2 to receive its army.
    // War 3 shares S1 too but brings its own file. Nobody with an army shares S9, so war 4 gets no
    // file.
    write("resources/a/json/wars.json", R"([{"warid": 1, "scenes": "R1&S1"}, {"warid": 2, "scenes": "S1"},
                                            {"warid": 3, "scenes": "S1"}, {"warid": 4, "scenes": "S9"}])");
    write("resources/b/files/game/warheroes/1.json", "[1]");
    write("resources/b/files/game/warheroes/3.json", "[3]");
    ASSERT_EQ(run(), 0) << printed;
    EXPECT_EQ(read("game/game/warheroes/2.json"), "[1]");
    EXPECT_EQ(read("game/game/warheroes/3.json"), "[3]");
    EXPECT_FALSE(fs::exists(root / "game/game/warheroes/4.json"));
}

TEST_F(ResourcesTest, SoundsCanBePlayed) {
    // Lists in braces are matched by position: a.mp3 is a click, b.mp3 a gong.
    write("resources/a/sounds.txt", "Sounds/{a,b}.mp3 {click,gong}\nMusics/c.mp3 music mood battle seconds 6");
    ASSERT_EQ(run(), 0) << printed;
    // The dummy driver lets the mixer open without sound hardware; it must be chosen before the
    // device is opened.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_EQ(Mix_OpenAudio(32000, AUDIO_S16SYS, 2, 1024), 0) << Mix_GetError();
    for (const char* const name : {"Sounds/a.mp3", "Sounds/b.mp3", "Musics/c.mp3"}) {
        Mix_Chunk* const sound = Mix_LoadWAV((root / "game/game" / name).c_str());
        ASSERT_NE(sound, nullptr) << name << ": " << Mix_GetError();
        // Loading converts a sound to the format of the opened device, hence the 16-bit samples.
        // alen counts bytes, so half of it is the number of samples. The limit of 8000 is about a
        // quarter of the largest value, 32767.
        const auto* const samples = reinterpret_cast<const Sint16*>(sound->abuf);
        EXPECT_GT(*std::max_element(samples, samples + sound->alen / 2), 8000) << name << " is hardly heard";
        Mix_FreeChunk(sound);
    }
    Mix_CloseAudio();
}

TEST_F(ResourcesTest, CheckNamesSoundsThatAreMissedOrNotHeard) {
    write("resources/a/sounds.txt", "Sounds/{Se04,Se_m_07}.mp3 {drum,wind}\nMusics/ui_3.mp3 music seconds 5");
    write("resources/a/json/dic_skill.json", R"([{"skid": 1, "mp3": 0}])");
    // The code holds a call with a variable, one with a choice between a number and a constant,
    // and one in a remark. None of them may raise a complaint: the variable has no known value,
    // and the 99 in the remark has no sound in the list.
    write("src/Fight.cpp", "constexpr int kBlow = 4;\nvoid f(int n) { playSound(n); playSound(isWon ? 107 : kBlow); "
                           "ChessPlayMp3(3, false); }\n// playSound(99)");
    ASSERT_EQ(run(), 0) << printed;
    EXPECT_EQ(run("--sounds resources game src"), 0) << printed;

    // Now the wind sound is gone, so the 107 in Fight.cpp has no file, and the drum is too quiet
    // to hear. The skill's mp3 changes from 0, which asked for nothing, to 5, which asks for
    // skill_5.mp3.
    write("resources/a/sounds.txt", "Sounds/Se04.mp3 drum loud 0.001\nMusics/ui_3.mp3 music seconds 5");
    write("resources/a/json/dic_skill.json", R"([{"skid": 1, "mp3": 5}])");
    write("resources/a/scenes/S1.txt", "scene\n  begin_battle\n  music 1");
    // The plain run accepts all this; the faults come to light with --sounds.
    ASSERT_EQ(run(), 0) << printed;
    EXPECT_EQ(run("--sounds resources game src"), 1);
    for (const char* const message : {"Se04.mp3 is silent", "Fight.cpp:2: no list makes Sounds/Se_m_07.mp3",
                                      "no list makes Musics/skill_5.mp3", "S1.txt:3: no list makes Musics/bg3.mp3"})
        EXPECT_NE(printed.find(message), std::string::npos) << message << " in\n" << printed;
}

TEST_F(ResourcesTest, PaintsEveryPictureOfALine) {
    // The colour follows the number and the alpha follows the letter, as 2: points to the second
    // list of the name. So p1_a is ff0000, p2_a is 0000ff, and p2_b has alpha 0.
    write(
        "resources/a/pictures.txt",
        "img/p{1..2}_{a,b}.png plain 8 4 color #{ff,00}00{00,ff} alpha {2:1,0}\nimg/map.jpg plain 16 16 color #00ff00");
    ASSERT_EQ(run(), 0) << printed;
    const struct {
        const char* name;
        int width;
        Uint32 color;
    } pictures[] = {
        {"p1_a.png", 8, 0xff0000ff}, {"p2_a.png", 8, 0x0000ffff}, {"p2_b.png", 8, 0}, {"map.jpg", 16, 0x00ff00ff}};
    for (const auto& picture : pictures) {
        for (const char* const folder : {"game/globalres/img/", "game/game/img/"}) {
            SDL_Surface* const loaded = IMG_Load((root / folder / picture.name).c_str());
            ASSERT_NE(loaded, nullptr) << picture.name << ": " << IMG_GetError();
            SDL_Surface* const plain = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA8888, 0);
            EXPECT_EQ(plain->w, picture.width);
            // In this format red is the highest byte and alpha the lowest, as in the expected
            // values. The mask drops the low four bits of each colour because JPEG does not keep
            // them exactly: 0x00fe01ff and 0x00ff00ff both become 0x00f000ff. Alpha must match
            // fully.
            EXPECT_EQ(*static_cast<Uint32*>(plain->pixels) & 0xf0f0f0ff, picture.color & 0xf0f0f0ff) << picture.name;
            SDL_FreeSurface(plain);
            SDL_FreeSurface(loaded);
        }
    }
}

TEST_F(ResourcesTest, CheckNamesWhatTheCodeMisses) {
    write("resources/a/pictures.txt", "img_ui/bg.png plain 4 4");
    write("resources/a/layouts/Bag.csb",
          "size 10 10\nimage bg at 1 1 file img_ui/bg.png\n  text title at 1 1 value x\n  node item_3 at 1 1\ntimeline "
          "60 loop\n  bg opacity 0 255");
    write("src/ui/Bag.h", "#pragma once");
    // These lookups must be satisfied: title stands in the layout, item_%d fits item_3, and the
    // name in the remark does not count. "own" is in no layout but is given by setName, which also
    // serves the lookup in BagRows.cpp.
    write("src/ui/Bag.cpp",
          "void f() { load(\"Bag.csb\"); assignUINode(&n, \"title\"); findChildNode(Fmt(\"item_%d\", i), this); "
          "n->setName(\"own\"); }\n"
          "// getChildByName(\"remark\")\n");
    write("src/ui/BagRows.cpp",
          "auto* a = root->getChildByName<Text*>(\"own\"); auto* s = Sprite::create(\"img_ui/bg.png\");\n");
    // This mode takes the source folders alone, so nothing has to be built before it.
    EXPECT_EQ(run("--check resources src"), 0) << printed;

    write("src/ui/BagRows.cpp",
          "\nauto* a = findChildNode(\"gone\", this); load(\"None.csb\"); Sprite::create(\"img_ui/none.png\");");
    write("resources/a/layouts/Other.csb", "size 10 10\nimage bg at 1 1 file img_ui/other.png");
    EXPECT_EQ(run("--check resources src"), 1);
    for (const char* const message :
         {"src/ui/BagRows.cpp:2: no layout of Bag has a node \"gone\"", "BagRows.cpp:2: there is no layout None.csb",
          "BagRows.cpp:2: nothing paints img_ui/none.png", "Other.csb: nothing paints img_ui/other.png", "\n4 missing"})
        EXPECT_NE(printed.find(message), std::string::npos) << message << " in\n" << printed;
}

} // namespace
