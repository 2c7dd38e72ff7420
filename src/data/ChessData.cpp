/*
 * Holds the global store pointer, null at first, and takes the cloud host from the settings.
 */
#include "data/ChessData.h"

#include "core/GameSettings.h"

ChessData* vxData = nullptr;

ChessData::ChessData() : m_sNewUrl(GameSettings::getInstance().getText("cloudHost")) {}
ChessData::~ChessData() = default;
