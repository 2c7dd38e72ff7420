#pragma once

#include "data/GameIds.h"
#include "screens/general_detail/DetailPage.h"

class PictureButton;

// Feeds training books to a general: each raises one of his five abilities by a point for
// good. Books that the player lacks are bought with gold on the spot.
class TrainingBooksPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override { resetIntensiveBook(); }
    void opened() override { resetIntensiveBook(); }

private:
    struct Row {
        PictureButton* minus = nullptr;
        PictureButton* plus = nullptr;
        Slider* slider = nullptr;
        Label* progress = nullptr;
        Label* booksLeft = nullptr;
    };

    void addRow(Node* ground, int ability);
    void resetIntensiveBook();
    void showChoice();

    int cap() const; // of the books of one ability
    int chosen(int ability) const;
    void addBook(int ability);
    // Below none counts as none.
    void choose(int ability, int count);
    void sendTextbook();

    std::map<int, int> ownedBooks;  // by ability
    std::map<int, int> chosenBooks; // the request names every ability that has an entry
    Row rows[kFiveAbilities];
    PictureButton* useMenuItem = nullptr;
    Label* golbNumLab = nullptr;
};
