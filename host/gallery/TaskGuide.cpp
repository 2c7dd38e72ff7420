/*
 * Opens the task guide through server requests, first for type 0 and then for each type in the
 * manual's tables.
 */
#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"

namespace {

Gallery::State openAt(const std::string& caption, int type) {
    return Gallery::action(caption, [type] { GetNetDateTool::getInstance()->sendModelTaskRequest(type); });
}

std::vector<Gallery::State> everyEntry() {
    std::vector<Gallery::State> states{openAt("获取资源", 0)};
    // The caption comes from the type's first task, so its list must not be empty.
    for (const auto& [type, taskIds] : vxData->m_mManualByType)
        states.push_back(openAt(vxData->m_mManualData[taskIds[0]]->info, type));
    return states;
}

const Gallery::Page guide("OperateManualLayer", everyEntry);

} // namespace
