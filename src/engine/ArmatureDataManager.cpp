#include "engine/Armature.h"
#include "engine/ArmatureData.h"
#include "engine/Director.h"
#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

struct ArmatureDataManager::File {
    int users = 0;
    std::vector<std::shared_ptr<ArmatureData>> armatures;
};

namespace {

// A picture's path counts from the folder of the armature's file or from one above it,
// so that figures can share pictures.
std::string findPicture(const std::string& file, const std::string& path) {
    for (std::string folder = file; !folder.empty();) {
        folder.resize(folder.find_last_of('/', folder.size() - 2) + 1);
        if (FileUtils::getInstance()->isFileExist(folder + path)) return folder + path;
    }
    return path;
}

// They come with the movement that shows them; a missing one is told at once.
void findPictures(ArmatureData& armature, const std::string& file) {
    for (ArmatureData::Picture& picture : armature.pictures) {
        picture.path = findPicture(file, picture.path);
        if (!FileUtils::getInstance()->isFileExist(picture.path)) picture.getTexture();
    }
}

} // namespace

ArmatureDataManager* ArmatureDataManager::getInstance() {
    // Never destroyed: its pictures would outlive the graphics card.
    static auto* manager = new ArmatureDataManager();
    return manager;
}

void ArmatureDataManager::addArmatureFileInfo(const std::string& name) {
    std::shared_ptr<File>& file = files[name];
    if (!file) file = std::make_shared<File>();
    if (file->users++ > 0) return;
    std::string text, error;
    if (!FileUtils::getInstance()->readFile(name, &text)) {
        log("The armature file \"%s\" is missing", name.c_str());
        return;
    }
    file->armatures = ArmatureData::parse(text, &error);
    if (!error.empty()) log("The armature file %s is damaged: %s", name.c_str(), error.c_str());
    for (const auto& armature : file->armatures) findPictures(*armature, name);
}

void ArmatureDataManager::removeArmatureFileInfo(const std::string& name) {
    const auto found = files.find(name);
    if (found != files.end() && --found->second->users <= 0) files.erase(found);
}

std::shared_ptr<const ArmatureData> ArmatureDataManager::getArmatureData(const std::string& name) const {
    for (const auto& [path, file] : files)
        for (const auto& armature : file->armatures)
            if (armature->name == name) return armature;
    return nullptr;
}

} // namespace engine
