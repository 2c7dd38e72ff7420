#pragma once

// The packs of net_active_elem pay out as the lord's level rises: the growth fund, which is sold, and a
// free one.

// All that it pays in the end; empty when there is no such pack.
std::map<int, int> goodsOfActivityPack(const std::string& id);
