#include "ui/kit/TabBar.h"

bool TabBar::init(const TabLook& wanted, std::function<void(int)> heard) {
    look = wanted;
    onChosen = std::move(heard);
    return Node::init();
}

PictureButton* TabBar::addTab(const std::string& name, const std::string& caption) {
    const int index = static_cast<int>(tabs.size());
    const ButtonLook tab{.picture = look.picture,
                         .caption = caption,
                         .text = look.text,
                         .captionShift = {look.text.spacing / 2, 0},
                         .press = Press::none,
                         .sound = look.sound};
    tabs.push_back({addButton(this, name, tab, look.step * static_cast<float>(index), [this, index] {
        if (index != chosen && (!mayChoose || mayChoose(index))) choose(index);
    })});
    return tabs.back().button;
}

PictureButton* TabBar::addPictureTab(const std::string& name, const std::string& caption,
                                     const std::string& chosenCaption) {
    PictureButton* button = addTab(name, "");
    tabs.back().caption = addCentred(button, uiPicture(caption));
    tabs.back().chosenCaption = addCentred(button, uiPicture(chosenCaption.empty() ? caption : chosenCaption));
    tabs.back().chosenCaption->setVisible(false);
    return button;
}

void TabBar::choose(int index) {
    if (index == chosen || index < 0 || index >= std::ssize(tabs)) return;
    const int former = std::exchange(chosen, index);
    if (former != kNoTab) showTab(former);
    showTab(index);
    const RefPtr<Node> keep(this); // the screen may build itself anew
    if (onChosen) onChosen(index);
}

void TabBar::showTab(int index) {
    const Tab& tab = tabs[index];
    const bool isChosen = index == chosen;
    tab.button->setPicture(isChosen ? look.chosenPicture : look.picture);
    if (Label* text = tab.button->getCaption(); text && look.chosenColor)
        text->setTextColor(Color4B(isChosen ? *look.chosenColor : look.text.color));
    if (!tab.caption) return;
    tab.caption->setVisible(!isChosen);
    tab.chosenCaption->setVisible(isChosen);
    (isChosen ? tab.chosenCaption : tab.caption)->setPosition(middleOf(tab.button));
}
