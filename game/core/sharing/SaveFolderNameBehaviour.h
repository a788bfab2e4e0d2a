#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Names the folder in which its scene is saved. For saving, each such folder is a game of its own: "this game"
/// always means this name. It stands beside the game manager, which reads it before anything else wakes.
class SaveFolderNameBehaviour : public Component {
public:
    static inline std::string SaveFolderName;  // of the scene that plays

    const std::string& GetSaveFolderName() const { return _defaultGameSaveFolder; }
    void Apply();

protected:
    void Wake() override;

private:
    std::string _defaultGameSaveFolder;
    bool isApplied = false;

    static void Describe(TypeBuilder<SaveFolderNameBehaviour>& type);
    friend TypeAccess;
};
