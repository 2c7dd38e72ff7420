#include "screens/main_page/GuideTalkNode.h"

#include "model/GuideDataModel.h"
#include "ui/kit/Kit.h"

namespace {

enum { kFaceOnLeft = 1, kFaceOnRight };

Sprite* addFace(Node* stand) {
    constexpr float kFaceScale = 0.8f;
    Sprite* face = uiAdd(stand, ITools::getInstance()->getSpriteWithPath("img/Face/1.png"), Vec2(), kAtBottom);
    face->setScale(kFaceScale);
    return face;
}

} // namespace

bool GuideTalkNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("GuideTalkNode.csb");
    Node *left = nullptr, *right = nullptr;
    if (!assignUINode(left, "leftNode") || !assignUINode(right, "rightNode") || !assignUINode(nameText, "text_name") ||
        !assignUINode(lineText, "text_dialogue"))
        return false;
    lineText->setTextAreaSize(Size(400, 60));
    leftFace = addFace(left);
    rightFace = addFace(right);
    rightFace->setFlippedX(true);
    return true;
}

bool GuideTalkNode::nextDialogue() {
    GuideStep* step = GuideDataModel::getInstance()->getCurrentStepData();
    if (!step || !step->hasNextDialoguePiece()) return false;
    updateShow(step->nextDialoguePiece());
    return true;
}

void GuideTalkNode::updateShow(const GuideDialoguePiece& line) {
    const ActorAttr* hero = vxData->m_mDicHero[line.heroId - 1];
    nameText->setString(hero ? hero->name : "");
    lineText->setString(line.text);
    if (line.direction != kFaceOnLeft && line.direction != kFaceOnRight) return;
    leftFace->setVisible(hero && line.direction == kFaceOnLeft);
    rightFace->setVisible(hero && line.direction == kFaceOnRight);
    if (!hero) return;
    uiSetTexture(line.direction == kFaceOnLeft ? leftFace : rightFace,
                 ITools::getInstance()->getTextureWithPath(Fmt("img/Face/%d.png", hero->face + 1)));
}
