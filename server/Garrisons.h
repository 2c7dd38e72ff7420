#pragma once

// What all his garrisons add to the levy, in ten-thousandths.
int garrisonGain(const Json::Value& player);
