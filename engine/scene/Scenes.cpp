#include "engine/scene/Scenes.h"
#include <algorithm>
#include <deque>
#include <memory>
#include "engine/content/ContentFile.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/StartUpLists.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/OnWorker.h"

namespace engine {

/// Keeps the scenes, and what shall happen to them at the end of the frame.
class SceneList {
public:
    using File = std::shared_ptr<const ContentFile>;
    struct Loading {
        std::unique_ptr<SceneLoad> load;
        std::string name;
        Scenes::Mode mode;
        Task<File> file;
    };
    struct Leaving {
        std::string name;
        TaskSource<> done;
    };

    std::vector<Scene*> loaded;
    Scene* active;
    Scene lasting;
    std::deque<Loading> loading;
    std::vector<Leaving> leaving;
    std::vector<std::unique_ptr<SceneLoad>> finished;  // whoever asked may look at any time, and they are few

    SceneList() : active(Open()) {}

    static SceneList& Get() {
        static auto& list = *new SceneList;
        return list;
    }

    Scene* Open() { return loaded.emplace_back(new Scene); }

    void Close(std::vector<Scene*> scenes) {
        LifeCycle::DestroyScenes(scenes);
        for (Scene* scene : scenes) {
            std::erase(loaded, scene);
            delete scene;
        }
        if (std::ranges::find(loaded, active) == loaded.end()) active = loaded.empty() ? Open() : loaded.front();
    }

    void Unload() {
        for (Leaving& request : std::exchange(leaving, {})) {
            auto scene = std::ranges::find(loaded, request.name, &Scene::Name);
            if (scene == loaded.end()) Log::Warning("There is no scene " + request.name + " to unload");
            else Close({*scene});
            AssetMemory::UnloadUnused();
            request.done.Succeed();
        }
    }

    void Switch() {
        for (Loading& next : loading)
            if (next.file.IsDone()) next.load->progress = 0.9f;
        while (!loading.empty() && loading.front().file.IsDone() && !loading.front().load->hold) {
            Loading next = std::move(loading.front());
            loading.pop_front();
            try {
                File file = next.file.Result();
                Enter(next, *file);
                next.load->progress = 1;
                finished.push_back(std::move(next.load));
            } catch (...) {  // the load goes: whoever waits for it finds none
                Log::Exception("The scene " + next.name + " cannot be loaded: " + TextOf(std::current_exception()));
            }
        }
    }

    void Enter(const Loading& next, const ContentFile& file) {
        bool single = next.mode == Scenes::Mode::Single;
        if (single) {
            Close(loaded);
            AssetMemory::SceneReplaced();
        }
        Scene* scene = single ? active : Open();
        scene->name = next.name;

        StartUpList::Before().RunOnce();
        std::vector<SceneObject*> roots = file.Build(&scene->fingerprint);
        LifeCycle::Enter(roots, *scene);
        StartUpList::After().RunOnce();
    }
};

Ref<SceneLoad> Scenes::Load(std::string_view name, Mode mode) {
    auto& names = ContentFile::SceneNames();
    auto place = std::ranges::find(names, name);
    return place == names.end() ? nullptr : Load(static_cast<int>(place - names.begin()), mode);
}

Ref<SceneLoad> Scenes::Load(int buildIndex, Mode mode) {
    auto& names = ContentFile::SceneNames();
    if (buildIndex < 0 || buildIndex >= static_cast<int>(names.size())) return nullptr;
    std::string name = names[buildIndex];
    auto read = [name] { return ContentFile::Read(name); };
    auto& loading = SceneList::Get().loading;
    loading.push_back({std::make_unique<SceneLoad>(), name, mode, OnWorker(read)});
    return loading.back().load.get();
}

Task<> Scenes::Unload(std::string_view name) {
    auto& request = SceneList::Get().leaving.emplace_back(std::string(name), TaskSource<>());
    return request.done.GetTask();
}

Scene& Scenes::Active() { return *SceneList::Get().active; }
const std::vector<Scene*>& Scenes::Loaded() { return SceneList::Get().loaded; }
Scene& Scenes::Lasting() { return SceneList::Get().lasting; }

void Scenes::Preserve(SceneObject& root) {
    if (root.Place().Parent()) return Log::Warning("Only a root can outlive its scene", &root);
    Move(root, Lasting());
}

void Scenes::Move(SceneObject& root, Scene& scene) {
    if (root.Place().Parent()) return Log::Warning("Only a root can move to another scene", &root);
    if (root.InScene() == &scene) return;
    LifeCycle::Detach(root);
    SceneObject* moved = &root;
    LifeCycle::Enter({&moved, 1}, scene);
}

void Scenes::StartPending() { LifeCycle::StartPending(); }

void Steps::SwitchScenes() {
    AssetMemory::TidyIfAsked();  // first, so that a new scene has had its first frame by its turn
    SceneList::Get().Unload();
    SceneList::Get().Switch();
}

bool Steps::IsLoading() {
    SceneList& list = SceneList::Get();
    return !list.leaving.empty() || (!list.loading.empty() && !list.loading.front().load->hold);
}

void Steps::DestroyEverything() {
    SceneList& list = SceneList::Get();
    std::vector<Scene*> all = list.loaded;
    all.push_back(&list.lasting);
    LifeCycle::DestroyScenes(all);  // everything at once, lasting objects last
    all.pop_back();
    list.Close(all);
    Destroy();
}

}
