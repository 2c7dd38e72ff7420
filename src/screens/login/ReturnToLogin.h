#pragma once

class SysLogoLayer;

// Leaves the game for its login, which it answers: all screens close, no server is chosen
// any more, and nothing asks it for news or hears from it.
SysLogoLayer* returnToLogin();

// True when the reply refuses the login itself, since the account has logged in elsewhere.
// The player has been told then, and stands before the login.
bool isLoginOver(const Json::Value& reply);
