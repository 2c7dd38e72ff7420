/*
 * Keeps the books the player owns and the books he has picked, both by ability, and draws five
 * rows, a gold price and a send button from them. The controls of a row change chosenBooks through
 * choose or addBook, and showChoice then redraws everything. Opening or refreshing the page drops
 * the pick and reads the stock again. Nothing in the player's data changes until the server's
 * reply reaches feedBooks.
 */
#include "screens/general_detail/TrainingBooksPage.h"

#include "core/JsonText.h"
#include "data/GrowthRules.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Sliders.h"

namespace {

constexpr const char* kAbilityNames[kFiveAbilities] = {"wuli", "zhili", "tongshuai", "minjie", "xingyun"};
constexpr Color3B kTextColor{240, 240, 240};
constexpr Color4B kTextEdge{17, 17, 17, 255};

void feedBooks(const ShownGeneral& who, const std::map<int, int>& books, const Json::Value& result) {
    // An ability without an entry in the sent choice takes 0 books from the pack.
    for (const auto& [ability, goodsId] : history->getIntensiveBookGoodsId())
        history->packGoodsReduce(goodsId, "", entryOf(books, ability));
    for (HistoryActor* general : who.withSource()) {
        for (const auto& [ability, count] : books) general->SetTrainingBook(ability, -1, count);
        // The reply sets the new value; the present one is handed in as the fallback. The same
        // goes for the gold below.
        general->setHeroCE(jsonCount(result, "CE", general->getHeroCE()));
        general->InitFiveBaseAbility();
    }
    history->setGold(jsonCount(result, "gold", history->getGold()));
}

} // namespace

bool TrainingBooksPage::init() {
    Sprite* ground = addPicture(this, "img_ui/actor_info/bg5.png", {281, 27}, kAtBottomLeft);
    addPicture(ground, "img_ui/new_actor_info/actor_info_pic_1.png", {220, 303});
    for (int ability = 0; ability < kFiveAbilities; ++ability) addRow(ground, ability);
    useMenuItem =
        addButton(ground, "useMenuItem", {.picture = "img_ui/actor_info/menu_btn10.png", .press = Press::tint},
                  {222, 14}, [this] { sendTextbook(); });
    addPicture(useMenuItem, "img_ui/actor_info/price_gold.png", {162, 26});
    golbNumLab = addLabel(useMenuItem, "0", {.size = 16}, {200, 26});
    golbNumLab->setName("golbNumLab");
    return true;
}

void TrainingBooksPage::addRow(Node* ground, int ability) {
    const float y = 221 - 38.f * static_cast<float>(ability);
    // Node names count from 11, so ability 0 gets minusItem11 and ability 4 gets minusItem15.
    const auto name = [ability](const char* stem) { return Fmt("%s%d", stem, ability + 11); };
    Row& row = rows[ability];
    addLabel(ground, Fmt("%s%s", LL(kAbilityNames[ability]), LL("jiaoben")),
             {.size = 18, .color = kTextColor, .outline = kTextEdge}, {49, y});
    row.minus = addButton(ground, name("minusItem"),
                          {.picture = "img_ui/new_actor_info/actor_info_minus.png", .press = Press::tint}, {111, y},
                          [this, ability] { choose(ability, chosen(ability) - 1); });
    // The slider stands at trained plus chosen books, so the trained ones are taken off here. With
    // 12 trained, a drag to 20 chooses 8; a drag to 5 gives -7, which choose turns into 0, and the
    // redraw puts the slider back at 12.
    row.slider = addSlider(
        ground, name("ptrSlider"),
        {"img_ui/new_actor_info/actor_info_bar_1.png", "img_ui/new_actor_info/actor_info_bar_2.png"}, {230, y},
        [this, ability](int total) { choose(ability, total - general().GetTrainingBookNum(ability)); });
    row.progress =
        addLabel(ground, "", {.size = 14, .color = {255, 253, 240}, .outline = Color4B(75, 66, 4, 255)}, {230, y});
    row.plus = addButton(ground, name("addItem"),
                         {.picture = "img_ui/new_actor_info/actor_info_add.png", .press = Press::tint}, {350, y},
                         [this, ability] { addBook(ability); });
    addPicture(ground, Fmt("img_ui/actor_info/ability_icon%d.png", ability + 1), {383, y});
    row.booksLeft =
        addLabel(ground, "", {.size = 14, .color = kTextColor, .outline = kTextEdge, .anchor = kAtRight}, {427, y});
}

void TrainingBooksPage::resetIntensiveBook() {
    ownedBooks.clear();
    chosenBooks.clear();
    for (const auto& [ability, goodsId] : history->getIntensiveBookGoodsId())
        ownedBooks[ability] = history->getConsumeNum(goodsId);
    showChoice();
}

void TrainingBooksPage::showChoice() {
    int books = 0, bought = 0;
    for (int ability = 0; ability < kFiveAbilities; ++ability) {
        const Row& row = rows[ability];
        const int total = general().GetTrainingBookNum(ability) + chosen(ability);
        // Below zero when more is chosen than owned: 3 owned and 5 chosen leave -2, and those 2
        // have to be bought. The sum runs ability by ability, so spare books of one do not cover
        // another.
        const int left = entryOf(ownedBooks, ability) - chosen(ability);
        // The maximum goes first, because setPercent cuts its value to the maximum in force, which
        // may still be that of another general.
        row.slider->setMaxPercent(cap());
        row.slider->setPercent(total);
        row.progress->setString(Fmt("%d/%d", total, cap()));
        row.booksLeft->setString(Fmt("x%d", left));
        row.minus->setEnabled(chosen(ability) > 0);
        row.plus->setEnabled(!shown().isLocked());
        books += chosen(ability);
        bought += std::max(-left, 0);
    }
    golbNumLab->setString(std::to_string(bought * kBookPrice));
    useMenuItem->setEnabled(books > 0);
}

int TrainingBooksPage::cap() const { return general().grade * kBooksOfAQuality; }

int TrainingBooksPage::chosen(int ability) const { return entryOf(chosenBooks, ability); }

void TrainingBooksPage::addBook(int ability) {
    // The plus button has no upper limit of its own, so the cap is checked here, with the books
    // already trained counted in.
    if (general().GetTrainingBookNum(ability) + chosen(ability) >= cap()) return toast(LL("ydsysx"));
    ++chosenBooks[ability];
    showChoice();
}

void TrainingBooksPage::choose(int ability, int count) {
    // A locked general can have no books chosen, whatever the slider reports.
    count = shown().isLocked() ? 0 : std::max(count, 0);
    if (count != chosen(ability)) {
        // Gives the other abilities an entry of 0 without touching counts already there, so the
        // request then names all five. A choice made through addBook alone names just the
        // abilities tapped.
        for (int each = 0; each < kFiveAbilities; ++each) chosenBooks.try_emplace(each, 0);
        chosenBooks[ability] = count;
    }
    // Runs even if the count stayed the same, since the slider may have been dragged to a place
    // that has to be undone.
    showChoice();
}

void TrainingBooksPage::sendTextbook() {
    Json::Value books(Json::arrayValue);
    for (const auto& [ability, count] : chosenBooks) {
        Json::Value& entry = books.append(Json::Value());
        // The server counts abilities from 1.
        entry["id"] = ability + 1;
        entry["num"] = count;
    }
    // The general and the choice are copied, so the reply is booked on what was sent even if the
    // page has moved on by then.
    const auto onReply = [this, who = shown(), fed = chosenBooks](const Json::Value& result) {
        feedBooks(who, fed, result);
        screen.showSuccess();
    };
    ITools::getInstance()->call("textbook", shown().form().add("arr", jsonToText(books), kRawJson), this, onReply,
                                {.tag = "REQUEST_TEXT_BOOK"});
}
