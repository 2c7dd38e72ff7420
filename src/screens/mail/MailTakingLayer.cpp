#include "screens/mail/MailTakingLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/ChoiceChests.h"
#include "model/History.h"
#include "model/IdLists.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "ui/kit/Kit.h"

void MailTakingLayer::addTakeButton(Node* parent, const Vec2& place) {
    takeButton = addButton(parent, "myTakeGoodsMenu",
                           {.picture = "img_ui/button/button10.png",
                            .disabledPicture = "img_ui/actor_info/icon20.png",
                            .press = Press::tint},
                           place, [this] { callBackGetGoods(); });
    takeCaption = addCentred(takeButton, uiPicture("img_ui/text/text75.png"));
}

// The disabled picture has words of its own.
void MailTakingLayer::allowTaking(bool allowed) {
    takeButton->setEnabled(allowed);
    takeCaption->setVisible(allowed);
}

void MailTakingLayer::callBackGetGoods() {
    if (shownMail() && !getSelectedTicket()) mailHttpRequest(0, {});
}

bool MailTakingLayer::getSelectedTicket() {
    std::map<int, int> chests;
    for (const auto& [goodsId, count] : shownMail()->goods)
        for (int i = 0; i < count && isChoiceChest(goodsId); ++i)
            chests.emplace(static_cast<int>(chests.size()), goodsId);
    if (!chests.empty()) openScreen(SelectAllTreasureLayer::create(chests, this));
    return !chests.empty();
}

void MailTakingLayer::connectingCallBack(int goodId) {
    if (goodId > 0) mailHttpRequest(goodId, {});
}

void MailTakingLayer::connectingCallBack(std::map<int, int> chosen) {
    if (!chosen.empty()) mailHttpRequest(0, chosen);
}

// A choice goes with this one request: the next mail knows nothing of it.
void MailTakingLayer::mailHttpRequest(int goodId, const std::map<int, int>& chosenChests) {
    MailData* mail = shownMail();
    if (!mail) return;
    NetForm form = NetForm::ofPlayer().add("objID", mail->getMailId());
    if (!chosenChests.empty())
        form.add("idArr", getGoodIdList(chosenChests), kRawJson);
    else if (goodId > 0)
        form.add("goodID", goodId);
    ITools::getInstance()->call("setEmailStatu", form, this,
                                [this, mail](const Json::Value& result) { onMailSucceed(*mail, result); });
}

void MailTakingLayer::onMailSucceed(MailData& mail, const Json::Value& result) {
    const bool wasUnread = mail.getMailIsRead() == MailData::kUnread;
    if (mail.getMailType() == MailData::kWithGoods) {
        showRewards(result, true);
        mail.setMailIsRead(MailData::kRead);
    } else {
        mail.setMailIsRead(jsonInt(result, "isTrue"));
    }
    const bool isNewlyRead = wasUnread && mail.getMailIsRead() != MailData::kUnread;
    if (isNewlyRead && --history->unreadEmailCount <= 0) history->setEmailState(false);
    showTaken();
}
