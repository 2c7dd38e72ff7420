#pragma once

struct ServerCall;

// Whether today's points have opened a box that is not claimed yet.
bool hasDailyBox(const ServerCall& call);
