#pragma once

// The gold of each card that still runs, by mail and once a day. Days without a login are lost.
void mailCardGold(Json::Value& player, long now);
