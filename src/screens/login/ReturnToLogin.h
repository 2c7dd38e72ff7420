#pragma once

class SysLogoLayer;

// Leaves the game for its login, which it answers: all screens close, no server is chosen
// any more, and nothing asks it for news.
SysLogoLayer* returnToLogin();
