/*
 * Shows the mail box, its older list, one mail crowded with goods, and the achievements. Only the
 * crowded mail needs data of its own, which is written out here; the other screens are simply
 * created.
 */
#include "gallery/Gallery.h"

#include "screens/achievements/AchievementTableView.h"
#include "screens/mail/MailLayer.h"
#include "screens/mail/SysMailInfoLayer.h"
#include "screens/mail/SysMailLayer.h"

namespace {

// With more goods than the window has frames for.
Layer* fullMail() {
    // Static because the window is given its address and stays open after this function returns. A
    // second visit fills the same object again, and goods are set by key, so they do not pile up.
    static SysMailData mail;
    mail.setMailType(MailData::kWithGoods);
    mail.setSenderId(5);
    mail.setMailSender("诸葛亮");
    mail.setMailTitle("粮草已至");
    mail.setMailContent("后方粮草军械已运抵大营，请主公清点。\n兵马未动，粮草先行，此后每月照例送来。");
    mail.setMailTime("2018/01/01");
    mail.setMailDelTime(mailDeletionText(3599999, TimeLeft::cut));
    // Eleven kinds of goods. Ids above 5000 come in 200s and the others singly: 802 gives 1, 5001
    // gives 200.
    for (const int goodsId : {103, 104, 801, 802, 5001, 5002, 5003, 5012, 5013, 5014, 5015})
        mail.goods[goodsId] = goodsId > 5000 ? 200 : 1;
    Layer* window = SysMailInfoLayer::create(&mail, nullptr);
    // Moves the window by half its background picture, so that the picture's middle falls on the
    // screen's.
    window->setPosition(uiScreenCentre() - middleOf(uiPicture("img_ui/bg/bg27.png")));
    return window;
}

const Gallery::Page mailBox("MailLayer", {Gallery::screen("邮箱", [] { return createRef<MailLayer>(); })});
const Gallery::Page olderList("SysMailLayer", {Gallery::screen("旧邮箱", [] { return createRef<SysMailLayer>(); })});
const Gallery::Page olderMail("SysMailInfoLayer", {Gallery::screen("附件很多", fullMail)});
const Gallery::Page achievements("AchievementTableView",
                                 {Gallery::screen("成就", [] { return AchievementTableView::create(); })});

} // namespace
