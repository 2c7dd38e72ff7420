#pragma once

// What nothing takes any more becomes something else at the next login of whoever has it, also in his mails: by
// the rows of server_formerGoods, where "each" of the old ones make "count" of the new. Rows are only added, since a
// record counts those that it has behind it; a new record begins behind them all.
void replaceFormerGoods(Json::Value& player);
