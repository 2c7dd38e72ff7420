/*
 * Adds to the shared stage pop-up a line with the classes each stage demands, and opens the roster
 * for the chosen stage. ArmsChallengeLayer redraws its page on the kClosed notification.
 */
#include "screens/campaign/ArmsChallengeInfoLayer.h"

#include "screens/roster/ActorListLayer.h"
#include "screens/roster/DemandedArms.h"
#include "ui/kit/Kit.h"

bool ArmsChallengeInfoLayer::init(int shownMapId) { return build(shownMapId, "ArmsChallengeInfoNode.csb", kClosed); }

void ArmsChallengeInfoLayer::finishRow(Node* ground, const NetWarInfo& war) {
    ground->getChildByName<Text>("Text_arms")->setString(LL("bzxq") + demandedClassNames(war));
}

void ArmsChallengeInfoLayer::chooseTeam(int warId) {
    openScreen(ActorListLayer::createForBattle(kArmsChallengeRoster, kArmsChallengeBattle, warId));
}
