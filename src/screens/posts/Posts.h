// What the screens of the official posts share.
#pragma once

#include "data/ChessData.h"

inline constexpr Color3B kPostTextColor{242, 242, 242};
inline constexpr Color3B kPostAmountColor{164, 219, 111};

// Below img_ui/guanjie.
std::string postPicture(const std::string& name);

// The others strengthen everybody as soon as they are open.
inline bool takesGeneral(const NetPostActor& post) { return post.base > 0; }
// What opening a post of this tier takes and gives. Neutral for a tier that the table lacks.
const NetPostConsume& postCost(int tier);

int postHolder(int postId); // 0: vacant
// He leaves the post that he held before, and whoever held this one leaves it. heroId 0: it is vacant.
void bookPostHolder(int postId, int heroId);

// Those of the effects that players are told about; a group stands for its members.
std::vector<const Seid*> toldPostEffects(const IntMap& effects);
