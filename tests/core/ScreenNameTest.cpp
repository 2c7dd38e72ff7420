// Every screen and panel says its own name: tutorial and layer manager know it by that.

#include <filesystem>
#include <fstream>
#include <regex>

#include <gmock/gmock.h>

#include "core/LayerManager.h"
#include "core/YxNode.h"
#include "tests/Paths.h"
#include "tests/ServerTest.h"
#include "tests/core/ScreenTest.h"

namespace {

namespace fs = std::filesystem;

// What the source text tells about one class. `said` stays empty if the class has no className()
// of its own.
struct Declared {
    std::vector<std::string> bases;
    std::string said; // by className()
    std::string file;
};

// Cuts each line at its first //, even inside a string. A line without one stays whole, since
// substr takes npos as "to the end". The line break is put back so that words of two lines don't
// grow together.
std::string withoutRemarks(std::istream& in) {
    std::string code;
    for (std::string line; std::getline(in, line);) code += line.substr(0, line.find("//")) + '\n';
    return code;
}

// Classes with bases, by name. A class is taken to reach to the next one in its file.
void readClasses(const std::string& code, const std::string& file, std::map<std::string, Declared>& classes) {
    // The character after the colon must not be a colon too, which keeps out names like `struct
    // A::B`. It belongs to the match, so the bases are read from behind it.
    static const std::regex opening(R"re(\b(?:class|struct)\s+(\w+)\s*(?:final\s*)?:[^:])re");
    static const std::regex saying(R"re(className\(\)\s*const\s*(?:override|final)\s*\{\s*return\s*"(\w+)";)re");
    static const std::regex word(R"re(\w+)re");
    // The matches point into `code`, which has to stay unchanged while they are used.
    const std::vector<std::smatch> found(std::sregex_iterator(code.begin(), code.end(), opening), {});
    for (size_t i = 0; i < found.size(); ++i) {
        // Classes of one name share an entry, across files too: their bases add up, and the file
        // is the last one read.
        Declared& declared = classes[found[i][1]];
        declared.file = file;
        const size_t colon = size_t(found[i].position() + found[i].length());
        const size_t brace = code.find('{', colon);
        const std::string bases = code.substr(colon, brace - colon);
        // Takes every word, `public` and `virtual` included. They do no harm, as no class is found
        // under such a name.
        for (std::sregex_iterator base(bases.begin(), bases.end(), word), end; base != end; ++base)
            declared.bases.push_back(base->str());
        const size_t next = i + 1 < found.size() ? size_t(found[i + 1].position()) : code.size();
        const std::string body = code.substr(colon, next - colon);
        if (std::smatch name; std::regex_search(body, name, saying)) declared.said = name[1];
    }
}

// Inner classes of one name may seem to derive from each other, hence `seen`.
bool isScreen(const std::string& name, const std::map<std::string, Declared>& classes,
              std::set<std::string> seen = {}) {
    // Asked before the lookup, so the chain ends here whether or not these two were read.
    if (name == "YxLayer" || name == "YxNode") return true;
    const auto found = classes.find(name);
    // A name met before on this way up ends the search, or a class that seems to be its own base
    // would never come to an end.
    if (found == classes.end() || !seen.insert(name).second) return false;
    // `seen` is handed on as a copy, so what one base has visited doesn't block the next.
    return std::any_of(found->second.bases.begin(), found->second.bases.end(),
                       [&](const auto& base) { return isScreen(base, classes, seen); });
}

std::vector<std::string> nameless(const std::map<std::string, Declared>& classes) {
    // These stay abstract, so that what derives from them has to say its name.
    const std::set<std::string> bases = {"EnchantingPane",    "YxLayer",          "YxNode",
                                         "ListLayer",         "DailyStagesPopUp", "JewelList",
                                         "BattleQuestionBox", "GoodAndSkillList", "GoodAndSkillPicker",
                                         "UnitPanel",         "WorkshopPage",     "WorkshopPane",
                                         "OfferPopUp",        "MakingPane",       "RuleInfoLayer",
                                         "MailTakingLayer",   "HubLayer",         "ThreeCardsLayer",
                                         "CurrencyShopLayer", "FightOverlay",     "FloorRankLayer",
                                         "RankRewardLayer",   "WarRankLayer",     "WarRulePicture",
                                         "RoomCodeLayer",     "DayRewardsNode",   "ActivityLevelChildNode",
                                         "EventScreen"};
    std::vector<std::string> result;
    for (const auto& [name, declared] : classes) {
        // Catches both a class that says nothing and one that says another's name.
        if (!bases.count(name) && isScreen(name, classes) && declared.said != name)
            result.push_back(name + " in " + declared.file);
    }
    return result;
}

// Its name has nine letters and is registered without the first one, while the longer names below
// are registered whole. The test needs both kinds.
class MailLayer : public YxLayer {
public:
    const char* className() const override { return "MailLayer"; }
};
class MailListLayer : public YxLayer {
public:
    const char* className() const override { return "MailListLayer"; }
};
class MailListPanel : public YxNode {
public:
    const char* className() const override { return "MailListPanel"; }
};

class ScreenNameTest : public ScreenTest {
protected:
    LayerManager* manager = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>();
};

} // namespace

TEST(ScreenNames, EveryClassSaysItsOwn) {
    std::map<std::string, Declared> classes;
    for (const auto& entry : fs::recursive_directory_iterator(sourceFolder() + "/src")) {
        const fs::path& path = entry.path();
        if (path.extension() != ".h" && path.extension() != ".cpp") continue;
        std::ifstream in(path);
        readClasses(withoutRemarks(in), path.filename(), classes);
    }
    // Makes sure that classes were read at all: with an empty map the next check would pass
    // without having looked at anything.
    EXPECT_TRUE(isScreen("ConfirmLayer", classes));
    EXPECT_THAT(nameless(classes), testing::IsEmpty());

    std::map<std::string, Declared> wrong;
    // A is right. B only inherits A's answer, C is a panel by its second base and says D, and E is
    // no screen, so it needs no name.
    readClasses(R"(class A : public YxLayer { const char* className() const override { return "A"; } };
                   class B final : public A { };
                   class C : public Node, public YxNode { const char* className() const override { return "D"; } };
                   class E : public Node { };)",
                "x.h", wrong);
    EXPECT_THAT(nameless(wrong), testing::ElementsAre("B in x.h", "C in x.h"));
}

TEST_F(ScreenNameTest, ScreensAreRegisteredWhileTheyAreInTheScene) {
    auto* mail = createRef<MailLayer>();
    auto* list = createRef<MailListLayer>();
    auto* panel = createRef<MailListPanel>();
    // Creating a screen isn't enough; it is known once it enters the scene.
    EXPECT_FALSE(manager->getLayerWithClassName("MailListLayer"));
    scene->addChild(mail);
    scene->addChild(list);
    list->addChild(panel);
    EXPECT_EQ(manager->getLayerWithClassName("ailLayer"), mail); // nine letters
    EXPECT_FALSE(manager->getLayerWithClassName("MailLayer"));
    EXPECT_EQ(manager->getLayerWithClassName("MailListLayer"), list);
    EXPECT_EQ(manager->getLayerWithClassName("MailListPanel"), panel);

    Node* button = Node::create();
    button->setName("button");
    panel->addChild(button);
    list->setName("list");
    // The button lies two levels down, inside the panel: the whole tree below the layer is
    // searched, and the layer itself as well, as the next line shows.
    EXPECT_EQ(manager->getNodeFromLayerWithNameAndClassName("button", "MailListLayer"), button);
    EXPECT_EQ(manager->getNodeFromLayerWithNameAndClassName("list", "MailListLayer"), list);
    EXPECT_FALSE(manager->getNodeFromLayerWithNameAndClassName("other", "MailListLayer"));
    EXPECT_FALSE(manager->getNodeFromLayerWithNameAndClassName("button", "Nobody"));

    // Of two of a class the later one counts, and the first to leave takes the entry along.
    auto* second = createRef<MailListLayer>();
    scene->addChild(second);
    EXPECT_EQ(manager->getLayerWithClassName("MailListLayer"), second);
    // Keeps the list alive while it has no parent, since it is added again below.
    const RefPtr<Node> keep(list);
    list->removeFromParent();
    // `second` is still in the scene, but the entry went with `list`. The panel leaves together
    // with its parent.
    EXPECT_FALSE(manager->getLayerWithClassName("MailListLayer"));
    EXPECT_FALSE(manager->getLayerWithClassName("MailListPanel"));
    // Entering again registers again.
    scene->addChild(list);
    EXPECT_EQ(manager->getLayerWithClassName("MailListLayer"), list);
}

using Features = ServerTest;

TEST_F(Features, OpenByTheirNumber) {
    logInVeteran();
    LayerManager* manager = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>();
    // Numbers and the screens they open. 20 and 25 lead to the same one, and an empty list means
    // that nothing may open.
    const struct {
        int id;
        std::vector<std::string> screens;
    } cases[] = {{1, {"WarSelectLayer"}},
                 {4, {"DailyElemLayer"}},
                 {14, {"AllShopLayer"}},
                 {20, {"TreasureFunLayer"}},
                 {25, {"TreasureFunLayer"}},
                 {31, {"AchievementTableView"}},
                 {0, {}},
                 {33, {}},
                 {37, {"BossWithDefensiveLayer"}},
                 {38, {}}};
    for (const auto& c : cases) {
        // Clears away what the round before opened, or what the login left, so that the names
        // below come from this number alone.
        application->removeAllFunctionLayer();
        manager->createLayer(c.id);
        std::vector<std::string> names;
        for (Node* shown : container->getChildren())
            if (const auto* layer = dynamic_cast<YxLayer*>(shown)) names.push_back(layer->className());
        EXPECT_EQ(names, c.screens) << c.id;
    }
}
