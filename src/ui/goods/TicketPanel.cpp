/*
 * Puts a panel with a ticket's icon and a line of text into a frame, and tells the number owned as
 * text. The icon's parts share one centre, from which the line keeps its distance.
 */
#include "ui/goods/TicketPanel.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

void addTicketPanel(Node* frame, const std::string& line) {
    constexpr Color3B kLineColor{255, 123, 0};
    Sprite* panel = addPicture(frame, "img_ui/event/bg8.png", {middleOf(frame).x, 140});
    const Vec2 place(80, middleOf(panel).y);
    uiAdd(panel, GoodsElemSprite::create(kSweepTicket, 1, 0.7f, false), place)->closeTouchFun();
    Sprite* slot = addPicture(panel, "img_ui/bg_frame/eq_frame48/eq_frame48_5.png", place);
    addCentred(slot, history->getGoodsSprite(kSweepTicket))->setScale(0.8f);
    addCentred(slot, uiPicture("img_ui/bg_frame/eq_frame48/eq_frame48w_5.png"));
    addLabel(panel, line, {.color = kLineColor, .anchor = kAtLeft}, place + Vec2(42, 0));
}

// The number is read at the moment of the call, so a label needs this text again after it changes.
std::string ticketsOwnedText() { return Fmt("%sx%d", LL("chiyoudetaofajuan"), history->getConsumeNum(kSweepTicket)); }
