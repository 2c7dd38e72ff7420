// The requests that turn counted goods into others. Each books what is left and what was
// gained, shows the gains and then calls `done`, all of it only while the screen lives.
#pragma once

// Opens as many chests as there are choices.
void requestChestContents(Ref* screen, int chestId, const std::map<int, int>& choices, std::function<void()> done);
void requestFragmentProduct(Ref* screen, int productId, int count, std::function<void()> done);
