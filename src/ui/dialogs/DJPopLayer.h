#pragma once

#include "core/YxLayer.h"
#include "ui/kit/Buttons.h"

// The dialog in which nearly every screen asks a question or confirms a purchase: a frame
// with a header, a body text and a cancel and a confirm button.
//
//     DJPopLayer* dialog = DJPopLayer::create();
//     dialog->setTitle(LL("buzugoumai"));
//     dialog->setConfirmCallBack([=](Ref*) { PlayEffect(0); buy(); dialog->removeFromParent(); });
//     ChessApplication::getInstance()->AddFunctionLayer(dialog);
//
// A button without a callback of the opener's closes the dialog without a sound. A
// callback stands in place of that: it closes the dialog itself, or leaves it open.
class DJPopLayer : public YxLayer {
public:
    using Callback = std::function<void(Ref*)>;

    static DJPopLayer* create();
    // Confirms the dispatch of so many stages at once. Of the setters only the callbacks
    // of cancel and confirm are for this one.
    static DJPopLayer* create(int count);
    const char* className() const override { return "DJPopLayer"; }

    bool init() override;
    virtual bool init(int count);

    // --- texts ------------------------------------------------------------
    void setTitle(std::string text); // the body
    void setTitle(std::string text, std::string note);
    void setTitleColor(std::string text, Color3B color, int kerning); // the header
    void setTitleSize(int width);                                     // the body wraps there
    void setCancelTxt(std::string text);
    void setConfirmlTxt(std::string text);

    // --- buttons ----------------------------------------------------------
    void setConfirmVisible(); // confirm alone
    // Only for players who may upload their save.
    void setUploadFileMenu(bool show);
    void setCancelCallBack(Callback callback);
    void setConfirmCallBack(Callback callback);
    void setUploadFileCallBack(Callback callback);

    // --- more than a text -------------------------------------------------
    // In place of the body; each text has its colour and size.
    void setRichTxt(std::vector<std::string> texts, std::vector<Color3B> colors, std::vector<int> sizes, int width);
    void addGoodImg(std::string text, int goodsId, int amount);
    void addSweepImg(std::string text, std::string header, int count);
    // A row of items that scrolls sideways; goods id to count.
    void addGoodsListView(std::string text, std::map<int, int> goods);

    PictureButton* closeItem = nullptr; // in the corner, hidden until an opener shows it

private:
    void addFrame();
    PictureButton* addClosingButton(const char* name, ButtonLook look, const Vec2& place);
    PictureButton* addWordButton(const char* name, const char* picture, const char* word, float x);
    void addCloseButton();
    void addRuns(RichText* text, const std::vector<std::string>& texts, const std::vector<Color3B>& colors,
                 const std::vector<int>& sizes);
    void addGoodsIcon(Node* row, int index, int goodsId, int count);
    void listenToGoods(Node* row);
    void pressGoods(const Touch* touch);

    Sprite* bgSprite = nullptr;
    PictureButton* cancelItem = nullptr;
    PictureButton* confirmItem = nullptr;
    PictureButton* uploadItem = nullptr;
    Label* titleLabel = nullptr;
    Label* contentLabel = nullptr;
    std::map<std::string, Node*> namedNodes;
    std::map<int, int> goodsList;
    int touchedGoods = -1; // the icon under the finger
};
