#pragma once

// The products of the mall (net_mall) and of the VIP shop (net_vip_shop), and the new player's
// packs (server_noviceGift), for the payment's orders. They are named as in vxpay, which has their prices.

struct ServerCall;

bool isMallProduct(const std::string& name);
// Why the caller cannot buy it now; null when he can.
const char* mallRefusal(const ServerCall& call, const std::string& name);
// Gives what it holds and counts it against its limit; nothing for another's product. To be
// called before the purchase is in the player's "record", by which a first top-up is known.
void deliverMallProduct(ServerCall& call, const std::string& name, Json::Value& result);
// The gold of each card that still runs, by mail and once a day. Days without a login are lost.
void mailCardGold(Json::Value& player, long now);
