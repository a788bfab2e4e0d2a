#pragma once
#include <string>
#include <vector>
#include "engine/scene/tasks/Task.h"
#include "game/core/objects/ZDBehaviour.h"

class PrepareLoadGameBase;

/// Leads from one location to another: whoever leaves sets `OverrideScene` and loads the small scene that
/// holds this; whoever arrives clears it.
class LoadGame : public ZDBehaviour {
public:
    static inline std::string OverrideScene;  // empty or unknown: SceneToLoad

    int SceneToLoad = 1;

    Ref<engine::SceneLoad> SceneLoad() const { return _sceneLoad; }
    Task<> Load();
    static bool SceneExists(const std::string& name);

protected:
    void Start() override;

private:
    std::vector<Ref<PrepareLoadGameBase>> _prepareBehaviours;  // saved
    Ref<engine::SceneLoad> _sceneLoad;

    Task<> PrepareAndLoad();

    static void Describe(TypeBuilder<LoadGame>& type);
    friend TypeAccess;
};
