#pragma once

struct ServerCall;

// Whether a wish comes true at the next visit, or the player may wish anew.
bool isWishWaiting(const ServerCall& call);
