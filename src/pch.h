// Included before every source of the game: what nearly all of them need. A change to one
// of these headers compiles the whole game anew.
#pragma once

#include "engine/pch.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Fmt.h"
#include "core/Texts.h"
#include "core/YxLayer.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
