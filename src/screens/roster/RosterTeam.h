// The roster's team as the requests write it. A team maps 0, 1, 2... to hero ids.
#pragma once

// [3,7,12]
std::string teamArray(const std::map<int, int>& team);
// {"1":3,"2":7,"3":12}
std::string positionObject(const std::map<int, int>& team);

// The team of those heroes, without the generals who stand for none.
std::map<int, int> originalsOf(const std::map<int, int>& team);
// What these lent generals wear: {"item's net id":the original's hero id}
std::string wornGoodsObject(const std::map<int, int>& team);
