#include "game/runtime/scenes/SupervisorSceneLoader.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "game/core/sound/RoomMuteBehaviour.h"

namespace {
bool IsOver(const Ref<SceneLoad>& load) { return !load || load->IsDone(); }

bool IsSceneLoaded(const std::string& name) {
    return std::ranges::find(Scenes::Loaded(), name, &Scene::Name) != Scenes::Loaded().end();
}
}

bool SupervisorSceneLoader::IsOpen(const std::string& name) {
    return !IsOver(loads[name]) || (IsSceneLoaded(name) && !leaving.contains(name));
}

Task<> SupervisorSceneLoader::StartSceneWithModeAsync(std::string name, Scenes::Mode mode) {
    if (mode == Scenes::Mode::Additive && IsOpen(name)) {
        while (!IsOver(loads[name])) co_await NextFrame();
        co_return;
    }
    RefCounter::Handle mute = RoomMuteBehaviour::GetHandle();  // given back however the load ends
    Ref<SceneLoad> load = loads[name] = Scenes::Load(name, mode);
    if (!load) throw std::invalid_argument("There is no scene \"" + name + "\"");
    while (!IsOver(load)) co_await NextFrame();
    if (IsAlive()) OnSceneLoaded.Raise(name);
}

Task<> SupervisorSceneLoader::StartSceneSingleAsync(std::string name) {
    return StartSceneWithModeAsync(std::move(name), Scenes::Mode::Single);
}
Task<> SupervisorSceneLoader::StartSceneAdditiveAsync(std::string name) {
    return StartSceneWithModeAsync(std::move(name), Scenes::Mode::Additive);
}

void SupervisorSceneLoader::StartSceneAdditive(std::string name) {
    if (!IsOpen(name)) StartRoutine(LoadScene(std::move(name)));
}

Routine SupervisorSceneLoader::LoadScene(std::string name) {
    OnSceneLoaded.Raise(name);
    RefCounter::Handle mute = RoomMuteBehaviour::GetHandle();
    Ref<SceneLoad> load = loads[name] = Scenes::Load(name, Scenes::Mode::Additive);
    if (!load) throw std::invalid_argument("There is no scene \"" + name + "\"");
    while (!IsOver(load)) co_await NextFrame();
    OnSceneLoaded.Raise(name);
}

void SupervisorSceneLoader::StopScene(std::string name) {
    OnSceneUnloaded.Raise(name);
    if (IsSceneLoaded(name)) UnloadScene(std::move(name));  // and then what nothing uses any more
    else AssetMemory::UnloadUnused();
}

Task<> SupervisorSceneLoader::UnloadScene(std::string name) {
    if (!IsSceneLoaded(name) || !leaving.insert(name).second) co_return;
    Task<> unload = Scenes::Unload(name);
    co_await unload;
    leaving.erase(name);
}

void SupervisorSceneLoader::Describe(TypeBuilder<SupervisorSceneLoader>& type) {
    type.Name("Game", "Zandrel.Core.SupervisorSceneLoader");
    type.Base<Component>();
    type.Event("OnSceneLoaded", &SupervisorSceneLoader::OnSceneLoaded);
    type.Event("OnSceneUnloaded", &SupervisorSceneLoader::OnSceneUnloaded);
    type.Method("StartSceneAdditive", &SupervisorSceneLoader::StartSceneAdditive);
    type.Method("StartSceneSingleAsync", &SupervisorSceneLoader::StartSceneSingleAsync);
    type.Method("StopScene", &SupervisorSceneLoader::StopScene);
}
template struct Registered<SupervisorSceneLoader>;
