#pragma once
#include <map>
#include <set>
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Lays other scenes over this one, or puts them in its place. The room is silent while one loads.
/// A scene is laid over this one only once, however many fingers ask for it.
class SupervisorSceneLoader : public Component {
public:
    Event<const std::string&> OnSceneLoaded;
    Event<const std::string&> OnSceneUnloaded;  // before it goes, also when it was not there

    Task<> StartSceneWithModeAsync(std::string name, Scenes::Mode mode);
    Task<> StartSceneSingleAsync(std::string name);
    Task<> StartSceneAdditiveAsync(std::string name);
    void StartSceneAdditive(std::string name);  // announces the scene twice: before it loads and after
    void StopScene(std::string name);
    Task<> UnloadScene(std::string name);

private:
    std::map<std::string, Ref<SceneLoad>> loads;  // the last one of each scene
    std::set<std::string> leaving;

    bool IsOpen(const std::string& name);
    Routine LoadScene(std::string name);

    static void Describe(TypeBuilder<SupervisorSceneLoader>& type);
    friend TypeAccess;
};
