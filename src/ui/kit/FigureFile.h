#pragma once

#include "core/ChessFile.h"

// Keeps the armature file "ui_effect/<name>/<name>.ExportJson" loaded for as long as the
// screen lives that has it as a member.
class FigureFile {
public:
    explicit FigureFile(const std::string& figure) : FigureFile(figure, figure) {}
    // Where the folder has another name than the figure.
    FigureFile(const std::string& folder, std::string figure)
        : name(std::move(figure)), path(getRespath(Fmt("ui_effect/%s/%s.ExportJson", folder, name).c_str(), 0, 1)) {
        ArmatureDataManager::getInstance()->addArmatureFileInfo(path);
    }
    ~FigureFile() { ArmatureDataManager::getInstance()->removeArmatureFileInfo(path); }
    FigureFile(const FigureFile&) = delete;
    FigureFile& operator=(const FigureFile&) = delete;

    // A new figure that plays the movement, or its first one.
    Armature* play(const std::string& movement = "") const {
        Armature* figure = Armature::create(name);
        if (movement.empty())
            figure->getAnimation()->playWithIndex(0);
        else
            figure->getAnimation()->play(movement);
        return figure;
    }

private:
    const std::string name;
    const std::string path;
};

// It goes when a movement has ended; looping ones never do.
inline void leaveAtEnd(Armature* figure) {
    figure->getAnimation()->setMovementEventCallFunc([](Armature* played, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) played->removeFromParent();
    });
}
