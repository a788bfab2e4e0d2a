#include "game/runtime/boot/LoadGame.h"
#include <algorithm>
#include <stdexcept>
#include "engine/content/ContentFile.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "game/runtime/boot/PrepareLoadGameBase.h"

void LoadGame::Start() { PrepareAndLoad(); }

Task<> LoadGame::PrepareAndLoad() {
    std::vector<Task<>> preparations;  // side by side
    for (size_t i = 0; i < _prepareBehaviours.size(); ++i)
        if (_prepareBehaviours[i]) preparations.push_back(_prepareBehaviours[i]->PrepareAsync(this));
    for (const Task<>& preparation : preparations) co_await preparation;
    Task<> load = Load();
    co_await load;
}

Task<> LoadGame::Load() {
    if (!OverrideScene.empty() && SceneExists(OverrideScene)) _sceneLoad = Scenes::Load(OverrideScene);
    if (!_sceneLoad) _sceneLoad = Scenes::Load(SceneToLoad);
    if (!_sceneLoad) throw std::runtime_error("There is no scene " + std::to_string(SceneToLoad));
    Ref<engine::SceneLoad> load = _sceneLoad;
    load->hold = true;
    while (load->Progress() < 0.9f) co_await NextFrame();
    load->hold = false;
}

bool LoadGame::SceneExists(const std::string& name) {
    const std::vector<std::string>& names = ContentFile::SceneNames();
    return std::find(names.begin(), names.end(), name) != names.end();
}

void LoadGame::Describe(TypeBuilder<LoadGame>& type) {
    type.Name("Game", "Zandrel.Core.LoadGame");
    type.Base<ZDBehaviour>();
    type.Field("SceneToLoad", &LoadGame::SceneToLoad);
    type.Field("_prepareBehaviours", &LoadGame::_prepareBehaviours);
}
template struct Registered<LoadGame>;
