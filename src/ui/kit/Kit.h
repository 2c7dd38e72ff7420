// What every screen is put together from. Lists, tabs, countdowns and strips of goods
// have headers of their own.
#pragma once

#include "core/ChessFile.h"
#include "ui/kit/Buttons.h"
#include "ui/kit/Labels.h"
#include "ui/kit/Pictures.h"
#include "ui/kit/Prompts.h"
#include "ui/kit/Taps.h"
#include "ui/kit/TextBoxes.h"
